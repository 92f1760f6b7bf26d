#include "devtools/defuser/moves/DefuserMoves.h"

#include "core/BombComponent.h"
#include "core/interaction/Selectable.h"
#include "devtools/defuser/DefuseBot.h"
#include "input/QvInputManager.h"

namespace game {

Selectable* DefuserMoves::Selection() const {
    return QvInputManager::Instance->GetCurrentSelectable();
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
