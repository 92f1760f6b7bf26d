#include "devtools/defuser/DefuseBot.h"
#include "devtools/defuser/Whereabouts.h"
#include "engine/headset/SimulatedHeadset.h"
#include "flow/rooms/SetupRoom.h"
#include "flow/states/SetupState.h"
#include "input/gaze/ThreeDOFControls.h"
#include "input/gaze/TouchpadControls.h"
#include "input/hands/MotionControls.h"
#include "input/hands/QvTrackedController.h"
#include "input/pointer/TouchControls.h"
#include "manual/binder/BombBinder.h"
#include "menus/dossier/MainMenu.h"
#include "menus/tutorials/ControlsTutorialScreen.h"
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

TEST_F(TakingOver, TheFirstBombIsTurnedBackWithoutArrows) {
    PlayUpTo<TouchControlsTutorialScreen>("phone", TouchControlsTutorialState::CutWire);
    for (int quarter = 0; quarter < 2; ++quarter) {
        TouchControls::Find()->HandleRotateLeftPressed();
        RunSeconds(1);
    }
    ASSERT_EQ(Selection().GetActiveFace(), FaceEnum::Rear);
    Finish();
}

TEST_F(TakingOver, ABombThatShowsItsEdgeIsStraightened) {
    PlayUpTo<ControlsTutorialScreen>("daydream", ControlsTutorialScreen::State::PressButton);
    QvInputManager::Instance->ThreeDOFControls->TouchpadControls->OnSwipeLeft();
    RunSeconds(2);
    ASSERT_NEAR(Selection().GetZSpin(), -90, 1);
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

TEST_F(TakingOverByHand, TheDossierIsCalledFromUnderTheBinder) {
    AbstractPlatformUtil::SetInstance(Platforms::Create("quest"));
    ReachSetup();
    const auto& room = *Scene().SetupState->Room;
    FloatingHoldable& dossier = *room.MainMenu->FloatingHoldable;
    dossier.Owner().SetPosition(room.BombBinder->Owner().Position() + engine::RIGHT * 0.07f);
    room.BombBinder->Owner().SetPosition(room.BombBinder->Owner().Position() + engine::UP * 0.02f);
    RunSeconds(1);
    auto& bot = engine::GameObject::Create("Bot").AddComponent<DefuseBot>();
    const engine::TaskHandle fetching = bot.StartTask(bot.PickupHoldable(dossier));
    EXPECT_TRUE(RunUntil([&] { return !fetching.IsRunning(); }));
    EXPECT_TRUE(Hand(engine::Side::Left).IsHoldingMenu());
}

}  // namespace taking_over_test
