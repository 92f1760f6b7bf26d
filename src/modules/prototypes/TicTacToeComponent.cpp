#include "modules/prototypes/TicTacToeComponent.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"

namespace game {

ENGINE_REGISTER(TicTacToeComponent);

void TicTacToeComponent::OnStarted() {
    BombComponent::OnStarted();
    const engine::Ptr grid = GetComponent<Selectable>();
    for (int number = 1; const engine::GameObject* anchor : ButtonAnchors) {
        engine::GameObject& button = engine::Instantiate(*ButtonTemplate, &Owner());
        button.Name = fmt::format("Button {}", number++);
        button.SetPosition(anchor->Position());
        const engine::Ptr cell = button.GetComponentInChildren<Selectable>();
        cell->Parent = grid;
        grid->Children.push_back(cell);
    }
}

}  // namespace game
