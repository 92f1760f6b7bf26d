#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Label;
}

namespace game {

class ScoreTable;
class Tournament;

/// Round, team, and the points for defusing the bomb right now. It takes the first two when it is shown.
class MidRoundScoreboard : public engine::Component {
public:
    engine::Ptr<engine::GameObject> Canvas;  ///< shown only while there is a bomb
    engine::Ptr<engine::Label> RoundText;
    engine::Ptr<engine::Label> TeamText;
    engine::Ptr<engine::Label> ScoreText;

    /// Has the text on that object name the current round.
    static void SetRoundTerm(const Tournament& tournament, engine::GameObject& text);

private:
    void OnEnabled() override;
    void OnLateStep() override;

    BOOST_DESCRIBE_CLASS(MidRoundScoreboard, (engine::Component), (Canvas, RoundText, TeamText, ScoreText), (), ())
};

/// The score table as it was when this was shown, or outside a tournament the score of the last round.
class BetweenRoundScoreboard : public engine::Component {
public:
    engine::Ptr<game::ScoreTable> ScoreTable;
    engine::Ptr<engine::Label> SingleScoreText;  ///< its term places the parameter `SCORE`

private:
    void OnEnabled() override;

    BOOST_DESCRIBE_CLASS(BetweenRoundScoreboard, (engine::Component), (ScoreTable, SingleScoreText), (), ())
};

/// The scoreboard over the mirrored view, for those who watch. It follows the game's state by itself.
class MirrorOverlayScoreboard : public engine::Component {
public:
    engine::Ptr<game::MidRoundScoreboard> MidRoundScoreboard;
    engine::Ptr<game::BetweenRoundScoreboard> BetweenRoundScoreboard;

private:
    void OnCreated() override { HideAll(); }
    void OnLateStep() override;

    void HideAll() const { Show(nullptr); }
    void ShowMidRound() const { Show(MidRoundScoreboard.Get()); }
    void ShowBetweenRound() const { Show(BetweenRoundScoreboard.Get()); }
    void Show(const engine::Component* board) const;

    BOOST_DESCRIBE_CLASS(MirrorOverlayScoreboard, (engine::Component), (MidRoundScoreboard, BetweenRoundScoreboard), (),
                         ())
};

}  // namespace game
