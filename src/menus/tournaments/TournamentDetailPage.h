#pragma once

#include "engine/text/Text.h"

namespace game {

class MissionIdentifierText;
class Selectable;
class Tournament;
struct Mission;

/// Tells what the round's mission is, and starts it for the team whose turn it is.
class TournamentDetailPage : public engine::Component {
public:
    engine::Ptr<engine::Text> TextRound;
    engine::Ptr<MissionIdentifierText> TextTitle;
    engine::Ptr<engine::Text> TextDescription;
    engine::Ptr<engine::Text> TextTime;
    engine::Ptr<engine::Text> TextModuleCount;
    engine::Ptr<engine::Text> TextStrikes;
    engine::Ptr<Selectable> StartButton;

    /// Without a mission it names the identifier that led to none; without that too, the tournament is over.
    void SetMission(std::shared_ptr<Mission> mission, const std::string& missionID = {});
    void SetRound(const Tournament& tournament) const;
    bool StartMission();

private:
    void OnCreated() override;

    void ShowMission(const Mission& mission);
    void ResetText(const std::string& titleTerm, const std::string& missionID) const;

    std::shared_ptr<Mission> currentMission;
    bool canStartMission = false;

    BOOST_DESCRIBE_CLASS(TournamentDetailPage, (engine::Component),
                         (TextRound, TextTitle, TextDescription, TextTime, TextModuleCount, TextStrikes, StartButton),
                         (), ())
};

}  // namespace game
