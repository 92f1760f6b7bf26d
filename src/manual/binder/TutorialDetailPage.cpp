#include "manual/binder/TutorialDetailPage.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/render/assets/Material.h"
#include "flow/SceneManager.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/MissionIdentifierText.h"
#include "platform/AbstractPlatformUtil.h"
#include "progress/missions/Mission.h"

namespace game {
namespace {

const engine::Logger tutorialDetailPageLog("TutorialDetailPage");

}  // namespace

ENGINE_REGISTER(TutorialDetailPage);

bool TutorialDetailPage::ShowMission(const Mission& mission) {
    if (!mission.IsTutorial()) {
        tutorialDetailPageLog.Warn(
            "Tried to show a non-tutorial with the tutorial detail page. Use the mission detail page instead.");
        return false;
    }
    ShowStory(mission);
    const std::string photo =
        AbstractPlatformUtil::Instance().GetResourcesPath() + '/' + mission.PhotoMaterial.value_or("");
    const bool hasPhoto = mission.PhotoMaterial && engine::Material::Exists(photo);
    Photo->SetMaterial(hasPhoto ? engine::Material::Get(photo) : DefaultPhotoMaterial);
    return true;
}

void TutorialDetailPage::ResetText() {
    DetailPage::ResetText();
    TextTitle->SetTerm("BombBinder/error_tutorialNotFound");
}

bool TutorialDetailPage::StartMission() {
    if (!currentMission) {
        tutorialDetailPageLog.Warn("Mission is null, cannot start!");
        return false;
    }
    PlayStartPress();
    RememberPosition();
    if (!currentMission->IsTutorial()) {
        tutorialDetailPageLog.Warn(
            "Tried to launch a non-tutorial from the tutorial page. Use the mission detail page instead.");
        return false;
    }
    const bool isOverview = currentMission->TutorialType == TutorialTypeEnum::GameOverview;
    SceneManager::Instance->EnterUnlockStateFromSetup(isOverview ? UnlockState::DisplayType::GameOverview
                                                                 : UnlockState::DisplayType::Controls);
    return false;
}

}  // namespace game
