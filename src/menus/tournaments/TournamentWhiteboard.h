#pragma once

#include "engine/text/Text.h"

namespace game {

class ScoreTable;
class Tournament;
class TournamentDetailPage;

/// Stands in the setup room during a tournament, with the scores and who is next, or who has won.
class TournamentWhiteboard : public engine::Component {
public:
    engine::Ptr<engine::Text> TitleText;
    engine::Ptr<engine::Text> NextRoundText;
    engine::Ptr<engine::GameObject> StartButton;
    engine::Ptr<ScoreTable> ScoreboardTable;
    engine::Ptr<game::TournamentDetailPage> TournamentDetailPage;

    /// Does nothing unless a tournament is running.
    void UpdateState();

private:
    void ShowNextTurn(const Tournament& tournament) const;
    void ShowWinner(const Tournament& tournament) const;
    void Announce(const std::string& term, const std::string& teamName = {}) const;

    BOOST_DESCRIBE_CLASS(TournamentWhiteboard, (engine::Component),
                         (TitleText, NextRoundText, StartButton, ScoreboardTable, TournamentDetailPage), (), ())
};

}  // namespace game
