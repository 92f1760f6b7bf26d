#pragma once

#include <array>

#include "modules/prototypes/rhythm/RhythmSubComponent.h"

namespace engine {
class Rigidbody;
}

namespace game {

class InteractiveObject;
class Selectable;

/// Shows one sub-component at a time on a sliding carriage, keeps the selection on it, and reports when it is acted on.
class SubComponentMachine : public engine::Component {
public:
    using SubComponentType = RhythmSubComponent::SubComponentType;

    engine::Ptr<engine::Rigidbody> RemovableRigidbodyTemplate;
    /// Siblings of the carriage: where it comes in, rests and leaves.
    engine::Ptr<engine::GameObject> StartPosition, RestPosition, OutPosition;
    engine::Ptr<engine::GameObject> MovementParent;  ///< the carriage
    /// A node of its own, between the module's and the one of what is shown, so that an empty carriage can be left.
    engine::Ptr<Selectable> SelectableParent;
    engine::Ptr<RhythmSubComponent> NoSubComponent, StartButton, WarmUpButton1, WarmUpButton2, Wire, Fuse, Switch, Knob;
    engine::Ptr<engine::GameObject> RemoveDirection;  ///< throws along its forward axis
    engine::Vec3 RemoveVariance{0};                   ///< degrees to either side
    float RemoveForce = 0;                            ///< metres a second
    engine::Vec3 RemoveTorqueVariance{0};             ///< radians a second, either way

    engine::Event<void(SubComponentType)> OnInteract;

    SubComponentType CurrentType() const { return currentComp; }
    RhythmSubComponent& CurrentSubComponent() const { return *SubComponents()[static_cast<int>(currentComp)]; }
    /// Animated, the carriage leaves after the delay, and is back at rest when the duration has passed too.
    void SwitchToComponent(SubComponentType subComp, bool animated, float duration = 0, float delay = 0);

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    /// In the order of their types.
    std::array<RhythmSubComponent*, 8> SubComponents() const;
    void Interact(InteractiveObject& part);
    void Throw(const RhythmSubComponent& subComponent) const;
    void Withdraw() const;
    void Exchange(SubComponentType subComp);
    void Offer() const;
    bool HasSelection() const;

    SubComponentType currentComp = SubComponentType::None;
    int animatingCount = 0;
    engine::Ptr<engine::Rigidbody> removableRigidbody;

    BOOST_DESCRIBE_CLASS(SubComponentMachine, (engine::Component),
                         (RemovableRigidbodyTemplate, StartPosition, RestPosition, OutPosition, MovementParent,
                          SelectableParent, NoSubComponent, StartButton, WarmUpButton1, WarmUpButton2, Wire, Fuse,
                          Switch, Knob, RemoveDirection, RemoveVariance, RemoveForce, RemoveTorqueVariance),
                         (), ())
};

}  // namespace game
