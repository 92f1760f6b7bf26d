#include "modules/prototypes/TicTacToeComponent.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"

namespace game {

ENGINE_REGISTER(TicTacToeComponent);

void TicTacToeComponent::OnStarted() {
    BombComponent::OnStarted();
    Selectable& grid = NeedComponent<Selectable>();
    for (int number = 1; const engine::GameObject* anchor : ButtonAnchors) {
        engine::GameObject& button = engine::Instantiate(*ButtonTemplate, &Owner());
        button.Name = fmt::format("Button {}", number++);
        button.SetPosition(anchor->Position());
        Selectable& cell = button.NeedComponentInChildren<Selectable>();
        cell.Parent = &grid;
        grid.Children.push_back(&cell);
    }
}

}  // namespace game
