#pragma once

#include "engine/text/Text.h"
#include "menus/results/ResultPage.h"

namespace game {

/// The result of a mission of the binder, with its name and its measures.
class ResultMissionPage : public ResultPage {
public:
    engine::Ptr<engine::Text> InitialTime;
    engine::Ptr<engine::Text> NumModules;
    engine::Ptr<engine::Text> NumStrikes;

protected:
    void ShowFacts(const GameRecord& record) override;

    BOOST_DESCRIBE_CLASS(ResultMissionPage, (ResultPage), (InitialTime, NumModules, NumStrikes), (), ())
};

/// Marks a best time with a star, and says so in a further line.
class ResultDefusedPage : public ResultMissionPage {
public:
    float AfterRemainingTimeStarPause = 0;
    engine::Ptr<TypewrittenText> NewBestTime;

private:
    void ShowFacts(const GameRecord& record) override;
    engine::Task DisplayTask() override;
    void ImmediatelyShow() override;
    void AddStar();

    bool isBestRecord = false;
    bool hasAddedStarToRemainingTime = false;

    BOOST_DESCRIBE_CLASS(ResultDefusedPage, (ResultMissionPage), (AfterRemainingTimeStarPause, NewBestTime), (), ())
};

class ResultExplodedPage : public ResultMissionPage {
    BOOST_DESCRIBE_CLASS(ResultExplodedPage, (ResultMissionPage), (), (), ())
};

/// Serves for either end of a team's turn. However it is dismissed, the next turn begins.
class ResultTournamentPage : public ResultMissionPage {
public:
    void ShowResultsPage(OnDismissEvent handler, float delayBeforeInteractionAllowed) override;

private:
    void ShowFacts(const GameRecord& record) override;
    bool TellsCause() const override { return !isDefused; }

    bool isDefused = false;

    BOOST_DESCRIBE_CLASS(ResultTournamentPage, (ResultMissionPage), (), (), ())
};

}  // namespace game
