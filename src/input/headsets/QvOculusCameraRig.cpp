#include "input/headsets/QvOculusCameraRig.h"

#include "engine/Engine.h"
#include "engine/headset/Headset.h"
#include "engine/log/Console.h"
#include "input/QvInputManager.h"
#include "input/gaze/ThreeDOFControls.h"
#include "input/hands/MotionControls.h"
#include "input/hands/QvTouchController.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {
namespace {

using engine::Headset;
using engine::Side;

/// The runtime's numbers of the models whose controllers look different.
constexpr int QUEST = 8, QUEST_2 = 9, RIFT_S = 4100, LINKED_QUEST = 4101;

std::string HandTemplate(int model, Side side) {
    const char* hand = side == Side::Left ? "Left" : "Right";
    if (model == QUEST_2) return fmt::format("Oculus/Templates/{}Quest2Controller", hand);
    if (model == QUEST || model == RIFT_S || model == LINKED_QUEST)
        return fmt::format("Oculus/Templates/{}QuestController", hand);
    return fmt::format("PC/Templates/{}TouchController", hand);
}

}  // namespace

ENGINE_REGISTER(QvOculusCameraRig);

void QvOculusCameraRig::LateInitialize() {
    if (std::exchange(controllersInitialized, true)) return;
    if (AbstractPlatformUtil::Instance().IsControlTypeSupported(ControlType::Motion)) CreateHands();
}

void QvOculusCameraRig::CreateHands() {
    for (const Side side : {Side::Left, Side::Right}) {
        const std::string name = HandTemplate(Headset::Current()->Info().Model, side);
        const engine::GameObject& hand = engine::Instantiate(engine::Templates::Get(name), &Space->Hand(side));
        TouchDevices.push_back(&hand.NeedComponent<QvOculusTouchDevice>());
    }
    QvInputManager::Instance->MotionControls->UpdateControllerList();
}

engine::Vec3 QvOculusCameraRig::GetOffset() const {
    using enum AbstractPlatformUtil::PlatformSubtypeEnum;
    const auto subtype = AbstractPlatformUtil::Instance().PlatformSubtype;
    const engine::Vec3 offset = subtype == GearVR || subtype == OculusGo ? NECK_OFFSET : engine::Vec3(0);
    engine::Console::Log(fmt::format("PlatformSubtype is {0}. Using camera rig offset: ({1}, {2}, {3})",
                                     engine::NameOf(subtype), offset.x, offset.y, offset.z));
    return offset;
}

void QvOculusCameraRig::PositionUpdated(bool isMenu) {
    const bool hasHands = QvInputManager::Instance && QvInputManager::IsMotionControlMode();
    if (hasHands) Headset::Current()->SetTrackingOrigin(Headset::Origin::Floor);
    engine::Vec3 position = Owner().LocalPosition();
    position.y = FloorHeight(isMenu) + (hasHands ? 0 : SEATED_OFFSET);
    Owner().SetLocalPosition(position);
}

void QvOculusCameraRig::AddThreeDOFControls(AbstractControls& threeDOFControls) {
    const bool isLeftHanded = Headset::Current()->Hand(Side::Left).IsConnected;
    Mount(threeDOFControls, Space->Hand(isLeftHanded ? Side::Left : Side::Right));
    if (auto* remote = dynamic_cast<GearVRThreeDOFControls*>(&threeDOFControls)) {
        remote->LeftHandParent = Space->LeftHand;
        remote->RightHandParent = Space->RightHand;
    }
}

}  // namespace game
