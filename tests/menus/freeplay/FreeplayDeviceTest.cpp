#include "flow/visuals/AdjustableIntensityLED.h"
#include "menus/freeplay/DifficultyIndicator.h"
#include "menus/freeplay/FreeplayDevice.h"
#include "menus/freeplay/FreeplayScreen.h"
#include "mods/loading/ModManager.h"
#include "modules/parts/KeypadButton.h"
#include "modules/parts/LED.h"
#include "modules/parts/ToggleSwitch.h"
#include "progress/DemoManager.h"
#include "progress/PlayerSettingsManager.h"
#include "support/TableTest.h"

namespace game {
namespace {

using engine::PadControl;

class FreeplayCase : public TableTest {
protected:
    static FreeplayDevice& Device() { return *SetupRoom().FreeplayDevice; }
    static const FreeplaySettings& Dialled() { return Device().CurrentSettings(); }

    void PickUp() {
        ReachSetupWithFreeplay();
        ClickOn(&Device());
    }
    static void Push(const KeypadButton* key, int times) {
        while (times-- > 0) key->OnPush();
    }
};

TEST_F(FreeplayCase, TheMouseDialsABombAndStartsItWithTheSeedThatWasSet) {
    PickUp();
    EXPECT_EQ(Device().TimeText->Content, "5:00");
    const InteractiveObject* const controls[] = {Device().TimeDecrement, Device().ModuleCountIncrement,
                                                 Device().NeedyToggle, Device().HardcoreToggle};
    for (const InteractiveObject* control : controls) ClickOn(control);
    EXPECT_EQ(Device().TimeText->Content, "4:30");
    EXPECT_EQ(Device().ModuleCountText->Content, "4");
    EXPECT_EQ(Device().NeedyText->Content, "ON");
    EXPECT_EQ(Device().Screen->CurrentState(), FreeplayScreen::State::Hardcore);
    EXPECT_TRUE(Device().Screen->HardcoreLED->LEDOn->IsActiveSelf());
    EXPECT_FALSE(Device().Screen->NeedyLED->LEDOn->IsActiveSelf());

    const FreeplaySettings wanted{.ModuleCount = 4, .Time = 270, .IsHardCore = true, .HasNeedy = true};
    ComeBack();
    EXPECT_EQ(Dialled(), wanted) << "before there was a game";
    PickUp();
    GameplayState::BombSeedToUse = 21;
    ClickOn(Device().StartButton);
    Reach(State::Gameplay);
    EXPECT_EQ(GameplayState::FreeplaySettings, wanted);
    EXPECT_EQ(Bomb().Seed, 21);
    EXPECT_EQ(Bomb().NumStrikesToLose, 1);
    EXPECT_TRUE(ProgressionManager::Instance().HasStartedAGame());

    ComeBack();
    EXPECT_EQ(Dialled(), wanted);
    EXPECT_TRUE(Device().HardcoreToggle->ToggleState());
    Push(Device().TimeIncrement, 1);
    ComeBack();
    EXPECT_EQ(Dialled().Time, 300) << "a change counts without a game";
    DemoManager::Instance().Settings.ForgetLastGameSettings = true;
    ComeBack();
    EXPECT_EQ(Dialled(), FreeplaySettings::CreateDefaultFreeplaySettings());
}

TEST_F(FreeplayCase, ADoubleClickThatPicksItUpStartsNothingAndARightClickPutsItDown) {
    PickUp();
    const engine::Vec2 start = PixelOf(NodeOf(Device().StartButton));
    Click(start, engine::MouseButton::Right);
    ASSERT_FALSE(IsHeld());
    for (int click = 0; click < 2; ++click) {
        Hold(start);
        Release();
        RunSeconds(0.32f);
    }
    EXPECT_TRUE(IsHeld());
    EXPECT_EQ(Scene().CurrentState(), State::Setup);
}

TEST_F(FreeplayCase, TheGaugeTellsHowHardItIs) {
    PickUp();
    DifficultyIndicator& gauge = *Device().DifficultyIndicator;
    const std::pair<FreeplaySettings, float> cases[] = {
        {{3, 300}, 0.82f}, {{11, 300}, 8.03f}, {{11, 600}, 2}, {{3, 30}, 10}, {{3, 300, true, true}, 3.82f}};
    for (const auto& [bomb, difficulty] : cases) {
        gauge.Configure(bomb.Time, bomb.ModuleCount, bomb.HasNeedy, bomb.IsHardCore);
        Settle();
        EXPECT_NEAR(gauge.Difficulty(), difficulty, 0.006f);
        const float angle = engine::Lerp(gauge.MinDifficultyRotation, gauge.MaxDifficultyRotation, difficulty / 10);
        EXPECT_LT(engine::Angle(gauge.Needle->LocalRotation(), engine::Euler(0, angle, 0)), 0.2f);
        EXPECT_EQ(RunUntil([&] { return gauge.RedLED->LightGlow->LocalScale().x > 0.9f; }, 1), difficulty >= 6);
    }
}

TEST_F(FreeplayCase, TheKeysStopAtTheLimitsWhichARoomierCaseWidens) {
    PickUp();
    const auto highest = [] {
        Push(Device().TimeIncrement, 50);
        Push(Device().ModuleCountIncrement, 50);
        return Device().TimeText->Content + " " + Device().ModuleCountText->Content;
    };
    Push(Device().TimeDecrement, 50);
    Push(Device().ModuleCountDecrement, 50);
    EXPECT_EQ(Dialled(), (FreeplaySettings{3, 30}));
    EXPECT_EQ(highest(), "10:00 11");

    AddResource("templates/Roomy.json", R"({ "components": [{ "type": "Bomb", "Faces": ["."],
        "WidgetAreas": ["."], "visualTransform": "." },
        { "type": "BombFace", "Anchors": [{ "for": { "i": 17 }, "each": "." }] }] })");
    GameplayState::GameplayRoomTemplateOverride = &engine::Templates::Parse(
        R"({ "use": "rooms/Facility", "components": [{ "type": "FacilityRoom", "BombTemplateOverride": "@Roomy" }] })");
    RunFrames();
    EXPECT_EQ(highest(), "15:00 16");
    GameplayState::GameplayRoomTemplateOverride = nullptr;
    RunFrames();
    EXPECT_EQ(Dialled(), (FreeplaySettings{11, 900})) << "the time waits for its next step";
}

TEST_F(FreeplayCase, AGamepadFindsTheKeyForModsOnlyWhereThereAreModulesForIt) {
    const auto pad = Plug();
    const auto walkToEnd = [&] {
        Selection().Select(NodeOf(&Device()), false);
        Tap(pad, PadControl::Action1);
        for (int row = 0; row < 4; ++row) Tap(pad, PadControl::DPadDown);
        EXPECT_EQ(Selection().GetCurrentSelectable(), NodeOf(Device().StartButton));
        Tap(pad, PadControl::DPadRight);
    };
    ReachSetupWithFreeplay();
    Tap(pad, PadControl::Action1);  // takes over from the mouse
    walkToEnd();
    EXPECT_EQ(Selection().GetCurrentSelectable(), NodeOf(Device().StartButton));
    EXPECT_FALSE(Device().ModsOnlyLabel->IsActiveSelf());

    Install("riddles", {{"templates/Riddle.json", ModuleOfType("Riddle")}});
    LoadMods();
    ComeBack();
    walkToEnd();
    Tap(pad, PadControl::Action1);
    EXPECT_TRUE(Dialled().OnlyMods);

    ProgressionManager::Instance().RecordLastFreeplaySettings(Dialled());
    Mods().AddModToDisabledList("mods/riddles");
    LoadMods();
    ComeBack();
    EXPECT_FALSE(Dialled().OnlyMods);
}

TEST_F(FreeplayCase, TheLidHidesItsContentsOnlyOnceItIsShut) {
    ReachSetupWithFreeplay();
    const engine::GameObject& contents = *Device().ObjectsToDisableOnLidClose.at(0);
    EXPECT_FALSE(contents.IsActiveSelf());
    PlayerSettingsManager::Instance().PlayerSettings().AccessibilitySettings.AccessibilityVeto[1] =
        ComponentTypeEnum::Maze;
    ClickOn(&Device());
    engine::Input::FeedPointer({5, 5});
    PressEscape();
    RunSeconds(0.1f);
    EXPECT_TRUE(contents.IsActiveSelf());
    EXPECT_THAT(Device().Screen->ScreenText->Content, testing::EndsWith("Maze\n"));
    Settle();
    EXPECT_FALSE(contents.IsActiveSelf());
}

}  // namespace
}  // namespace game
