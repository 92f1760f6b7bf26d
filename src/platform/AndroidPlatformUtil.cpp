#include "platform/AndroidPlatformUtil.h"

#include "engine/Application.h"
#include "engine/Engine.h"
#include "engine/headset/SimulatedHeadset.h"
#include "engine/input/Input.h"
#include "input/QvInputManager.h"
#include "platform/files/FileUtilityHelper.h"
#include "progress/ProgressionManager.h"

namespace game {
namespace {

namespace fs = std::filesystem;
using enum ControlType;
using enum AbstractPlatformUtil::PlatformSubtypeEnum;
using Subtype = AbstractPlatformUtil::PlatformSubtypeEnum;

const engine::Logger androidPlatformLog("AndroidPlatformUtil");

constexpr const char* PROGRESSION = ProgressionManager::PROGRESSION_FILENAME;

struct Abilities {
    std::vector<ControlType> Controls;
    ControlType DefaultControls;
    std::string RemoteTemplate;
    bool Quits;
};

Abilities AbilitiesOf(Subtype subtype) {
    switch (subtype) {
        case NotApplicable: return {{Touch}, Gamepad, "", true};
        case GearVR: return {{Gamepad, Gaze, ThreeDOF}, Gaze, "input/GearVRControls", false};
        case Daydream: return {{Gamepad, ThreeDOF}, ThreeDOF, "input/DaydreamControls", true};
        case OculusGo: return {{Gamepad, ThreeDOF}, ThreeDOF, "input/GearVRControls", false};
        case OculusQuest:
        case OculusQuest2: return {{Motion}, Motion, "", false};
        default: return {{Gamepad}, Gamepad, "", false};
    }
}

/// The progression marks the copy as done, so it comes last and whole: a copy that failed is tried again.
void CopyFiles(const fs::path& oldPath, const fs::path& newPath) {
    constexpr auto OVERWRITE = fs::copy_options::overwrite_existing;
    fs::create_directories(newPath);
    for (const fs::directory_entry& entry : fs::directory_iterator(oldPath))
        if (const fs::path name = entry.path().filename(); entry.is_regular_file() && name != PROGRESSION)
            fs::copy_file(entry, newPath / name, OVERWRITE);

    const fs::path unfinished = (newPath / PROGRESSION).replace_extension("part");
    fs::copy_file(oldPath / PROGRESSION, unfinished, OVERWRITE);
    fs::rename(unfinished, newPath / PROGRESSION);
}

void FixUpSaveData(const fs::path& internal, const fs::path& external) {
    androidPlatformLog.Info("Checking for save data at external path: \"{0}\"", (external / PROGRESSION).string());
    // A damaged one was set aside, and no old files come back in its place.
    if (fs::exists(external / PROGRESSION) || fs::exists((external / PROGRESSION).string() + ".bad"))
        return androidPlatformLog.Info("Found progression data at external path. No save data fixup required.");

    androidPlatformLog.Debug(
        "No save data found. Attempting to copy over old internal path in case there's old data there.");
    if (internal.empty()) return;
    if (!fs::exists(internal / PROGRESSION))
        return androidPlatformLog.Info(
            "Progression not found at internal location (\"{0}\"). No save data fixup possible.",
            (internal / PROGRESSION).string());

    androidPlatformLog.Info("Found internal storage at \"{0}\". Copying to \"{1}\"", internal.string(),
                            external.string());
    try {
        CopyFiles(internal, external);
        androidPlatformLog.Info("Save data fixup successful.");
    } catch (const fs::filesystem_error& error) {
        androidPlatformLog.Error("Failed to copy directory \"{0}\": {1}", internal.string(), error.what());
    }
}

}  // namespace

void AndroidPlatformUtil::PrepareSaveData() {
    if (FileUtilityHelper::OnlyReads) return;
    androidPlatformLog.Info("Performing save data fixup check...");
    try {
        FixUpSaveData(device.InternalStorage, engine::Application::PersistentDataPath);
    } catch (const std::exception& error) {
        androidPlatformLog.Error("Error attempting save data fixup: {0}", error.what());
    }
}

void AndroidPlatformUtil::Initialize() {
    PlatformSubtype = DetectSubtype();
    androidPlatformLog.Info("VR device present: {0}, VR enabled: {1}, subtype: {2}", device.IsVRDevicePresent,
                            device.IsVREnabled, engine::NameOf(PlatformSubtype));
    const bool followsDisplay = PlatformSubtype != GearVR && PlatformSubtype != OculusGo;
    engine::Time::PhysicsStep = 1 / (followsDisplay ? device.RefreshRate : 60);
    engine::Input::PointerIsFinger = PlatformSubtype == NotApplicable;
    const bool isNewHeadset = PlatformSubtype != NotApplicable && !PlayerController;
    if (isNewHeadset) ConnectHeadset();
    AbstractPlatformUtil::Initialize();
    if (isNewHeadset) ApplyDisplaySettings();
}

void AndroidPlatformUtil::ConnectHeadset() const {
    using enum engine::HeadsetInfo::ControllerKind;
    const bool hasHands = IsControlTypeSupported(Motion);
    engine::Headset::Connect(
        std::make_unique<engine::SimulatedHeadset>(engine::HeadsetInfo{.Runtime = device.LoadedDeviceName,
                                                                       .Model = device.SystemHeadsetType,
                                                                       .RefreshRate = device.RefreshRate,
                                                                       .Controllers = hasHands ? Hands : Remote,
                                                                       .HasTouchpad = PlatformSubtype == GearVR,
                                                                       .EyeSize = {1024, 1024}}));
    engine::Headset::Current()->TracksPosition = hasHands;
}

void AndroidPlatformUtil::ApplyDisplaySettings() const {
    if (PlatformSubtype == GearVR) return;
    engine::Headset::Current()->EyeScale = PlatformSubtype == Daydream ? 0.8f : 1.25f;
    if (PlatformSubtype == Daydream) engine::Quality::SmoothSamples = 2;
}

Subtype AndroidPlatformUtil::DetectSubtype() const {
    if (!device.IsVRDevicePresent || !device.IsVREnabled) return NotApplicable;
    androidPlatformLog.Info("Initialize: loadedDeviceName: {0}", device.LoadedDeviceName);
    if (HasLoaded("daydream")) return Daydream;
    if (!HasLoaded("oculus")) return NotApplicable;

    const int type = device.SystemHeadsetType;
    if (type >= 1 && type <= 6) return GearVR;
    if (type == 7) return OculusGo;
    return type == 9 ? OculusQuest2 : OculusQuest;
}

bool AndroidPlatformUtil::HasLoaded(std::string_view runtime) const {
    return std::ranges::equal(device.LoadedDeviceName, runtime, {}, [](unsigned char c) { return std::tolower(c); });
}

void AndroidPlatformUtil::Step() {
    if (PlatformSubtype == Daydream && engine::Input::WentDown(engine::Key::Escape)) QuitApplication();
}

void AndroidPlatformUtil::QuitApplication() {
    if (AbilitiesOf(PlatformSubtype).Quits) engine::Application::Quit();
}

bool AndroidPlatformUtil::IsVRMode() const {
    return PlatformSubtype != NotApplicable || HasLoaded("daydream");
}

bool AndroidPlatformUtil::IsControlTypeSupported(ControlType controlType) const {
    return std::ranges::count(AbilitiesOf(PlatformSubtype).Controls, controlType) > 0;
}

ControlType AndroidPlatformUtil::DefaultControlType() const {
    return AbilitiesOf(PlatformSubtype).DefaultControls;
}

const engine::GameObject* AndroidPlatformUtil::GetThreeDOFControlsTemplate() const {
    const std::string name = AbilitiesOf(PlatformSubtype).RemoteTemplate;
    return name.empty() ? nullptr : &engine::Templates::Get(name);
}

bool AndroidPlatformUtil::IsElevatorSupported() const {
    return QvInputManager::IsMotionControlMode();
}

std::string AndroidPlatformUtil::CameraRigTemplate() const {
    if (PlatformSubtype == NotApplicable) return "input/FixedCameraRig";
    return PlatformSubtype == Daydream ? "input/rigs/AndroidVRCameraRig" : "input/rigs/QvOculusCameraRig";
}

}  // namespace game
