#include "devtools/defuser/DefuseBot.h"
#include "devtools/defuser/Whereabouts.h"
#include "engine/headset/SimulatedHeadset.h"
#include "input/hands/MotionControls.h"
#include "input/hands/QvTrackedController.h"
#include "input/pointer/TouchControls.h"
#include "menus/dossier/MainMenu.h"
#include "menus/tutorials/MotionControlsTutorialScreen.h"
#include "menus/tutorials/TouchControlsTutorialScreen.h"
#include "platform/Platforms.h"
#include "progress/PlayerSettingsManager.h"
#include "support/TableTest.h"

namespace taking_over_test {

using namespace game;

/// The defuser finishes a tutorial from where a player has left it.
class TakingOver : public TableTest {
protected:
    template <class Tutorial>
    Tutorial& PlayUpTo(const char* device, typename Tutorial::State lesson) {
        AbstractPlatformUtil::SetInstance(Platforms::Create(device));
        ReachSetup();
        Scene().EnterUnlockStateFromSetup(UnlockState::DisplayType::Controls);
        Reach(State::Unlock);
        engine::Ptr<Tutorial> tutorial;
        PlayUntil([&] {
            tutorial = dynamic_cast<Tutorial*>(Whereabouts::ScreenWithInput());
            return tutorial && tutorial->CurrentState() == lesson;
        });
        RunSeconds(2);
        return *tutorial;
    }

    void Finish() { PlayUntil(Whereabouts::IsAtSetupTable); }

private:
    void PlayUntil(const std::function<bool()>& isThere) {
        auto& bot = engine::GameObject::Create("Bot").AddComponent<DefuseBot>();
        bot.StartTask(bot.GoToSetupRoom());
        EXPECT_TRUE(RunUntil(isThere, /*seconds=*/60));
        engine::Destroy(&bot.Owner());
    }
};

/// Whether the player has the arrows shown.
class TakingOverByTouch : public TakingOver, public testing::WithParamInterface<bool> {};
INSTANTIATE_TEST_SUITE_P(, TakingOverByTouch, testing::Bool());

TEST_P(TakingOverByTouch, ATiltedBombIsTurned) {
    PlayUpTo<TouchControlsTutorialScreen>("phone", TouchControlsTutorialState::Rotate);
    PlayerSettingsManager::Instance().PlayerSettings().ShowRotationUI = GetParam();
    TouchControls::Find()->HandleRotateUpPressed();
    RunSeconds(1);
    ASSERT_GT(std::abs(Selection().GetHeldObjectTiltEulerAngles().x), 45);
    Finish();
}

class TakingOverByHand : public TakingOver {
protected:
    using Tutorial = MotionControlsTutorialScreen;

    static QvTrackedController& Hand(engine::Side side) {
        return *QvInputManager::Instance->MotionControls->Controllers.at(static_cast<int>(side));
    }

    MainMenu& PlayUpToTheDossier() {
        return *PlayUpTo<Tutorial>("quest", Tutorial::State::ResetRoomAndFinish).MainMenu;
    }
};

TEST_F(TakingOverByHand, TheDossierIsTurnedBackToItsFirstPage) {
    MainMenu& dossier = PlayUpToTheDossier();
    dossier.PickUp();
    using enum MenuPageEnum;
    for (const auto page : {OptionsMenu, SoundMenu, AccessibilityMenu, CreditsMenu}) dossier.PushMenuPage(page, 0);
    Finish();
}

TEST_F(TakingOverByHand, WhatWasThrownFarAwayIsNotCarriedHome) {
    PlayUpToTheDossier();
    engine::SimulatedHeadset::Current()->FeedHand(engine::Side::Left, {engine::RIGHT * 1000.0f});
    RunSeconds(1);
    Scene().CurrentRoom()->ShowMenu();
    RunSeconds(1);
    ASSERT_TRUE(Hand(engine::Side::Left).IsHoldingMenu());
    QvInputManager::Instance->MotionControls->ReleaseObjects();
    Finish();
}

TEST_F(TakingOverByHand, WhatLiesUnderTheTableIsNotPulledThroughIt) {
    engine::GameObject& dossier = PlayUpToTheDossier().Owner();
    Scene().CurrentRoom()->ShowMenu();
    QvInputManager::Instance->MotionControls->ReleaseObjects();
    dossier.SetPosition({0, 0.1f, 0.8f});
    RunSeconds(1);
    Finish();
}

}  // namespace taking_over_test
