#include "menus/screens/ButtonScreen.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/physics/Collider.h"
#include "input/QvInputManager.h"

namespace game {

ENGINE_REGISTER(ButtonScreen);

Selectable& ButtonScreen::Buttons() const {
    return NeedComponent<Selectable>();
}

void ButtonScreen::SetupSelection() {
    MenuScreen::SetupSelection();
    QvInputManager::Instance->SetRootSelectable(&Buttons());
    QvInputManager::Instance->SelectRootDefault();
}

void ButtonScreen::ReleaseSelection() {
    MenuScreen::ReleaseSelection();
    QvInputManager::Instance->SetRootSelectable(nullptr);
}

void ButtonScreen::OnPress(Selectable& button, Action action) {
    button.OnInteract.Add(this, [this, &button, action = std::move(action)] {
        if (!selectionActive) return false;
        PlayPress(button);
        action();
        return false;
    });
}

void ButtonScreen::OnBack(const Action& action) {
    for (Selectable* button : GetComponentsInChildren<Selectable>(engine::Search::WithInactive)) {
        button->OnCancel.Add(this, [this, action] {
            if (selectionActive) action();
            return false;
        });
    }
}

void ButtonScreen::PlayPress(const engine::Component& button) {
    engine::Audio::PlayAt("titlemenupressed", button.Owner().Position());
}

}  // namespace game
