#include "menus/diagrams/ControlsIcons.h"

#include "engine/Engine.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {

ENGINE_REGISTER(ControlsIcons);

void ControlsIcons::Initialize() {
    CreateIcons();
    LayoutIcons();
}

void ControlsIcons::CreateIcons() {
    using enum ControlType;
    const AbstractPlatformUtil& platform = AbstractPlatformUtil::Instance();
    for (const ControlType type : {Gaze, ThreeDOF, Mouse, Gamepad, Motion}) {
        const std::string path = platform.GetResourcesPath() + '/' + PathOf(type);
        if (platform.IsControlTypeSupported(type) && engine::Templates::Exists(path))
            icons.push_back(&engine::Instantiate(engine::Templates::Get(path), &Owner()));
    }
}

void ControlsIcons::LayoutIcons() const {
    const float middle = (std::ssize(icons) - 1) / 2.0f;
    for (int i = 0; i < std::ssize(icons); ++i) {
        icons[i]->SetLocalScale(engine::Vec3(1));
        icons[i]->SetLocalRotation(engine::NO_ROTATION);
        icons[i]->SetLocalPosition({(i - middle) * Padding, 0, 0});
    }
}

const std::string& ControlsIcons::PathOf(ControlType type) const {
    using enum AbstractPlatformUtil::PlatformSubtypeEnum;
    const auto subtype = AbstractPlatformUtil::Instance().PlatformSubtype;
    switch (type) {
        case ControlType::Gaze: return PathToGazeTemplate;
        case ControlType::Mouse: return PathToMouseTemplate;
        case ControlType::ThreeDOF:
            if (subtype == GearVR) return PathToGearVRThreeDOFTemplate;
            return subtype == OculusGo ? PathToOculusGoThreeDOFTemplate : PathToDaydreamTemplate;
        case ControlType::Motion:
            if (subtype == OculusQuest2) return PathToOculusQuest2Template;
            if (subtype == Oculus) return PathToOculusTouchTemplate;
            return subtype == SteamVR ? PathToSteamVRControllerTemplate : PathToOculusQuestTemplate;
        default: return PathToGamepadTemplate;
    }
}

}  // namespace game
