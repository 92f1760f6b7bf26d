#include "flow/visuals/MaterialOverride.h"

#include "engine/Engine.h"
#include "engine/render/Renderer.h"
#include "input/QvInputManager.h"

namespace game {
namespace {

const engine::Logger materialOverrideLog("MaterialOverride");

}  // namespace

ENGINE_REGISTER(MaterialOverride);

void MaterialOverride::OnCreated() {
    if (InputBasedOverride && QvInputManager::Instance)
        QvInputManager::Instance->OnControlTypeChanged.Add(this, &MaterialOverride::Apply);
    Apply();
}

void MaterialOverride::Apply() {
    const AbstractPlatformUtil& platform = AbstractPlatformUtil::Instance();
    const ControlType controlType = QvInputManager::CurrentControlType();
    const std::string path = GetPath(platform.GetResourcesPath(), controlType, platform.PlatformSubtype,
                                     platform.IsVRMode(), AbstractVRDevice::GetCurrentDeviceType());
    materialOverrideLog.Debug("Material override: InputBased: {0}, CurrentControlType: {1}, Path: \"{2}\"",
                              InputBasedOverride, engine::NameOf(controlType), path);
    NeedComponent<engine::Renderer>().SetMaterial(path);
}

std::string MaterialOverride::GetPath(const std::string& resourcesPath, ControlType controlType,
                                      AbstractPlatformUtil::PlatformSubtypeEnum subtype, bool isVRMode,
                                      AbstractVRDevice::VRDeviceType deviceType) const {
    using enum AbstractPlatformUtil::PlatformSubtypeEnum;
    const std::string folder = resourcesPath + "/";
    if (!InputBasedOverride) return folder + PathToMaterial;

    switch (controlType) {
        case ControlType::Gaze: return folder + PathToGazeMaterial;
        case ControlType::Touch: return folder + PathToMobileTouchMaterial;
        case ControlType::Gamepad: return folder + (isVRMode ? PathToGamepadMaterial : PathToGamepadNonVRMaterial);
        case ControlType::Mouse:
            if (subtype == OSX && !PathToOSXMouseMaterial.empty()) return folder + PathToOSXMouseMaterial;
            return folder + PathToMouseMaterial;
        case ControlType::ThreeDOF:
            if (subtype == GearVR) return folder + PathToGearVRThreeDOFMaterial;
            return folder + (subtype == OculusGo ? PathToOculusGoThreeDOFMaterial : PathToDaydreamMaterial);
        case ControlType::Motion: break;
    }
    if (subtype == OculusQuest || subtype == OculusRiftS) return "Oculus/" + PathToOculusQuestMotionMaterial;
    if (subtype == OculusQuest2) return "Oculus/" + PathToOculusQuest2MotionMaterial;
    if (deviceType == AbstractVRDevice::VRDeviceType::OpenVR) return "SteamVR/" + PathToSteamVRControllerMaterial;
    return folder + PathToOculusTouchMaterial;
}

}  // namespace game
