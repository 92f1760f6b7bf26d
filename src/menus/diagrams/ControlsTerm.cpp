#include "menus/diagrams/ControlsTerm.h"

#include "engine/Engine.h"
#include "engine/localization/Localize.h"
#include "input/QvInputManager.h"
#include "platform/localization/Localization.h"

namespace game {
namespace {

/// What sets these controls apart from others of their type.
std::string_view VariantOf(const ControlsSetup& controls) {
    using enum AbstractPlatformUtil::PlatformSubtypeEnum;
    const auto [type, subtype, isVRMode, deviceType] = controls;
    if (type == ControlType::Gamepad && isVRMode) return "VR";
    if (type == ControlType::ThreeDOF && (subtype == GearVR || subtype == OculusGo)) return "Trigger";
    return type == ControlType::Motion && deviceType == AbstractVRDevice::VRDeviceType::OpenVR ? "SingleTrigger" : "";
}

}  // namespace

ENGINE_REGISTER(ControlsTerm);

ControlsSetup ControlsSetup::Current() {
    const AbstractPlatformUtil& platform = AbstractPlatformUtil::Instance();
    return {QvInputManager::CurrentControlType(), platform.PlatformSubtype, platform.IsVRMode(),
            AbstractVRDevice::GetCurrentDeviceType()};
}

std::string ControlsTerm::TermFor(const std::string& stem, const ControlsSetup& controls) {
    const std::string usual = stem + engine::NameOf(controls.Type);
    for (const std::string& term : {usual + std::string(VariantOf(controls)), usual})
        if (Localization::TermExists(term)) return term;
    return stem;
}

void ControlsTerm::OnCreated() {
    if (QvInputManager::Instance) QvInputManager::Instance->OnControlTypeChanged.Add(this, &ControlsTerm::Show);
    Show();
}

void ControlsTerm::ShowFor(const ControlsSetup& controls) {
    Owner().GetOrAddComponent<engine::Localize>().SetTerm(TermFor(Stem, controls));
}

}  // namespace game
