#include "mods/adapters/ModHoldable.h"

#include "core/interaction/HoldableTarget.h"
#include "core/interaction/IHoldingHand.h"
#include "core/interaction/SelectableArea.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "engine/physics/FixedJoint.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/Renderer.h"
#include "input/QvInputManager.h"
#include "mods/adapters/ModSelectable.h"
#include "mods/adapters/Proxy.h"

namespace game {
namespace {

/// From this many times its size away, a thing fills about half the view.
constexpr float DISTANCE_PER_SIZE = 2;
constexpr float NEAREST_FOCUS = 0.25f;

}  // namespace

ENGINE_REGISTER(ModHoldable);

void ModHoldable::OnCreated() {
    ModSelectable::CopyAllSettingsBelow(Owner());
    FloatingHoldable::OnCreated();
    auto& proxy = ProxyOf<JxHoldable>(*this);
    proxy.OnGetAxisValue.Add(this, &ModHoldable::GetAxisValue);
    proxy.OnGetButton.Add(this, &ModHoldable::GetButton);
    proxy.OnGetAnchorTransform.Add(this, &ModHoldable::GetAnchorTransform);
}

void ModHoldable::OnStarted() {
    FitFocusToSize();
    if (!NeedComponent<Selectable>().Parent) ActivateSelectableAreas();
}

/// Whoever holds it sees the table again. One that is only hidden comes back into the hand.
void ModHoldable::OnDestroyed() {
    QvInputManager* input = QvInputManager::Instance;
    if (input && input->SelectableManager->GetCurrentFloatingHoldable() == this) input->LetGo();
    FloatingHoldable::OnDestroyed();
}

void ModHoldable::FitFocusToSize() {
    const std::optional<engine::Bounds> bounds = engine::VisibleBoundsOf(Owner());
    if (!bounds) return;
    const float size = std::max({bounds->Size.x, bounds->Size.y, bounds->Size.z});
    FocusDistance = std::clamp(size * DISTANCE_PER_SIZE, NEAREST_FOCUS, FocusDistance);
    MinimumDistance = 0;
}

void ModHoldable::ActivateSelectableAreas() const {
    for (const ModSelectable* node : GetComponentsInChildren<ModSelectable>())
        if (node->SelectableArea) node->SelectableArea->ActivateSelectableArea();
}

HoldableTarget& ModHoldable::CreateHoldableTargetWithParent(engine::GameObject& parent) const {
    const JxHoldable untouched;
    const auto& proxy = ProxyOf<JxHoldable>(*this);
    const engine::GameObject& present = HoldableTarget->Owner();
    engine::GameObject& object = engine::GameObject::Create("HoldableTarget", &parent);
    object.SetPosition(proxy.targetPosition != untouched.targetPosition ? proxy.targetPosition : present.Position());
    object.SetRotation(proxy.targetRotation != untouched.targetRotation ? engine::Euler(proxy.targetRotation)
                                                                        : present.Rotation());
    auto& target = object.AddComponent<game::HoldableTarget>();
    target.AnimationIndex = HoldableTarget->AnimationIndex;
    return target;
}

const IHoldingHand* ModHoldable::GetController() const {
    const auto* grip = GetComponent<engine::FixedJoint>();
    return grip && grip->ConnectedBody() ? grip->ConnectedBody()->GetComponent<IHoldingHand>() : nullptr;
}

float ModHoldable::GetAxisValue(JxHoldable::AxisEnum axis) const {
    return GetController() ? GetController()->GetAxis(axis) : 0;
}

bool ModHoldable::GetButton(JxHoldable::ButtonEnum button) const {
    return GetController() && GetController()->GetButtonState(button);
}

engine::GameObject* ModHoldable::GetAnchorTransform() const {
    return GetController() ? GetController()->GrabAnchor() : nullptr;
}

}  // namespace game
