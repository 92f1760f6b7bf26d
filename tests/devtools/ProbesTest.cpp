#include <fstream>
#include <set>

#include "core/interaction/Selectable.h"
#include "engine/audio/PlaylistController.h"
#include "engine/headset/SimulatedHeadset.h"
#include "engine/input/Gamepads.h"
#include "engine/render/Camera.h"
#include "engine/render/Overlay.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/Texture.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "flow/lighting/LightmapRoom.h"
#include "flow/music/MusicManager.h"
#include "input/QvInputManager.h"
#include "manual/viewer/InteractiveManual.h"
#include "modules/parts/KeypadButton.h"
#include "modules/parts/ToneGenerator.h"
#include "rules/sets/SymbolPool.h"
#include "support/DevSceneTest.h"

namespace {

using namespace engine;
using namespace game;
using testing::HasSubstr;
using testing::Not;

class ProbesTest : public DevSceneTest {
protected:
    static Color ColourOf(const std::string& path) {
        return At(path).GetComponent<Renderer>()->SharedMaterial()->Colour;
    }
    static std::string WordsOf(const std::string& path) { return At(path).GetComponent<Text>()->Content; }
};

TEST_F(ProbesTest, InputCubesShowEachPhaseOfAPress) {
    Open("input");
    const auto lit = [] {
        std::string names;
        for (const char* cube : {"Down", "Pressed", "Released"})
            if (ColourOf(cube) != Color{0.5f, 0.5f, 0.5f}) names += cube;
        return names;
    };
    for (const auto& [isDown, expected] :
         {std::pair{true, "DownPressed"}, {true, "Pressed"}, {false, "Released"}, {false, ""}}) {
        Input::FeedKey(Key::Digit1, isDown);
        Input::FeedButton(MouseButton::Right, isDown);
        RunFrames();
        EXPECT_EQ(lit(), expected);
        EXPECT_EQ(ColourOf("Mouse1").R, isDown);
        EXPECT_EQ(ColourOf("Escape").R, 0);
    }
}

TEST_F(ProbesTest, TheInputLogEndsOnTheEleventhQuietFrame) {
    Open("input");
    Hold(Key::Digit2);
    Hold(Key::Digit1, 2);
    RunFrames(10);
    EXPECT_THAT(Printed, Not(HasSubstr("Test complete")));
    RunFrames();
    EXPECT_THAT(Printed,
                testing::ContainsRegex("Long frame completed: [0-9.]+\n[0-9.]+: 000\n[0-9.]+: 110\n[0-9.]+: 010\n"
                                       "[0-9.]+: 001\n([0-9.]+: 000\n){11}Test complete"));
}

TEST_F(ProbesTest, AResetLetsGoOfAButtonThatIsStillHeld) {
    Open("input");
    Run("Buffer", "ToggleReset");
    Input::FeedKey(Key::Digit1, true);
    Hold(Key::Digit2);
    RunFrames(15);
    EXPECT_THAT(Printed, testing::ContainsRegex("ResetInputAxes..\n([0-9.]+: 00[01]\n)+Test complete"));
}

TEST_F(ProbesTest, TheQuickStartEndsInARoundAndTheTitleRepeatsNoneOfIt) {
    Open("quickStart");
    ASSERT_TRUE(SceneManager::Instance && Round().RoundStarted());
    Scene().FadeOutAndReturnToEngagementScreen({});
    Reach(State::Setup);
    EXPECT_EQ(World::FindComponents<MusicManager>().size(), 1u);
    EXPECT_THAT(Printed, Not(HasSubstr("second PlayerController")));
}

TEST_F(ProbesTest, HeadsetTestersFollowHeadAndHands) {
    Open("headset", "oculus");
    SimulatedHeadset& headset = *SimulatedHeadset::Current();
    EXPECT_EQ(headset.EyeScale, 0.7f);
    headset.FeedHead({Vec3(0), Euler(30, 90, 0)});
    headset.FedHand(Side::Right).Set(ControllerButton::Two, true);
    RunFrames();
    headset.FedHand(Side::Left).Pad.x = 1;
    headset.FedHand(Side::Left).Grip = 1;
    RunSeconds(1);
    EXPECT_EQ(WordsOf("Offset"), "State: y\nLocalPosition: 0.0000 0.0100 0.0000\nLocalRotation: 50.000");
    At("Tuned/Model").SetLocalPosition({0.02f, 0, 0});
    RunSeconds(10);
    EXPECT_EQ(At("Mirrored/Model").LocalPosition().x, -0.02f);
    EXPECT_LT(glm::distance(At("Gaze").Position(), Euler(30, 90, 0) * FORWARD * 5.0f), 0.001f);
    EXPECT_LT(glm::distance(At("Damped").Position(), Vec3(5, 0, 0)), 0.4f);
    EXPECT_LT(std::abs(At("OnPhysicsStep").Position().x), 0.82f);
    EXPECT_THAT(Printed, testing::ContainsRegex("changed: Right\n.*changed: Back\n.*changed: Left\n"));

    Run("Game", "Tap");
    EXPECT_EQ(At("Rider").Parent(), nullptr);
}

TEST_F(ProbesTest, ABareSceneGetsHandsAndACubeThatAnswersThem) {
    Open("binder", "oculus");
    EXPECT_TRUE(QvInputManager::IsMotionControlMode());
    SimulatedHeadset::Current()->FeedHand(Side::Right, {At("Toy").Position()});
    RunFrames(10);
    EXPECT_EQ(ColourOf("Toy"), (Color{0, 0, 1}));
    SimulatedHeadset::Current()->FeedHand(Side::Right, {UP * 2.0f});
    RunFrames(10);
    EXPECT_NE(ColourOf("Toy"), (Color{0, 0, 1}));
}

TEST_F(ProbesTest, AHeldButtonChangesItsSizeAtEveryPhysicsStep) {
    Open("textSizes");
    const std::string page = "BombBinder/TextSizePage";
    Run(page, "SetupSelectable");
    const auto holdForASecond = [&](const std::string& button) {
        Input::FeedPointer(Camera::Main()->WorldToScreenPoint(At(page + "/" + button).Position()));
        RunFrames(5);
        Input::FeedButton(MouseButton::Left, true);
        RunSeconds(1);
        Input::FeedButton(MouseButton::Left, false);
        RunSeconds(1);
    };
    holdForASecond("DecreaseLabel");
    EXPECT_NEAR(At(page + "/LabelSample").GetComponent<Text>()->Size, 0.17f - 0.0005f / Time::PhysicsStep, 0.0011f);
    EXPECT_EQ(WordsOf(page + "/TextDisplay"), "Main Text: 0.13");
    holdForASecond("IncreaseHold");
    EXPECT_NEAR(At("BombBinder").Position().z, 0.4f + 0.001f / Time::PhysicsStep, 0.0021f);
}

TEST_F(ProbesTest, PluralsStandInFourColumnsAndASecondRunReplacesThem) {
    Open("plurals");
    for (int run = 0; run < 2; ++run) Run("Tester", "SetupPlurals");
    EXPECT_EQ(World::FindComponents<Text>().size(), 40u);
    EXPECT_EQ(WordsOf("PluralText_1"), "1 module");
    EXPECT_EQ(WordsOf("PluralText_23"), "23 modules");
    EXPECT_EQ(At("PluralText_23").Position(), Vec3(80, -15, 0));
}

TEST_F(ProbesTest, ATranslatorSeesThePluralsOfALanguageFolder) {
    std::filesystem::create_directories(Folder / "language/lt");
    std::filesystem::current_path(Folder);
    std::ofstream("language/lt/Localization.csv")
        << "Key,Type,Desc,Lithuanian [lt]\n"
           "BombBinder/txtModuleCount,Text,,{[MODULE_COUNT|one:# modulis|few:# moduliai|other:# modulių]}\n";
    Open("plurals");
    At("Tester").GetComponent<Component>()->Invoke("SetLanguage", std::string("lt"));
    Run("Tester", "SetupPlurals");
    EXPECT_EQ(WordsOf("PluralText_21"), "21 modulis");
    EXPECT_EQ(WordsOf("PluralText_22"), "22 moduliai");
    EXPECT_EQ(WordsOf("PluralText_12"), "12 modulių");
}

TEST_F(ProbesTest, LightsWrapRoundAndSurfacesComeBackAsTheyWere) {
    Open("lights");
    const LightmapRoom& room = *World::FindComponent<LightmapRoom>();
    Hold(Key::LeftArrow);
    EXPECT_EQ(room.CurrentLightingConfig(), &room.LightingConfigs.back());
    Hold(Key::RightArrow);
    EXPECT_EQ(room.CurrentLightingConfig(), &room.LightingConfigs.front());

    const Renderer& walls = *room.Owner().Find("Walls")->GetComponentInChildren<Renderer>();
    const MaterialPtr paint = walls.SharedMaterial(), words = At("Ambient").GetComponent<Text>()->SharedMaterial();
    Run("Preview", "SwapShaders");
    EXPECT_NE(walls.SharedMaterial()->Colour, paint->Colour);
    EXPECT_EQ(At("Ambient").GetComponent<Text>()->SharedMaterial(), words);
    Run("Preview", "SwapShaders");
    EXPECT_TRUE(walls.SharedMaterial()->IsUnlit && walls.SharedMaterial()->Colour == paint->Colour);
    Run("Preview", "SwapShaders");
    EXPECT_EQ(walls.SharedMaterial(), paint);

    Hold(Key::Digit4);
    EXPECT_EQ(WordsOf("Ambient"), "RGBA(18, 19, 22, 255)");
    Hold(Key::RightArrow, 100);
    EXPECT_EQ(WordsOf("Ambient"), "RGBA(36, 38, 43, 255)");
    EXPECT_EQ(room.CurrentLightingConfig(), &room.LightingConfigs.front()) << "the key means one thing at a time";
    Hold(Key::Digit4);
    Hold(Key::RightArrow);
    EXPECT_EQ(room.CurrentLightingConfig(), &room.LightingConfigs.at(1));
}

TEST_F(ProbesTest, TheTitleSafeFrameLeavesTheMiddleFree) {
    Open("sky");
    Overlay overlay({1000, 100});
    Camera::Main()->OnRendered(overlay);
    std::set<int> xs, ys;
    for (const OverlayVertex& corner : overlay.Vertices()) {
        xs.insert(std::lround(corner.Position.x));
        ys.insert(std::lround(corner.Position.y));
    }
    EXPECT_THAT(xs, testing::ElementsAre(0, 50, 950, 1000));
    EXPECT_THAT(ys, testing::ElementsAre(0, 10, 90, 100));
    Hold(Key::RightArrow);
    EXPECT_TRUE(At("Lite").IsActiveSelf() && !At("Full").IsActiveSelf());
}

TEST_F(ProbesTest, TonesPlayAndSongsCutInOrWait) {
    Open("sound");
    At("Readout/G").GetComponent<Button>()->Click();
    RunFrames(2);
    EXPECT_EQ(At("Tones").GetComponent<ToneGenerator>()->Frequency(), 783.99f);

    const PlaylistController& music = *At("Music").GetComponent<PlaylistController>();
    Hold(Key::B);
    EXPECT_EQ(music.CurrentSong(), 2);
    Hold(Key::D);
    EXPECT_EQ(music.CurrentSong(), 2);
    EXPECT_TRUE(RunUntil([&] { return music.CurrentSong() == 4; }));
}

TEST_F(ProbesTest, TheKeypadPagesThroughThePoolAndBeginsAgain) {
    Open("keypad");
    const auto keys = Bomb().GetComponentsInChildren<KeypadButton>();
    std::string shown, pool;
    for (int page = 0; page < 8; ++page) {
        for (const KeypadButton* key : keys) shown += key->Text->Content;
        keys[page % 4]->Interact();
    }
    for (const std::string_view symbol : SymbolPool::Symbols) pool += symbol;
    EXPECT_EQ(shown, pool);
    EXPECT_EQ(keys[0]->Text->Content, SymbolPool::Symbols[0]);
}

TEST_F(ProbesTest, TheManualListensToTheDeviceThatWasTouchedLast) {
    Open("manual");
    const InteractiveManual& manual = *World::FindComponent<InteractiveManual>();
    const auto pad = std::make_shared<InputDevice>("Pad");
    Gamepads::Attach(pad);
    for (int press = 0; press < 2; ++press) {  // the first only claims the viewer
        pad->FeedButton(PadControl::Action1, true);
        pad->FeedButton(PadControl::Action1, false);
        RunSeconds(0.5f);
    }
    EXPECT_EQ(manual.CurrentView(), InteractiveManual::ViewEnum::LargePages);
    Hold(Key::Backspace);
    EXPECT_EQ(manual.CurrentView(), InteractiveManual::ViewEnum::GridView);
}

TEST_F(ProbesTest, TheMemoryReportSumsTexturesByFormat) {
    Make(R"({ "use": "dev/Readout", "components": [ { "type": "MemoryProfiling", "Display": "Panel/Text" } ] })");
    const auto report = [] {
        RunFrames();
        const std::string& words = World::FindComponent<Label>()->Content;
        return words.substr(words.find("Texure"));
    };
    auto first = std::make_shared<Texture>(1000, 625);
    first->SetName("first");
    Texture grey(100, 10, Texture::Format::Grey);
    const Texture second(625, 1000);
    grey.Resize(100, 30);
    EXPECT_EQ(report(),
              "Texure usage:\n"
              "- 2 textures of type Rgba using a total of 5.000 MB (largest: first [2.500 MB])\n"
              "- 1 textures of type Grey using a total of 0.003 MB (largest: 100 x 30 [0.003 MB])\n"
              "Total texture usage: 5.003 MB");
    first = nullptr;
    EXPECT_THAT(report(), HasSubstr("- 1 textures of type Rgba using a total of 2.500 MB (largest: 625 x 1000"));
}

TEST_F(ProbesTest, ARoundLeavesNothingBehindButWhatIsLeftOnPurpose) {
    Open("memory");
    const auto leftByARound = [this](bool leavesSomething) {
        StartRound({ComponentTypeEnum::Wires, ComponentTypeEnum::Simon, ComponentTypeEnum::NeedyKnob});
        if (leavesSomething) GameObject::Create("Stowaway", &At("PlayerController"));
        Bomb().Detonate();
        Reach(State::PostGame);
        Scene().ReturnToSetupState();
        ReachSetup();
        Printed.clear();
        Hold(Key::O);
        return Printed;
    };
    EXPECT_THAT(leftByARound(false), Not(HasSubstr("GAMEPLAY")));
    EXPECT_THAT(leftByARound(true), HasSubstr("GAMEPLAY object Gameplay-Stowaway is loaded."));
    EXPECT_THAT(Printed, HasSubstr("Object PlayerController is loaded!"));
}

}  // namespace
