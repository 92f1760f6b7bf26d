#pragma once

#include "core/interaction/FaceEnum.h"
#include "engine/scene/Component.h"
#include "engine/time/Tween.h"

namespace engine {
class BoxCollider;
class FixedJoint;
class Rigidbody;
struct Contact;
}  // namespace engine

namespace game {

class HoldableTarget;
class Selectable;

struct FaceSelectable {
    FaceEnum Face = FaceEnum::Front;
    engine::Ptr<game::Selectable> Selectable;
};
BOOST_DESCRIBE_STRUCT(FaceSelectable, (), (Face, Selectable))

/// Something that the player picks up. It floats in front of the camera with its own +y to the player and +z up,
/// turns with the controls, brings a focused part to the front, and glides back when it is let go. In a tracked hand
/// it is a physical body on a joint instead, and returns by itself when it is dropped far from its place.
class FloatingHoldable : public engine::Component {
public:
    enum class HoldStateEnum { Held, ReturningToPosition, Idle };

    /// What it floats in front of; the player's default target when none is authored.
    engine::OptionalPtr<game::HoldableTarget> HoldableTarget;
    engine::Quat BaseRotation = engine::NO_ROTATION;
    float FocusDistance = 0.63f;   ///< metres in front of the target
    float MinimumDistance = 0.4f;  ///< a corner that comes nearer pushes it back
    float FocusTime = 0.2f;
    float PickupTime = 0.3f;
    float ReturnToPositionTime = 0.3f;
    bool CanBeRotated = false;
    FaceEnum ActiveFace = FaceEnum::Front;
    std::vector<FaceSelectable> Faces;
    engine::Vec3 OrigPosition{0};  ///< the resting pose
    engine::Quat OrigRotation = engine::NO_ROTATION;
    /// The box whose corners are kept away from the camera.
    engine::OptionalPtr<engine::BoxCollider> DistanceCollider;

    engine::Event<void()> OnHold;
    engine::Event<void()> OnHoldComplete;  ///< after every focus move, not only after a pick-up
    engine::Event<void()> OnLetGo;
    engine::Event<void()> OnLetGoComplete;
    engine::Event<void()> OnReset;
    engine::Event<void()> OnFocusSelf;
    engine::Event<void()> OnFocusSelfComplete;
    engine::Event<void(engine::GameObject*)> OnFocusChild;
    engine::Event<void(engine::GameObject*)> OnFocusChildComplete;

    HoldStateEnum HoldState = HoldStateEnum::Idle;
    bool RestrictRotation = true;
    std::string LetGoSound;
    bool IgnoreMotionControls = false;
    bool AutoReset = true;
    float autoResetDelay = 5;  ///< seconds

    /// Takes the present pose as the resting pose.
    void Initialize();
    void Hold();
    void LetGo();
    /// Brings the object itself, or a part of it, to that distance in front of the target.
    void Focus(engine::GameObject& t, float focusDistance, bool rotateBaseObject, bool rotateControls, float time);
    void Focus(engine::GameObject& t, float focusDistance, bool rotateControls);
    void Defocus(bool rotateBaseObject, bool rotateControls);
    /// Twitches by that many degrees, as if pressed at that point.
    void AddInteractionPunch(engine::Vec3 pointOfContact, float punchAmplitude, float punchDuration,
                             float punchOscillationPeriod = 0);
    Selectable* GetFaceSelectable(FaceEnum face) const;
    /// Of its nearest corner, in metres.
    float GetDistanceFromCamera() const;

    /// By the selection, or in a tracked hand.
    bool IsHeld() const { return joint || HoldState == HoldStateEnum::Held; }
    void Pause();
    void Resume();
    /// Back to the resting pose at once. The selection manager is not told.
    void Reset();

    void EnableMotionControls() { SetFree(true); }
    void DisableMotionControls() { SetFree(false); }
    /// Joins it to the body of a hand.
    void OnMotionHeld(engine::Rigidbody& handBody, float breakForce, float breakTorque);
    void ReleaseObjectAndDestroyJoint(bool jointBroke);

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    void OnPhysicsStep() override;
    void OnLateStep() override;

    /// Its orientation when the active face looks at the player.
    engine::Quat FacingRotation() const;
    /// Stops the node that the object follows, and puts it there.
    engine::GameObject& RestartTweenHolder(engine::Vec3 position);
    void FinishLetGo(engine::Vec3 position, engine::Quat rotation);
    void UpdatePushback();
    void Place(engine::Vec3 position, engine::Quat rotation);

    void SetFree(bool free);
    void StopBody();
    void SettleJoint();
    void CheckAutoReset();
    engine::Task ResetAfterDelay();
    void PlayImpact(const engine::Contact& contact);

    engine::Ptr<engine::GameObject> tweenHolder;  ///< the tweens move this, and the object follows
    float currentPushbackAmount = 0;
    engine::Vec3 currentPushbackVector{0};
    float punchAmount = 0;
    engine::Vec3 punchAxis{0};
    engine::Tween punchTween;
    HoldStateEnum pausedState = HoldStateEnum::Idle;

    engine::Ptr<engine::Rigidbody> body;
    engine::Ptr<engine::FixedJoint> joint;
    float settledBreakForce = 0;
    float settledBreakTorque = 0;
    float grabTimeLeft = 0;
    engine::TaskHandle resetTask;

    BOOST_DESCRIBE_CLASS(FloatingHoldable, (engine::Component),
                         (HoldableTarget, BaseRotation, FocusDistance, MinimumDistance, FocusTime, PickupTime,
                          ReturnToPositionTime, CanBeRotated, ActiveFace, Faces, DistanceCollider, RestrictRotation,
                          LetGoSound, IgnoreMotionControls, AutoReset, autoResetDelay),
                         (), ())
};

}  // namespace game
