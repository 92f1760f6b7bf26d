#include "modules/prototypes/rhythm/SubComponentMachine.h"

#include "core/interaction/InteractiveObject.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/physics/Rigidbody.h"
#include "engine/time/Tween.h"
#include "input/QvInputManager.h"

namespace game {
namespace {

const engine::Logger subComponentMachineLog("SubComponentMachine");

engine::Vec3 DrawWithin(engine::Vec3 variance) {
    engine::Vec3 drawn;
    for (int axis = 0; axis < 3; ++axis) drawn[axis] = engine::Random::Logic().Range(-variance[axis], variance[axis]);
    return drawn;
}

}  // namespace

ENGINE_REGISTER(SubComponentMachine);

std::array<RhythmSubComponent*, 8> SubComponentMachine::SubComponents() const {
    return {NoSubComponent, StartButton, WarmUpButton1, WarmUpButton2, Wire, Fuse, Switch, Knob};
}

void SubComponentMachine::OnCreated() {
    removableRigidbody = &engine::Instantiate(*RemovableRigidbodyTemplate);
    removableRigidbody->Owner().Name = "RhythmHeavenRemovableRigidbody";
    for (const RhythmSubComponent* subComponent : SubComponents()) subComponent->Owner().SetActive(false);
    SwitchToComponent(SubComponentType::None, /*animated=*/false);
}

void SubComponentMachine::OnEnabled() {
    for (const RhythmSubComponent* subComponent : SubComponents())
        if (auto* part = subComponent->GetComponent<InteractiveObject>())
            part->OnInteract.Add(this, &SubComponentMachine::Interact);
}

void SubComponentMachine::OnDisabled() {
    for (const RhythmSubComponent* subComponent : SubComponents())
        if (auto* part = subComponent ? subComponent->GetComponent<InteractiveObject>() : nullptr)
            part->OnInteract.Remove(this);
    if (removableRigidbody) removableRigidbody->Owner().SetActive(false);
}

void SubComponentMachine::OnDestroyed() {
    if (removableRigidbody) engine::Destroy(&removableRigidbody->Owner());
}

void SubComponentMachine::SwitchToComponent(SubComponentType subComp, bool animated, float duration, float delay) {
    Withdraw();
    if (!animated) {
        Exchange(subComp);
        Offer();
        MovementParent->SetLocalPosition(RestPosition->LocalPosition());
        return;
    }

    const auto slideTo = [this, duration](const engine::GameObject& place) {
        return engine::Tween::MoveLocal(*MovementParent, place.LocalPosition(), duration / 2);
    };
    ++animatingCount;
    slideTo(*OutPosition).After(delay).Then([this, subComp, slideTo] {
        Exchange(subComp);
        MovementParent->SetLocalPosition(StartPosition->LocalPosition());
        slideTo(*RestPosition).Then([this] {
            if (--animatingCount == 0) Offer();
        });
    });
}

bool SubComponentMachine::HasSelection() const {
    const QvInputManager* input = QvInputManager::Instance;
    if (!input || !input->SelectableManager) return false;
    const SelectableManager& selection = *input->SelectableManager;
    return selection.GetCurrentParent() == SelectableParent || selection.GetCurrentSelectable() == SelectableParent;
}

void SubComponentMachine::Withdraw() const {
    if (Selectable* last = SelectableParent->GetCurrentChild()) last->HandleDeselect(nullptr);
    SelectableParent->DeactivateImmediateChildSelectableAreas();
    SelectableParent->Children.clear();
    SelectableParent->Init();
}

void SubComponentMachine::Exchange(SubComponentType subComp) {
    engine::GameObject& last = CurrentSubComponent().Owner();
    last.SetActive(false);
    last.SetParent(MovementParent);
    // An inactive body costs the physics nothing.
    removableRigidbody->Owner().SetActive(false);

    currentComp = subComp;
    CurrentSubComponent().SetInteracted(false);
    engine::GameObject& next = CurrentSubComponent().Owner();
    next.SetParent(MovementParent);
    next.SetLocalPosition(engine::Vec3(0));
    next.SetLocalRotation(engine::NO_ROTATION);
    next.SetLocalScale(engine::Vec3(1));
    next.SetActive(true);
}

void SubComponentMachine::Offer() const {
    const bool hasSelection = HasSelection();
    if (currentComp == SubComponentType::None) {
        if (hasSelection) QvInputManager::Instance->Select(SelectableParent);
        return;
    }

    Selectable& shown = CurrentSubComponent().NeedComponent<Selectable>();
    shown.Parent = SelectableParent;
    // Before it is a child: an only child counts as selected already, and would get no highlight.
    if (hasSelection) QvInputManager::Instance->Select(&shown);
    SelectableParent->Children = {&shown};
    SelectableParent->Init();
    if (QvInputManager::IsMotionControlMode())
        shown.ActivateMotionControls();
    else if (hasSelection)
        SelectableParent->ActivateChildSelectableAreas();
}

void SubComponentMachine::Interact(InteractiveObject& part) {
    if (animatingCount > 0) return;
    RhythmSubComponent& shown = CurrentSubComponent();
    if (part.GetComponent<RhythmSubComponent>() != &shown)
        subComponentMachineLog.Error("Received interaction from {0} when the current component is {1} (type {2})",
                                     part.Name(), shown.Name(), engine::NameOf(currentComp));
    if (shown.Interacted()) return;
    shown.SetInteracted(true);
    if (shown.Removable) Throw(shown);
    OnInteract(currentComp);
}

void SubComponentMachine::Throw(const RhythmSubComponent& subComponent) const {
    // The body comes to the part, which would otherwise spin round a far-off point.
    engine::GameObject& body = removableRigidbody->Owner();
    body.SetPosition(subComponent.Owner().Position());
    body.SetRotation(engine::NO_ROTATION);
    body.SetActive(true);
    subComponent.Owner().SetParent(&body);

    removableRigidbody->SetVelocity(engine::Euler(DrawWithin(RemoveVariance)) * RemoveDirection->Forward() *
                                    RemoveForce);
    removableRigidbody->SetAngularVelocity(DrawWithin(RemoveTorqueVariance));
    subComponent.NeedComponent<Selectable>().HandleDeselect(nullptr);
}

}  // namespace game
