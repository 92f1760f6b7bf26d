#include "menus/tournaments/TournamentDetailPage.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/audio/Audio.h"
#include "flow/SceneManager.h"
#include "input/QvInputManager.h"
#include "manual/binder/BinderForms.h"
#include "manual/binder/MissionIdentifierText.h"
#include "menus/tournaments/MirrorOverlayScoreboard.h"
#include "platform/localization/Localization.h"
#include "progress/missions/Mission.h"
#include "progress/tournaments/TournamentManager.h"

namespace game {
namespace {

const engine::Logger tournamentPageLog("TournamentDetailPage");

}  // namespace

ENGINE_REGISTER(TournamentDetailPage);

void TournamentDetailPage::OnCreated() {
    StartButton->OnInteract.Add(this, &TournamentDetailPage::StartMission);
}

void TournamentDetailPage::SetMission(std::shared_ptr<Mission> mission, const std::string& missionID) {
    currentMission = std::move(mission);
    canStartMission = false;
    if (!currentMission) {
        ResetText(missionID.empty() ? "BombBinder/TournamentComplete" : "BombBinder/error_missionNotFound", missionID);
    } else if (currentMission->IsTutorial()) {
        tournamentPageLog.Warn("Tried to show a tutorial with the mission detail page. Use the tutorial page instead.");
        ResetText("Tournament/error_missionIsTutorial", currentMission->ID);
    } else {
        ShowMission(*currentMission);
    }
}

void TournamentDetailPage::SetRound(const Tournament& tournament) const {
    MidRoundScoreboard::SetRoundTerm(tournament, TextRound->Owner());
}

void TournamentDetailPage::ShowMission(const Mission& mission) {
    TextTitle->SetTerm(mission.DisplayNameTerm);
    Localization::SetTerm(mission.DescriptionTerm, TextDescription->Owner());
    canStartMission = forms::CheckBombCanBeBuilt(mission, /*frontFaceOnly=*/false, *TextDescription, tournamentPageLog);
    const GeneratorSetting& setting = mission.GeneratorSetting;
    TextTime->Content = forms::MinutesAndSeconds(setting.TimeLimit);
    forms::FillModuleCount(*TextModuleCount, setting.GetComponentCount());
    forms::FillStrikeCount(*TextStrikes, setting.NumStrikes);
}

void TournamentDetailPage::ResetText(const std::string& titleTerm, const std::string& missionID) const {
    TextTitle->SetTerm(titleTerm, missionID);
    TextTime->Content.clear();
    for (const auto& text : {TextDescription, TextModuleCount, TextStrikes})
        Localization::SetTerm("General/EMPTY", text->Owner());
}

bool TournamentDetailPage::StartMission() {
    engine::Audio::PlayAt("menubuttonpressed", Owner().Position());
    QvInputManager::Instance->AddInteractionPunch(StartButton->Owner().Position(), HapticType::BombBinderButton);
    if (auto* animator = StartButton->GetComponent<engine::Animator>()) animator->SetTrigger("Press");
    if (canStartMission) {
        const TournamentRound& round = *TournamentManager::Instance().CurrentTournament->CurrentRound();
        SceneManager::Instance->StartMission(currentMission->ID, round.GetSeed());
        return false;
    }
    if (currentMission && currentMission->IsTutorial())
        tournamentPageLog.Warn(
            "Tried to launch a tutorial from the mission detail page. Use the tutorial page instead.");
    engine::Audio::PlayAt("strike", Owner().Position());
    return false;
}

}  // namespace game
