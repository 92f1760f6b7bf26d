#include "core/EnvironmentEvents.h"
#include "engine/audio/Audio.h"
#include "engine/render/Graphics.h"
#include "engine/render/Quality.h"
#include "engine/render/assets/Material.h"
#include "flow/lighting/AmbientOcclusion.h"
#include "flow/lighting/LightmapRoom.h"
#include "flow/props/AlarmClock.h"
#include "flow/props/ElevatorSwitch.h"
#include "flow/rooms/ElevatorRoom.h"
#include "flow/rooms/FacilityRoom.h"
#include "input/ControlsTest.h"
#include "menus/dossier/MainMenu.h"
#include "modules/parts/KeypadButton.h"
#include "modules/parts/ToggleSwitch.h"
#include "platform/DesktopPlatformUtil.h"
#include "platform/Platforms.h"
#include "progress/DemoManager.h"

namespace {

using namespace game;
using engine::Audio;
using engine::Time;
using testing::ElementsAre;

constexpr float FRAMES = 0.06f;

class Rooms : public ControlsTest {
protected:
    static FacilityRoom& Facility() { return dynamic_cast<FacilityRoom&>(*Round().Room); }
    static std::string Lights() { return Round().Room->GetComponent<LightmapRoom>()->CurrentLightingConfig()->Name; }
    static AlarmClock& Clock() { return *engine::World::FindComponent<AlarmClock>(); }

    static double SecondsUntilLights(const std::string& name) {
        const double start = Time::Now();
        EXPECT_TRUE(RunUntil([&] { return Lights() == name; })) << name;
        return Time::Now() - start;
    }
    /// What the timer throws on the table.
    static engine::Light& TimerLamp() {
        return *engine::Ptr(Bomb().GetTimer()->Owner().Find("OpeningLamp"))->GetComponent<engine::Light>();
    }
    /// The light that the bomb is read by.
    static engine::Vec3 KeyLight() {
        engine::Vec3 light(0);
        for (const engine::Light* each : engine::Light::All())
            if (each->Kind == engine::Light::Role::Key) light += each->Colour * each->Strength;
        return light;
    }
    /// Of the middle of what the player sees; white has 1.
    static float Luminance() {
        const engine::Texture picture = engine::Graphics::Screenshot();
        const int width = picture.Width() / 3, height = picture.Height() / 3;
        engine::Vec3 light(0);
        for (int i = 0; i < width * height; ++i)
            light += engine::Linear(picture.Pixel(width + i % width, height + i / width));
        return glm::dot(light, {0.2126f, 0.7152f, 0.0722f}) / static_cast<float>(width * height);
    }
    static void Act(const std::string& name) {
        const auto& actions = Round().Room->PacingActions;
        const auto action = std::ranges::find(actions, name, &PacingAction::Name);
        ASSERT_NE(action, actions.end()) << name;
        action->Action();
    }
};

TEST_F(Rooms, TheLightsStutterOnAfterSixSeconds) {
    EnterRound({ComponentTypeEnum::Wires});
    EXPECT_EQ(KeyLight(), engine::Vec3(0));
    EXPECT_NEAR(SecondsUntilLights("Normal"), 6, FRAMES);
    EXPECT_EQ(Audio::CountVoices("switch"), 1);
    EXPECT_EQ(Audio::CountVoices("light_buzz_short"), 1);
    EXPECT_TRUE(RunUntil([] { return KeyLight().r == 0; }, 0.5f));
    RunSeconds(1);
    EXPECT_FLOAT_EQ(KeyLight().r, 2.15f);
}

TEST_F(Rooms, TheLightsFailAndComeBackAsTheyWere) {
    Begin();
    const Ambience before = Ambience::Around(Facility().Owner());
    std::vector<bool> events;
    EnvironmentEvents::OnLightsOn.Add([&](bool) { events.push_back(true); });
    EnvironmentEvents::OnLightsOff.Add([&](bool) { events.push_back(false); });

    Act("Cut the lights");
    EXPECT_EQ(Lights(), "LightsOnBuzz");
    EXPECT_NEAR(SecondsUntilLights("LightsOff"), 1.57, FRAMES);
    EXPECT_FALSE(Facility().Owner().Find("MainsLit")->IsActiveSelf());
    EXPECT_NEAR(SecondsUntilLights("LightsOnBuzz"), 10, FRAMES);
    EXPECT_NEAR(SecondsUntilLights("Normal"), 0.611, FRAMES);

    EXPECT_THAT(events, ElementsAre(true, false, true, true));
    EXPECT_EQ(Audio::CountVoices("switch"), 0);
    EXPECT_FLOAT_EQ(KeyLight().r, 2.15f);
    EXPECT_EQ(Ambience::Around(Facility().Owner()), before);
    EXPECT_EQ(Facility().GetComponent<engine::AmbientLight>()->Strength, 1);
}

TEST_F(Rooms, InTheDarkTheOutlinesOfWhatLiesOnTheTableAreFaint) {
    EnterRound({ComponentTypeEnum::Wires});
    GameplayRoom& room = *Round().Room;
    game::Bomb& second = *Round().SpawnBomb(Mission.GeneratorSetting, *room.BombSpawnPosition, 2);
    room.AddToGridInUse(second.Owner(), *room.BombSpawnPosition);
    const std::vector<const engine::Component*> things{&Bomb(), &second, room.MainMenu, &Clock()};
    const auto expectFaint = [&things](bool faint) {
        for (const engine::Component* thing : things)
            EXPECT_EQ(thing->GetComponent<Selectable>()->Highlight->Opacity < 0.2f, faint) << thing->Name();
    };
    expectFaint(true);
    SecondsUntilLights("Normal");
    expectFaint(false);

    Act("Cut the lights");
    SecondsUntilLights("LightsOff");
    expectFaint(true);
    BombNode()->Highlight = nullptr;  // a mod's case may have none
    SecondsUntilLights("Normal");
}

/// More than three flashes a second are a danger to people with photosensitive epilepsy. Two changes by a tenth of
/// white's luminance, there and back, are a flash. They show most on the dossier's page.
TEST_F(Rooms, TheFailingLampFlashesNoMoreThanThreeTimesASecond) {
    Begin();
    Click(PixelOf(Round().Room->MainMenu->GetComponent<Selectable>()));
    engine::Screen::SetSize(96, 54);
    engine::Graphics::PrepareForPictures();
    std::vector<double> changes;
    engine::Vec3 lamp = KeyLight();
    float extreme = Luminance();
    bool isRising = true;
    Act("Cut the lights");
    while (Lights() != "Normal") {
        RunFrames();
        const engine::Vec3 before = std::exchange(lamp, KeyLight());
        if (lamp == before) continue;
        const float now = Luminance();
        if ((now > extreme) == isRising) {
            extreme = now;
        } else if (std::abs(now - extreme) >= 0.1f) {
            extreme = now;
            isRising = !isRising;
            changes.push_back(Time::Now());
        }
    }
    EXPECT_GT(changes.size(), 4u) << "it can be seen to fail";
    for (std::size_t i = 6; i < changes.size(); ++i) EXPECT_GT(changes[i] - changes[i - 6], 1);
}

TEST_F(Rooms, ALampShowsTheUndersideOfTheBombWhileItIsHeldAndTheRoomIsLit) {
    Begin();
    const auto& lamp = *engine::Ptr(Bomb().Owner().Find("UndersideLamp"))->GetComponent<engine::Light>();
    EXPECT_FALSE(lamp.IsEnabled());
    Click(PixelOf(BombNode()));
    EXPECT_TRUE(lamp.IsEnabled());
    Act("Cut the lights");
    SecondsUntilLights("LightsOff");
    RunFrames();
    EXPECT_FALSE(lamp.IsEnabled());
}

TEST_F(Rooms, BeforeARoundTheTimerLightsTheTableUntilTheBombIsPickedUp) {
    Mission.GeneratorSetting.FrontFaceOnly = true;
    EnterRound({ComponentTypeEnum::Wires});
    const engine::Light& lamp = TimerLamp();
    const auto lightAfter = [&lamp](float seconds) {
        RunSeconds(seconds);
        return lamp.Strength;
    };
    EXPECT_EQ(lightAfter(1.9f), 0) << "the timer is dark itself";
    EXPECT_GT(lightAfter(0.5f), 0);
    Bomb().Owner().SetRotation(engine::AngleAxis(180, engine::FORWARD));
    EXPECT_EQ(lightAfter(0.5f), 0) << "it would shine through the case";
    Bomb().Owner().SetRotation(engine::NO_ROTATION);
    EXPECT_GT(lightAfter(0.5f), 0);
    Click(PixelOf(BombNode()));
    EXPECT_EQ(lamp.Strength, 0) << "wires can be cut now, and white ones would look red";

    PressEscape();
    SecondsUntilLights("Normal");
    RunFrames();
    EXPECT_FALSE(lamp.IsActiveAndEnabled()) << "not even in a power cut";
}

TEST_F(Rooms, TheTimerThrowsNoRedLightOnKeysThatTrackedHandsCanPressAlready) {
    AbstractPlatformUtil::SetInstance(Platforms::Create("quest2"));
    EnterRound({ComponentTypeEnum::BigButton});
    RunSeconds(4);
    EXPECT_TRUE(Bomb().GetTimer()->text->IsEnabled());
    EXPECT_EQ(TimerLamp().Strength, 0);
}

TEST_F(Rooms, TheBeaconFlashesFasterAsTimeRunsOutAndWaitsOutAPowerCut) {
    Mission.PacingEventsEnabled = true;
    Begin();
    Round().Room->PacingActions.clear();
    Bomb().GetTimer()->TimeRemaining = 31;
    SecondsUntilLights("EmergencyRed");
    EXPECT_GT(KeyLight().r, 5 * KeyLight().g);
    EXPECT_NEAR(SecondsUntilLights("Normal"), 1, FRAMES);
    EXPECT_NEAR(SecondsUntilLights("EmergencyRed"), 1.375, FRAMES);

    Facility().CeilingLight->TurnOff(false);
    EXPECT_FALSE(RunUntil([] { return Lights() != "LightsOff"; }, 1.5f));
    Facility().CeilingLight->TurnOn(/*isPacingEvent=*/true);
    EXPECT_EQ(Lights(), "Normal");

    SecondsUntilLights("EmergencyRed");
    Facility().OnRoundEnd();
    SecondsUntilLights("Normal");
    EXPECT_FALSE(RunUntil([] { return Lights() != "Normal"; }, 5));
}

TEST_F(Rooms, TheClockRingsUntilItIsPickedUpAndSnoozed) {
    Begin();
    EXPECT_THAT(Clock().TimeText->Content, testing::MatchesRegex("[0-2][0-9]:[0-5][0-9]"));
    Act("Turn on Alarm Clock");
    EXPECT_FALSE(Clock().TimeText->IsEnabled());
    Click(PixelOf(Clock().GetComponent<Selectable>()));
    EXPECT_EQ(Audio::CountVoices("alarm_clock_beep"), 1);

    Click(PixelOf(Clock().SnoozeButton->GetComponent<Selectable>()));
    EXPECT_EQ(Audio::CountVoices("alarm_clock_beep"), 0);
    EXPECT_TRUE(Clock().TimeText->IsEnabled());

    Click(PixelOf(Clock().SnoozeButton->GetComponent<Selectable>()));
    EXPECT_TRUE(Clock().IsOn());
}

TEST_F(Rooms, TheClockGivesUpAfterTwentySecondsAndKeepsQuietAtAShow) {
    Begin();
    std::vector<double> changes;
    EnvironmentEvents::OnAlarmClockChange.Add([&](bool) { changes.push_back(Time::Now()); });
    Clock().TurnOn();
    RunSeconds(5);
    Clock().TurnOn();
    RunSeconds(25);
    ASSERT_EQ(changes.size(), 2u);
    EXPECT_NEAR(changes[1] - changes[0], 20, FRAMES);

    Clock().TurnOn();
    DemoManager::Instance().Settings.DisableAlarmClockSound = true;
    RunFrames();
    EXPECT_FALSE(Clock().IsOn()) << "while it rings";
    Clock().TurnOn();
    Clock().ButtonDown(0);
    EXPECT_FALSE(Clock().IsOn());
}

TEST_F(Rooms, BlobsLieOnTheTable) {
    Begin();
    const auto& contact = *engine::World::FindComponent<AmbientOcclusion>()->GetComponent<engine::Renderer>();
    const float table = Facility().ShadowInfo->Height();
    EXPECT_TRUE(contact.IsEnabled());
    EXPECT_FLOAT_EQ(contact.Owner().Position().y, table);
    Click(PixelOf(BombNode()));
    EXPECT_FALSE(contact.IsEnabled());

    Make(R"({"components": [{"type": "AmbientOcclusionSource", "AmbientOcclusionTemplate": "@bomb/ContactShadow"}]})")
        .SetPosition({0, table + 0.1f, 0.7f});
    RunFrames();
    const auto& distant = *engine::World::Roots().back()->GetComponentInChildren<engine::Renderer>();
    EXPECT_TRUE(distant.IsEnabled());
    EXPECT_LT(distant.Tint.A, 0.1f) << "faint from its first frame";

    AddResource("templates/Blob.json", R"({"quad": [1, 1], "components": [{"type": "Shadow"}]})");
    engine::GameObject& thing = Make(R"({"components": [{"type": "ShadowSource", "ShadowTemplate": "@Blob"}]})");
    RunSeconds(6);  // the lamp comes to rest
    const engine::Vec3 lamp = Facility().ShadowInfo->ShadowLight->Owner().Position(), spot(0.3f, table, 0.5f);
    thing.SetPosition((lamp + spot) / 2.0f);
    RunFrames();
    const auto& blob = *engine::World::Roots().back()->GetComponent<engine::Renderer>();
    EXPECT_TRUE(blob.IsEnabled());
    EXPECT_LT(glm::distance(blob.Owner().Position(), spot), 1e-4f);
    Facility().CeilingLight->TurnOff(false);
    RunFrames();
    EXPECT_FALSE(blob.IsEnabled());
}

TEST_F(Rooms, TheChairTrailsThePlayer) {
    engine::GameObject& room = Make(R"({"children": [{"name": "Head", "rotation": [20, 100, 0]},
        {"name": "Seat", "components": [{"type": "Chair", "TransformToFollow": "../Head"}]}]})");
    RunSeconds(2);
    EXPECT_LT(engine::Angle(room.Find("Seat")->Rotation(), engine::Euler(0, 72, 0)), 2);
}

TEST_F(Rooms, TheElevatorSwitchHidesWhereThereIsNoElevator) {
    ReachSetup();
    engine::GameObject& panel = Make(R"({"use": "props/ElevatorSwitch"})");
    RunFrames();
    EXPECT_FALSE(panel.IsActiveSelf());
}

TEST_F(Rooms, TheElevatorSwitchLeadsToARoomThatSwitchesItsOwnLights) {
    struct Platform : DesktopPlatformUtil {
        bool IsElevatorSupported() const override { return true; }
    };
    AbstractPlatformUtil::SetInstance(std::make_unique<Platform>());
    ReachSetup();
    const auto& panel = *Make(R"({"use": "props/ElevatorSwitch"})").GetComponent<ElevatorSwitch>();
    RunFrames();
    panel.Switch->Toggle();
    EXPECT_TRUE(panel.LEDOn->IsActiveSelf());

    EnterRound({ComponentTypeEnum::Wires});
    ASSERT_TRUE(dynamic_cast<ElevatorRoom*>(Round().Room.Get()));
    EXPECT_EQ(engine::Quality::Level, engine::QualityLevel::High);
    EXPECT_EQ(Audio::CountVoices("elevatorstart"), 1);
    EXPECT_EQ(KeyLight().r, 0);
    RunSeconds(8);
    const engine::Vec3 normal = KeyLight();
    const Ambience lit = Ambience::Around(Round().Room->Owner());
    EXPECT_GT(normal.r, 2);

    Act("Turn on Emergency Lights");
    EXPECT_LT(KeyLight().g, normal.g / 4);
    RunSeconds(1.5f);
    EXPECT_EQ(KeyLight(), normal);
    EXPECT_EQ(Ambience::Around(Round().Room->Owner()), lit);
    Round().Room->OnRoundEnd();

    Act("Cut the lights");
    RunSeconds(1.5f);
    EXPECT_EQ(KeyLight(), normal);
    RunSeconds(10);
    EXPECT_EQ(KeyLight().r, 0);
    RunSeconds(1);
    EXPECT_EQ(KeyLight(), normal);
}

}  // namespace
