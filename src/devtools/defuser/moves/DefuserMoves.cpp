#include "devtools/defuser/moves/DefuserMoves.h"

#include "core/BombComponent.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "devtools/defuser/DefuseBot.h"
#include "input/QvInputManager.h"

namespace game {

Selectable* DefuserMoves::Selection() const {
    return QvInputManager::Instance->GetCurrentSelectable();
}

FloatingHoldable* DefuserMoves::Held() const {
    return Manager().GetCurrentFloatingHoldable();
}

bool DefuserMoves::IsWithinReach(const Selectable& target) const {
    const Selectable* selection = Selection();
    return selection && selection->Parent.Get() == target.Parent.Get();
}

engine::Task DefuserMoves::AimAt(const Selectable& target) {
    return ChangeSelectionTo(target.x, target.y);
}

SelectableManager& DefuserMoves::Manager() {
    return *QvInputManager::Instance->SelectableManager;
}

bool DefuserMoves::IsOnFace(const BombFace& face) const {
    const Selectable* selection = Selection();
    const auto* module = selection ? selection->GetComponentInParent<BombComponent>() : nullptr;
    return module && DefuseBot::GetBombFaceForBombComponent(*module) == &face;
}

}  // namespace game
