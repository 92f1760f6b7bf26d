#include <fstream>

#include "engine/Application.h"
#include "engine/render/Screen.h"
#include "input/PlayerController.h"
#include "platform/AndroidPlatformUtil.h"
#include "platform/DesktopPlatformUtil.h"
#include "support/GameTest.h"

using namespace game;
namespace fs = std::filesystem;

namespace {

using PlatformUtilTest = GameTest;

/// All that differs between the devices, in words.
std::string Answers(const AbstractPlatformUtil& platform) {
    using enum ControlType;
    using P = AbstractPlatformUtil;
    std::string words = engine::NameOf(platform.PlatformSubtype) + ":";
    for (const ControlType type : {Gamepad, Gaze, Mouse, Motion, Touch, ThreeDOF})
        if (platform.IsControlTypeSupported(type))
            words += (type == platform.FirstControlType() ? " *" : " ") + engine::NameOf(type);
    const std::pair<const char*, bool (P::*)() const> questions[] = {
        {" vr", &P::IsVRMode},
        {" quit", &P::ShowQuitButton},
        {" hotkey", &P::AllowMenuHotkey},
        {" manual", &P::IsInGameManualSupported},
        {" pdf", &P::IsManualPDFSharingSupported},
        {" stamp", &P::PlayAnimationOnDefusedAndLockControls},
        {" follow", &P::AllowTitleScreenFollow},
        {" action2", &P::AllowGamepadAction2ButtonForControlsSwitch},
        {" verify", &P::RequiresVerificationScreen},
        {" second", &P::IsSecondScreenSupported},
    };
    for (const auto& [word, question] : questions)
        if ((platform.*question)()) words += word;
    return words;
}

TEST_F(PlatformUtilTest, EachDeviceGivesItsAnswers) {
    EXPECT_EQ(Answers(DesktopPlatformUtil()), "NotApplicable: Gamepad *Mouse quit hotkey manual pdf follow action2");
    EXPECT_TRUE(DesktopPlatformUtil(/*verifiesManual=*/true).RequiresVerificationScreen());

    const auto simulate = AndroidDevice::Simulate;
    const std::pair<AndroidDevice, const char*> cases[] = {
        {simulate("phone"), "NotApplicable: *Touch quit manual pdf stamp follow action2"},
        {simulate("gearvr"), "GearVR: Gamepad *Gaze ThreeDOF vr follow action2"},
        {simulate("go"), "OculusGo: Gamepad *ThreeDOF vr follow"},
        {simulate("daydream"), "Daydream: Gamepad *ThreeDOF vr action2"},
        {simulate("quest"), "OculusQuest: *Motion vr follow action2"},
        {simulate("quest2"), "OculusQuest2: *Motion vr follow action2"},
        {{true, true, "OCULUS", 4096}, "OculusQuest: *Motion vr follow action2"},
        {{true, false, "Daydream"}, "NotApplicable: *Touch vr follow action2"},
    };
    for (const auto& [device, expected] : cases) {
        AndroidPlatformUtil platform(device);
        platform.Initialize();
        EXPECT_EQ(Answers(platform), expected);
    }
}

TEST_F(PlatformUtilTest, OldSavesAreCopiedOnceAndAgainAfterAFailure) {
    const AndroidDevice phone = AndroidDevice::Simulate("phone");
    const fs::path& old = phone.InternalStorage;
    const fs::path& current = engine::Application::PersistentDataPath;
    fs::create_directories(old / "folder");
    for (const char* name : {"progression.xml", "records.xml"}) std::ofstream(old / name) << "old";
    AndroidPlatformUtil platform(phone);

    fs::create_directories(current / "records.xml");  // in the way
    platform.PrepareSaveData();
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("Failed to copy directory")));
    EXPECT_FALSE(fs::exists(current / "progression.xml"));

    fs::remove(current / "records.xml");
    platform.PrepareSaveData();
    EXPECT_TRUE(fs::exists(current / "progression.xml") && fs::exists(current / "records.xml"));
    EXPECT_FALSE(fs::exists(current / "folder"));

    fs::remove(current / "records.xml");
    platform.PrepareSaveData();
    EXPECT_FALSE(fs::exists(current / "records.xml"));
    fs::rename(current / "progression.xml", current / "progression.xml.bad");
    platform.PrepareSaveData();
    EXPECT_FALSE(fs::exists(current / "records.xml")) << "nor once it was damaged";
}

TEST_F(PlatformUtilTest, TheDesktopSmoothsEdgesAsAskedAndTellsOfANewSize) {
    using engine::Quality;
    Quality::Level = engine::QualityLevel::Low;
    AbstractPlatformUtil& platform = AbstractPlatformUtil::Instance();
    platform.SetAntiAliasing(0);
    EXPECT_EQ(Quality::SmoothSamples, 1);
    Quality::Level = engine::QualityLevel::High;
    platform.SetAntiAliasing(8);
    EXPECT_EQ(Quality::SmoothSamples, 8);
    platform.RestoreQualityLevel();
    EXPECT_EQ(Quality::Level, engine::QualityLevel::Low);

    std::vector<int> widths;
    platform.OnResolutionChange.Add([&](int width, int, bool) { widths.push_back(width); });
    platform.Initialize();
    RunFrames(2);
    engine::Screen::SetSize(800, 600);
    RunFrames(2);
    EXPECT_THAT(widths, testing::ElementsAre(800));
}

}  // namespace
