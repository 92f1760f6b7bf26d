#include "input/gaze/ThreeDOFControls.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/headset/TrackingSpace.h"
#include "input/AbstractCameraRig.h"
#include "input/QvInputManager.h"
#include "input/gaze/Crosshair.h"
#include "input/gaze/GazeTracker.h"
#include "input/gaze/LaserPointer.h"
#include "input/gaze/TouchpadControls.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {

ENGINE_REGISTER(GearVRThreeDOFControls);
ENGINE_REGISTER(DaydreamThreeDOFControls);

void ThreeDOFControls::OnCreated() {
    ListenTo(*TouchpadControls);
    if (const LaserPointer* laser = Laser()) defaultMaxLaserDistance = laser->maxLaserDistance;
    ControllerLaser->SetActive(false);
}

void ThreeDOFControls::Enable() {
    GazeControls::Enable();
    Anchor->SetActive(true);
}

void ThreeDOFControls::Disable() {
    Anchor->SetActive(false);
    GazeControls::Disable();
}

LaserPointer* ThreeDOFControls::Laser() const {
    const auto* crosshair = dynamic_cast<const ThreeDOFCrosshair*>(Crosshair.Get());
    return crosshair ? crosshair->LaserPointer.Get() : nullptr;
}

void ThreeDOFControls::SetMaxLaserDistance(float newMaxLaserDistance) {
    if (LaserPointer* laser = Laser()) laser->maxLaserDistance = newMaxLaserDistance;
}

void GearVRThreeDOFControls::OnStep() {
    ThreeDOFControls::OnStep();
    const std::optional<engine::Side> hand = TouchpadControls::RemoteHand();
    // Not while the gaze holds a part down: to let go of that at the wrong moment costs a strike.
    const Selectable* part = QvInputManager::Instance->GetCurrentSelectable();
    const bool isPickedUp = hand && !isInHand && !(part && part->IsInteracting());
    isInHand = hand && (isInHand || isPickedUp);
    if (isPickedUp && QvInputManager::Instance->IsActiveController(QvInputManager::Instance->GazeControls))
        SwitchTo(ControlType::ThreeDOF);
    engine::GameObject* parent = hand == engine::Side::Left ? LeftHandParent : RightHandParent;
    if (hand && parent && Owner().Parent() != parent) AbstractCameraRig::Mount(*this, *parent);

    const bool isGo =
        AbstractPlatformUtil::Instance().PlatformSubtype == AbstractPlatformUtil::PlatformSubtypeEnum::OculusGo;
    GearVRControllerModel->SetActive(hand && !isGo);
    OculusGoControllerModel->SetActive(hand && isGo);
    if (AllowRenderLaserPointer) ControllerLaser->SetActive(hand.has_value());
}

void DaydreamThreeDOFControls::OnStep() {
    ThreeDOFControls::OnStep();
    const std::optional<engine::Side> hand = TouchpadControls::RemoteHand();
    ControllerVisual->SetActive(hand.has_value());
    ControllerLaser->SetActive(hand.has_value());
    const engine::TrackingSpace* space = engine::TrackingSpace::Current();
    if (!hand || !space) return;
    Anchor->SetPosition(space->Hand(*hand).Position());
    Anchor->SetRotation(space->Hand(*hand).Rotation());
}

}  // namespace game
