#include "core/interaction/FloatingHoldable.h"

#include "core/interaction/HoldableTarget.h"
#include "core/interaction/IHand.h"
#include "core/interaction/Layers.h"
#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/physics/Collider.h"
#include "engine/physics/FixedJoint.h"
#include "engine/physics/Rigidbody.h"
#include "engine/time/Tween.h"
#include "input/Approach.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"

namespace game {
namespace {

using engine::AngleAxis;
using engine::Ease;
using engine::GameObject;
using engine::Quat;
using engine::Tween;
using engine::Vec3;

const engine::Logger floatingHoldableLog("Input");

constexpr float PUSHBACK_RATE = 20;  ///< per second

// A fresh grab holds much harder, since the hand is still snatching.
constexpr float GRAB_SECONDS = 0.3f;
constexpr float GRAB_BREAK_FORCE = 12000;
constexpr float GRAB_BREAK_TORQUE = 10000;

// Metres from its place at which a dropped object counts as lost.
constexpr float RESET_DRIFT = 2;
constexpr float RESET_VERTICAL_DRIFT = 0.5f;

constexpr float LOUDEST_IMPACT_SPEED = 5;

HoldableTarget* DefaultTarget() {
    const PlayerController* player = PlayerController::Current();
    return player ? player->FloatingHoldableTargetTransform.Get() : nullptr;
}

}  // namespace

ENGINE_REGISTER(FloatingHoldable);

void FloatingHoldable::OnCreated() {
    body = GetComponent<engine::Rigidbody>();
    if (body) body->OnContact.Add(this, &FloatingHoldable::PlayImpact);
    Initialize();
}

void FloatingHoldable::OnDestroyed() {
    engine::Destroy(tweenHolder);
}

void FloatingHoldable::Initialize() {
    HoldState = HoldStateEnum::Idle;
    OrigPosition = Owner().Position();
    OrigRotation = Owner().Rotation();
    if (!HoldableTarget) HoldableTarget = DefaultTarget();
}

GameObject& FloatingHoldable::RestartTweenHolder(Vec3 position) {
    if (!tweenHolder) tweenHolder = &GameObject::Create("tempTweenHolder");
    Tween::CancelAll(*tweenHolder);
    tweenHolder->SetPosition(position);
    tweenHolder->SetRotation(Owner().Rotation());
    return *tweenHolder;
}

void FloatingHoldable::Hold() {
    floatingHoldableLog.Debug("FloatingHoldable Hold: {0}", Name());
    Focus(Owner(), FocusDistance, /*rotateBaseObject=*/true, /*rotateControls=*/false, PickupTime);
    HoldState = HoldStateEnum::Held;
    OnHold();
}

void FloatingHoldable::Focus(GameObject& t, float focusDistance, bool rotateBaseObject, bool rotateControls,
                             float time) {
    floatingHoldableLog.Debug("Focus on {0}, distance {1}, forceRotation {2}, time {3}", t.Name, focusDistance,
                              rotateControls, time);
    if (!HoldableTarget) HoldableTarget = DefaultTarget();
    if (!HoldableTarget) return;

    const Quat facing = FacingRotation();
    if (QvInputManager* input = QvInputManager::Instance) {
        if (rotateBaseObject) input->RotateBaseObject(Owner().Rotation(), facing, time);
        if (rotateControls) input->RotateControlsToFocus(facing, time);
    }

    const GameObject& target = HoldableTarget->Owner();
    Vec3 goal = target.Position() + target.Forward() * std::abs(focusDistance);
    const bool isSelf = &t == &Owner();
    if (isSelf) {
        OnFocusSelf();
    } else {
        goal -= facing * glm::conjugate(Owner().Rotation()) * (t.Position() - Owner().Position());
        OnFocusChild(&t);
    }

    Tween::Move(RestartTweenHolder(Owner().Position() - currentPushbackVector), goal, time)
        .Eased(Ease::InOutSine)
        .Then([self = engine::Ptr(this), isSelf, child = engine::Ptr(&t)] {
            if (self) self->OnHoldComplete();
            if (self && isSelf) self->OnFocusSelfComplete();
            if (self && !isSelf && child) self->OnFocusChildComplete(child);
        });
}

void FloatingHoldable::Focus(GameObject& t, float focusDistance, bool rotateControls) {
    Focus(t, focusDistance, /*rotateBaseObject=*/true, rotateControls, FocusTime);
}

void FloatingHoldable::Defocus(bool rotateBaseObject, bool rotateControls) {
    Focus(Owner(), FocusDistance, rotateBaseObject, rotateControls, FocusTime);
}

Quat FloatingHoldable::FacingRotation() const {
    const Quat flip = ActiveFace == FaceEnum::Rear ? AngleAxis(180, engine::FORWARD) : engine::NO_ROTATION;
    return HoldableTarget->Owner().Rotation() * AngleAxis(-90, engine::RIGHT) * flip * BaseRotation;
}

void FloatingHoldable::LetGo() {
    floatingHoldableLog.Debug("LetGo: {0}", Name());
    HoldState = HoldStateEnum::ReturningToPosition;
    const Vec3 position = OrigPosition;
    const Quat rotation = ActiveFace == FaceEnum::Rear ? AngleAxis(180, engine::FORWARD) * OrigRotation : OrigRotation;

    GameObject& holder = RestartTweenHolder(Owner().Position());
    Tween::Rotate(holder, rotation, ReturnToPositionTime).Eased(Ease::InOutSine);
    Tween::Move(holder, position, ReturnToPositionTime)
        .Eased(Ease::InOutSine)
        .Then([self = engine::Ptr(this), position, rotation] {
            if (self) self->FinishLetGo(position, rotation);
        });
    OnLetGo();
}

void FloatingHoldable::FinishLetGo(Vec3 position, Quat rotation) {
    Place(position, rotation);
    HoldState = HoldStateEnum::Idle;
    OnLetGoComplete();
    if (!LetGoSound.empty() && Owner().IsActiveInHierarchy()) engine::Audio::PlayAt(LetGoSound, position);
}

void FloatingHoldable::AddInteractionPunch(Vec3 pointOfContact, float punchAmplitude, float punchDuration, float) {
    punchAxis = glm::cross(engine::Normalized(pointOfContact - Owner().Position()), Owner().Up());
    if (ActiveFace == FaceEnum::Front) punchAxis = -punchAxis;
    punchTween.Cancel();
    punchAmount = 0;
    punchTween = Tween::Value(*this, 0, punchAmplitude, punchDuration, [this](float amount) { punchAmount = amount; })
                     .Eased(Ease::Punch)
                     .Then([this] { punchAmount = 0; });
}

Selectable* FloatingHoldable::GetFaceSelectable(FaceEnum face) const {
    const auto entry = std::ranges::find(Faces, face, &FaceSelectable::Face);
    return entry != Faces.end() ? entry->Selectable.Get() : nullptr;
}

float FloatingHoldable::GetDistanceFromCamera() const {
    if (!DistanceCollider || !HoldableTarget) return std::numeric_limits<float>::max();
    const GameObject& box = DistanceCollider->Owner();
    const GameObject& eye = (DefaultTarget() ? DefaultTarget() : HoldableTarget.Get())->Owner();
    const Vec3 forward = HoldableTarget->Owner().Forward();
    const Vec3 origin = (tweenHolder ? *tweenHolder : Owner()).Position();

    // In the box's own axes, the nearest corner is half the size back along each of them.
    const Vec3 along = glm::conjugate(box.Rotation()) * forward;
    const Vec3 center = DistanceCollider->Center + (&box == &Owner() ? Vec3(0) : box.LocalPosition());
    const Vec3 reach = glm::abs(DistanceCollider->Size * box.WorldScale()) * 0.5f;
    const float nearest =
        glm::dot(forward, origin - eye.Position()) + glm::dot(along, center) - glm::dot(glm::abs(along), reach);
    return std::trunc(nearest * 1000) / 1000;
}

void FloatingHoldable::Pause() {
    pausedState = std::exchange(HoldState, HoldStateEnum::Idle);
}

void FloatingHoldable::Resume() {
    HoldState = pausedState;
    if (PlayerController* player = PlayerController::Current()) player->MoveCameraToHoldableTarget(HoldableTarget);
}

void FloatingHoldable::Reset() {
    ReleaseObjectAndDestroyJoint(true);
    Place(OrigPosition, OrigRotation);
    StopBody();
    if (tweenHolder) Tween::CancelAll(*tweenHolder);
    punchTween.Cancel();
    punchAmount = 0;
    HoldState = HoldStateEnum::Idle;
    OnReset();
    OnLetGo();
    resetTask.Stop();
}

void FloatingHoldable::OnPhysicsStep() {
    if (HoldState == HoldStateEnum::Idle) CheckAutoReset();
    SettleJoint();
}

// The object follows in every frame, not in every physics step, so that it glides at any frame rate.
void FloatingHoldable::OnLateStep() {
    if (!tweenHolder || HoldState == HoldStateEnum::Idle) return;
    if (HoldState == HoldStateEnum::ReturningToPosition) return Place(tweenHolder->Position(), tweenHolder->Rotation());

    UpdatePushback();
    const QvInputManager* input = QvInputManager::Instance;
    Quat rotation = input ? input->GetControlRotation() : FacingRotation();
    const Vec3 axis = engine::Normalized(punchAxis);
    if (punchAmount != 0 && axis != Vec3(0)) rotation = AngleAxis(punchAmount, axis) * rotation;
    Place(tweenHolder->Position() + currentPushbackVector, rotation);
}

void FloatingHoldable::UpdatePushback() {
    if (!HoldableTarget) return;
    const QvInputManager* input = QvInputManager::Instance;
    const bool pushesBack = input && input->ShouldPushFloatingHoldablesBackFromCamera();
    const float wanted = pushesBack ? std::max(MinimumDistance - GetDistanceFromCamera(), 0.0f) : 0;
    currentPushbackAmount = Approach(currentPushbackAmount, wanted, PUSHBACK_RATE);
    currentPushbackVector = HoldableTarget->Owner().Forward() * currentPushbackAmount;
}

void FloatingHoldable::Place(Vec3 position, Quat rotation) {
    // Moving it makes everything on it work out its place anew.
    constexpr float UNNOTICED = 1e-6f;
    if (glm::distance(Owner().Position(), position) > UNNOTICED) Owner().SetPosition(position);
    if (glm::length(Owner().Rotation() - rotation) > UNNOTICED) Owner().SetRotation(rotation);
}

void FloatingHoldable::SetFree(bool free) {
    if (IgnoreMotionControls || !body) return;
    body->IsKinematic = !free;
    body->UseGravity = free;
    body->WakeUp();
}

void FloatingHoldable::StopBody() {
    if (!body) return;
    body->SetVelocity(Vec3(0));
    body->SetAngularVelocity(Vec3(0));
}

void FloatingHoldable::OnMotionHeld(engine::Rigidbody& handBody, float breakForce, float breakTorque) {
    const bool passesThroughAll = joint && joint->PassesThroughAll;  // also in the next hand
    ReleaseObjectAndDestroyJoint(false);
    if (!body) return;
    StopBody();
    body->IsKinematic = false;

    joint = &Owner().AddComponent<engine::FixedJoint>();
    joint->BreakForce = GRAB_BREAK_FORCE;
    joint->BreakTorque = GRAB_BREAK_TORQUE;
    joint->PassesThroughAll = passesThroughAll;
    joint->OnBreak.Add(this, [this] { ReleaseObjectAndDestroyJoint(true); });
    joint->Connect(handBody);
    settledBreakForce = breakForce;
    settledBreakTorque = breakTorque;
    grabTimeLeft = GRAB_SECONDS;
}

void FloatingHoldable::ReleaseObjectAndDestroyJoint(bool jointBroke) {
    const engine::Rigidbody* handBody = joint ? joint->ConnectedBody() : nullptr;
    if (IHand* hand = handBody ? handBody->GetComponent<IHand>() : nullptr) hand->ForceReleaseObject(jointBroke);
    engine::Destroy(joint);
}

void FloatingHoldable::SettleJoint() {
    if (grabTimeLeft > 0) {
        grabTimeLeft -= engine::Time::PhysicsStep;
    } else if (joint) {
        joint->BreakForce = settledBreakForce;
        joint->BreakTorque = settledBreakTorque;
    }
}

void FloatingHoldable::CheckAutoReset() {
    if (!AutoReset || !QvInputManager::IsMotionControlMode()) return;
    if (joint) return resetTask.Stop();
    if (body && body->IsKinematic) return;  // nobody has dropped it: it is on its way to its place
    const Vec3 drift = Owner().Position() - OrigPosition;
    const bool isLost = std::abs(drift.y) > RESET_VERTICAL_DRIFT || glm::length(drift) > RESET_DRIFT;
    if (isLost && !resetTask.IsRunning()) resetTask = StartTask(ResetAfterDelay());
}

engine::Task FloatingHoldable::ResetAfterDelay() {
    co_await engine::Seconds(autoResetDelay);
    Reset();
}

void FloatingHoldable::PlayImpact(const engine::Contact& contact) {
    if (!QvInputManager::IsMotionControlMode() || LetGoSound.empty()) return;
    const float speed = glm::length(contact.RelativeVelocity);
    if (contact.Other->Owner().Layer != layers::IMPACT_SURFACE || speed <= 1) return;
    const float volume = engine::Clamp01(std::log(speed) / std::log(LOUDEST_IMPACT_SPEED));
    engine::Audio::PlayAt(LetGoSound, Owner().Position(), volume);
}

}  // namespace game
