#include <fmt/chrono.h>

#include "engine/render/assets/Material.h"
#include "engine/ui/RectTransform.h"
#include "flow/props/WallClock.h"
#include "flow/visuals/AdjustableIntensityLED.h"
#include "flow/visuals/FlashAndFadeVertAlpha.h"
#include "flow/visuals/FlashUI.h"
#include "flow/visuals/MaterialOverride.h"
#include "flow/visuals/PulsingEmissive.h"
#include "flow/visuals/RenderQueueOffeset.h"
#include "flow/visuals/Scanline.h"
#include "support/GameTest.h"

namespace {

using namespace game;

constexpr float ROUGHLY = 0.08f;

class Visuals : public GameTest {
protected:
    engine::Ptr<engine::Renderer> Box;

    /// A box with a `VertexColor` and this component.
    engine::GameObject& MakeBox(const std::string& component) {
        engine::GameObject& box = Make(fmt::format(
            R"({{"box": [1, 1, 1], "material": "red", "children": [{{"name": "Child"}}],
                 "components": [{{"type": "VertexColor"}}, {{{}}}]}})",
            component));
        Box = box.GetComponent<engine::Renderer>();
        return box;
    }
};

TEST_F(Visuals, TheWatchRoomsClockTellsTheTimeOfDay) {
    using std::chrono::hours, std::chrono::minutes, std::chrono::seconds;
    const seconds utc(std::time(nullptr) % seconds(hours(24)).count()), local = hours(15) + minutes(30);
    setenv("TZ", fmt::format("HERE{}{:%T}", utc < local ? '-' : '+', std::chrono::abs(utc - local)).c_str(), 1);

    const auto& clock = *Make(R"({"use": "rooms/setup/WatchRoom"})").GetComponentInChildren<WallClock>();
    RunFrames();
    const auto angleOf = [](const engine::GameObject& hand) { return hand.LocalEulerAngles().y; };
    EXPECT_NEAR(angleOf(*clock.HourHand), 105, 0.1f) << "half way from three to four";
    EXPECT_NEAR(angleOf(*clock.MinuteHand), 180, 1);
    EXPECT_NEAR(angleOf(*clock.SecondHand), (angleOf(*clock.MinuteHand) - 180) * 60, 1);
}

TEST_F(Visuals, AFlashDiesAwayEachTimeItIsEnabled) {
    engine::GameObject& box = MakeBox(R"("type": "Flash")");
    for (int time = 0; time < 2; ++time) {
        RunSeconds(0.5f);
        EXPECT_NEAR(Box->Tint.A, 0.5f, ROUGHLY);
        RunSeconds(0.6f);
        EXPECT_FALSE(Box->IsEnabled());
        box.SetActive(false);
        box.SetActive(true);
        EXPECT_TRUE(Box->IsEnabled());
    }
}

TEST_F(Visuals, AFadingFlashRestartsPausesAndHides) {
    auto& flash = *MakeBox(R"("type": "FlashAndFadeVertAlpha")").GetComponent<FlashAndFadeVertAlpha>();
    EXPECT_FALSE(flash.Owner().IsActiveSelf());
    flash.Flash();
    RunSeconds(2);
    EXPECT_EQ(Box->Tint.A, 1);
    flash.Flash();
    RunFrames();
    EXPECT_LT(Box->Tint.A, 0.1f);
    RunSeconds(3.25f);
    flash.Pause();
    RunSeconds(5);
    EXPECT_NEAR(Box->Tint.A, 0.5f, ROUGHLY);
    flash.Resume();
    RunSeconds(1.1f);
    EXPECT_FALSE(flash.Owner().IsActiveSelf());
}

TEST_F(Visuals, TheScreenFlashIsWhiteDiesThroughRedAndRemovesItself) {
    const engine::Ptr flash = Make(R"({"use": "input/Flash"})").GetComponent<FlashUI>();
    EXPECT_EQ(flash->FlashImage->Colour, engine::WHITE);
    RunSeconds(0.3f);
    EXPECT_GT(flash->FlashImage->Colour.R, 1.5f * flash->FlashImage->Colour.G);
    EXPECT_GT(flash->FlashImage->Colour.G, 1.5f * flash->FlashImage->Colour.B);
    RunSeconds(0.7f);
    EXPECT_LT(flash->FlashImage->Colour.A, 0.5f);
    RunSeconds(1.1f);
    EXPECT_FALSE(flash);
}

TEST_F(Visuals, APulseKeepsItsRhythmAndFadesQuickly) {
    auto& pulse = *MakeBox(R"("type": "PulsingEmissive")").GetComponent<PulsingEmissive>();
    const std::pair<float, float> course[] = {{0.25f, 0.5f}, {0.5f, 1}, {0.5f, 0.5f}, {0.75f, 0}, {1.25f, 1}};
    for (const auto& [seconds, glow] : course) {
        pulse.SetPulsingOn();
        RunSeconds(seconds);
        EXPECT_NEAR(Box->SharedMaterial()->Emission.R, glow, ROUGHLY);
    }
    pulse.SetPulsingOff();
    RunSeconds(0.3f);
    EXPECT_EQ(Box->SharedMaterial()->Emission.R, 0);
}

TEST_F(Visuals, AnLEDBlinksUntilItIsHeld) {
    auto& led = *MakeBox(R"("type": "AdjustableIntensityLED", "LEDRenderer": ".", "LightGlow": "Child")")
                     .GetComponent<AdjustableIntensityLED>();
    led.Blink(1, 2);
    RunSeconds(0.9f);
    EXPECT_EQ(Box->SharedMaterial()->BlendAmount, 2);
    EXPECT_EQ(led.LightGlow->LocalScale().x, 1);
    RunSeconds(1);
    EXPECT_EQ(Box->SharedMaterial()->BlendAmount, 0);
    led.SetIntensity(0.25f, 0.1f, /*hold=*/true);
    RunSeconds(3);
    EXPECT_EQ(Box->SharedMaterial()->BlendAmount, 0.25f);
}

TEST_F(Visuals, AQueueOffsetFollowsANewMaterialAndLeavesTheSharedOneAlone) {
    MakeBox(R"("type": "RenderQueueOffeset", "Offset": 3)").GetComponent<RenderQueueOffeset>()->TemporaryOffset = 10;
    RunFrames();
    Box->SetMaterial("blue");
    RunFrames(2);
    EXPECT_EQ(Box->SharedMaterial()->RenderOrder, 13);
    EXPECT_EQ(engine::Material::Get("blue")->RenderOrder, 0);

    const auto& text = Make(R"({"text": {}, "components": [{"type": "RenderQueueOffeset", "Offset": 3}]})");
    RunFrames();
    EXPECT_EQ(text.GetComponent<engine::Renderer>()->OwnMaterial().RenderOrder, 3);
}

TEST_F(Visuals, LayersAndTheScanLineAreSet) {
    const engine::GameObject& box = MakeBox(R"("type": "LayerChanger", "Layer": 7, "ModifyChildren": true)");
    const engine::GameObject& bar = Make(R"({"components": [{"type": "Scanline"}]})");
    RunFrames();
    Scanline::SetOffset(0.5f);
    EXPECT_EQ(box.Find("Child")->Layer, 7);
    EXPECT_NEAR(bar.GetComponent<engine::RectTransform>()->AnchorMin.y, 0.335f, 1e-5f);
}

TEST_F(Visuals, AMaterialIsChosenByControlsAndHeadset) {
    AddResource("materials/Desktop/plain.json", R"({"colour": "#ff0000"})");
    auto& poster = *MakeBox(R"("type": "MaterialOverride", "PathToMaterial": "plain", "PathToMouseMaterial": "mouse",
        "PathToGamepadNonVRMaterial": "pad", "PathToDaydreamMaterial": "remote", "PathToOculusGoThreeDOFMaterial": "go",
        "PathToOculusQuest2MotionMaterial": "hands", "PathToSteamVRControllerMaterial": "wands")")
                        .GetComponent<MaterialOverride>();
    EXPECT_EQ(Box->SharedMaterial()->Colour, (engine::Color{1, 0, 0, 1}));

    poster.InputBasedOverride = true;
    using enum AbstractPlatformUtil::PlatformSubtypeEnum;
    const std::tuple<ControlType, AbstractPlatformUtil::PlatformSubtypeEnum, const char*> cases[] = {
        {ControlType::Mouse, OSX, "All/mouse"},
        {ControlType::Gamepad, NotApplicable, "All/pad"},
        {ControlType::ThreeDOF, OculusGo, "All/go"},
        {ControlType::ThreeDOF, OculusQuest, "All/remote"},
        {ControlType::Motion, OculusQuest2, "Oculus/hands"},
        {ControlType::Motion, SteamVR, "SteamVR/wands"}};
    for (const auto& [controls, subtype, path] : cases)
        EXPECT_EQ(poster.GetPath("All", controls, subtype, false, AbstractVRDevice::VRDeviceType::OpenVR), path);
}

}  // namespace
