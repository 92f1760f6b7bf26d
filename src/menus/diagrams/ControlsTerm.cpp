#include "menus/diagrams/ControlsTerm.h"

#include "engine/Engine.h"
#include "engine/localization/Localize.h"
#include "input/AbstractVRDevice.h"
#include "input/QvInputManager.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/localization/Localization.h"

namespace game {
namespace {

/// What sets these controls apart from others of their type.
std::string_view VariantOf(ControlType type) {
    if (type == ControlType::Gamepad && AbstractPlatformUtil::Instance().IsVRMode()) return "VR";
    using enum AbstractPlatformUtil::PlatformSubtypeEnum;
    const auto subtype = AbstractPlatformUtil::Instance().PlatformSubtype;
    if (type == ControlType::ThreeDOF && (subtype == GearVR || subtype == OculusGo)) return "Trigger";
    const bool isOpenVR = AbstractVRDevice::GetCurrentDeviceType() == AbstractVRDevice::VRDeviceType::OpenVR;
    return type == ControlType::Motion && isOpenVR ? "SingleTrigger" : "";
}

}  // namespace

ENGINE_REGISTER(ControlsTerm);

std::string ControlsTerm::TermFor(const std::string& stem) {
    const ControlType type = QvInputManager::CurrentControlType();
    const std::string usual = stem + engine::NameOf(type);
    for (const std::string& term : {usual + std::string(VariantOf(type)), usual})
        if (Localization::TermExists(term)) return term;
    return stem;
}

void ControlsTerm::OnCreated() {
    if (QvInputManager::Instance) QvInputManager::Instance->OnControlTypeChanged.Add(this, &ControlsTerm::Show);
    Show();
}

void ControlsTerm::Show() {
    Owner().GetOrAddComponent<engine::Localize>().SetTerm(TermFor(Stem));
}

}  // namespace game
