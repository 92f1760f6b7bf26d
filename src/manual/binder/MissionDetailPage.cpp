#include "manual/binder/MissionDetailPage.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "flow/SceneManager.h"
#include "flow/states/GameplayState.h"
#include "manual/binder/BinderForms.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/MissionIdentifierText.h"
#include "platform/localization/Localization.h"
#include "progress/DemoManager.h"
#include "progress/ProgressionManager.h"
#include "progress/RecordManager.h"
#include "progress/missions/MissionManager.h"

namespace game {
namespace {

const engine::Logger missionDetailPageLog("MissionDetailPage");

}  // namespace

ENGINE_REGISTER(MissionDetailPage);

void MissionDetailPage::OnCreated() {
    DetailPage::OnCreated();
    if (!StampSpawn || !BombBinder) return;  // a picture of the page alone has no binder
    BombBinderStamp& stamp = engine::Instantiate(*BombBinder->StampTemplate, StampSpawn.Get());
    stamp.Show(BombBinderStamp::StampTypeEnum::Defused);
    defusedStamp = &stamp.Owner();
}

bool MissionDetailPage::ShowMission(const Mission& mission) {
    if (mission.IsTutorial()) {
        missionDetailPageLog.Warn(
            "Tried to show a tutorial with the mission detail page. Use the tutorial page instead.");
        return false;
    }
    ShowStory(mission);
    const GeneratorSetting& setting = mission.GeneratorSetting;
    canStartMission =
        forms::CheckBombCanBeBuilt(mission, setting.FrontFaceOnly, *TextDescription, missionDetailPageLog);
    TextTime->Content = forms::MinutesAndSeconds(setting.TimeLimit);
    forms::FillModuleCount(*TextModuleCount, setting.GetComponentCount());
    forms::FillStrikeCount(*TextStrikes, setting.NumStrikes);
    ShowBestTime(mission);
    return true;
}

void MissionDetailPage::ShowBestTime(const Mission& mission) const {
    const auto best = RecordManager::Instance().GetBestRecordForMission(mission.ID);
    TextBestTime->Owner().SetActive(best != nullptr);
    if (defusedStamp) defusedStamp->SetActive(best && !DemoManager::Instance().Settings.HideProgressionStamps);
    if (!best) return;
    Localization::SetParameter("TIME_REMAINING", forms::MinutesAndSeconds(best->TimeRemaining()),
                               TextBestTime->Owner());
    Localization::SetTerm("BombBinder/txtBestTimeRemaining", TextBestTime->Owner());
}

void MissionDetailPage::ResetText() {
    DetailPage::ResetText();
    TextTitle->SetTerm("BombBinder/error_missionNotFound", /*missionID=*/"null");
    TextTime->Content.clear();
    for (const auto& text : {TextModuleCount, TextStrikes, TextBestTime})
        Localization::SetTerm("General/EMPTY", text->Owner());
    if (defusedStamp) defusedStamp->SetActive(false);
}

bool MissionDetailPage::StartMission() {
    PlayStartPress();
    if (!currentMission || !canStartMission) {
        engine::Audio::PlayAt("strike", Owner().Position());
    } else if (currentMission->IsTutorial()) {
        missionDetailPageLog.Warn(
            "Tried to launch a tutorial from the mission detail page. Use the tutorial page instead.");
    } else {
        ProgressionManager::Instance().RecordStartedAGame();
        RememberPosition();
        SceneManager::Instance->StartMission(currentMission->ID, GameplayState::BombSeedToUse);
    }
    return false;
}

Selectable* MissionDetailPage::ParentSelectable() const {
    return &NeedComponent<Selectable>();
}

std::function<bool()> MissionDetailPage::OnCancel() {
    return [this] { return OnExit(); };
}

}  // namespace game
