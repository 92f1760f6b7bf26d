#include "platform/objects/TemplateOverride.h"

#include "engine/Engine.h"
#include "input/AbstractVRDevice.h"
#include "input/QvInputManager.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {
namespace {

const engine::Logger templateOverrideLog("TemplateOverride");

}  // namespace

ENGINE_REGISTER(TemplateOverride);

void TemplateOverride::OnCreated() {
    if (InputBasedOverride && QvInputManager::Instance)
        QvInputManager::Instance->OnControlTypeChanged.Add(this, &TemplateOverride::Replace);
    Replace();
}

void TemplateOverride::Replace() {
    engine::Destroy(templateInstance);
    const std::optional<std::string> path = ChoosePath();
    if (!path) return;
    const std::string choice = fmt::format("InputBasedOverride: {0}, ControlType: {1}, path: {2}", InputBasedOverride,
                                           engine::NameOf(QvInputManager::CurrentControlType()), *path);
    templateOverrideLog.Debug("{0}", choice);
    if (!engine::Templates::Exists(*path))
        return templateOverrideLog.Error("There is no template for this set-up. {0}", choice);

    templateInstance = &engine::Instantiate(engine::Templates::Get(*path), &Owner(), [](engine::GameObject& copy) {
        copy.SetLocalScale(engine::Vec3(1));
        copy.SetLocalRotation(engine::NO_ROTATION);
        copy.SetLocalPosition(engine::Vec3(0));
    });
}

std::optional<std::string> TemplateOverride::ChoosePath() const {
    using enum AbstractPlatformUtil::PlatformSubtypeEnum;
    const AbstractPlatformUtil& platform = AbstractPlatformUtil::Instance();
    const std::string folder = platform.GetResourcesPath() + '/';
    if (!InputBasedOverride) return folder + PathToTemplate;

    switch (QvInputManager::CurrentControlType()) {
        case ControlType::Gamepad:
            return folder + (platform.IsVRMode() ? PathToGamepadTemplate : PathToGamepadNonVRTemplate);
        case ControlType::Gaze: return folder + PathToGazeTemplate;
        case ControlType::Mouse: return folder + PathToMouseTemplate;
        case ControlType::ThreeDOF:
            if (platform.PlatformSubtype == GearVR) return folder + PathToGearVR3DOFTemplate;
            if (platform.PlatformSubtype == OculusGo) return folder + PathToOculusGo3DOFTemplate;
            return folder + PathToDaydreamTemplate;
        case ControlType::Motion:
            if (platform.PlatformSubtype == OculusQuest) return folder + PathToOculusQuestMotionTemplate;
            if (platform.PlatformSubtype == OculusQuest2) return folder + PathToOculusQuest2MotionTemplate;
            if (AbstractVRDevice::GetCurrentDeviceType() == AbstractVRDevice::VRDeviceType::OpenVR)
                return "SteamVR/" + PathToSteamVRControllerTemplate;
            return folder + PathToOculusTouchTemplate;
        case ControlType::Touch: break;
    }
    return std::nullopt;
}

}  // namespace game
