#include "devtools/defuser/moves/AimingMoves.h"

#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableArea.h"
#include "core/interaction/SelectableManager.h"
#include "devtools/defuser/Attempts.h"
#include "engine/physics/Collider.h"
#include "modules/parts/AbstractWire.h"

namespace game {

using engine::Task;
using engine::Vec3;

Selectable* AimingMoves::Grid() const {
    return Manager().GetCurrentParent();
}

Selectable* AimingMoves::Selection() const {
    const bool isAimValid = aimedAt && aimedAt->Parent == Grid();
    return isAimValid ? aimedAt.Get() : DefuserMoves::Selection();
}

bool AimingMoves::IsAskew() const {
    constexpr float MOST_DEGREES = 5;
    if (!Manager().GetCurrentFloatingHoldable() || Manager().IsRotatingToFocus()) return false;
    const Vec3 tilt = Manager().GetHeldObjectTiltEulerAngles();
    return std::abs(tilt.x) > MOST_DEGREES || std::abs(std::remainder(Manager().GetZSpin(), 180)) > MOST_DEGREES;
}

Task AimingMoves::ChangeSelection(Direction direction) {
    const Selectable* current = Selection();
    if (Selectable* neighbour = current ? current->GetSelectable(direction) : nullptr) aimedAt = neighbour;
    co_return;
}

Task AimingMoves::ChangeSelectionTo(int desiredX, int desiredY) {
    Attempts attempts("find anything in the cell that it wants");
    while (attempts.Next()) {
        const Selectable* parent = Grid();
        aimedAt = parent ? parent->GetChild(desiredX, desiredY) : nullptr;
        if (aimedAt) co_return;
        co_await engine::EndOfFrame();
    }
}

Task AimingMoves::ChangeToFace(const BombFace& targetFace) {
    Attempts attempts("turn the bomb over");
    while (!IsOnFace(targetFace) && attempts.Next()) co_await Rotate(Direction::Left);
}

std::vector<Vec3> AimingMoves::PointsToAimAt(const Selectable& target) {
    std::vector<Vec3> points;
    for (const engine::Collider* collider : target.SelectableArea->Colliders)
        points.push_back(collider->WorldBounds().Center);
    const auto* wire = target.GetComponent<AbstractWire>();
    if (wire && wire->TouchUIAnchor) points.push_back(wire->TouchUIAnchor->Position());
    return points;
}

}  // namespace game
