#include "modules/button/TutorialButtonComponent.h"

#include "engine/Engine.h"
#include "modules/button/ButtonComponent.h"

namespace game {

ENGINE_REGISTER(TutorialButtonComponent);

void TutorialButtonComponent::OnStarted() {
    button->parentComponent = this;
    button->SetTerm(ButtonComponent::TermOf(ButtonInstruction::Press));
    button->SetColor(ButtonColor::red);
}

void TutorialButtonComponent::OnRelease() {
    hold.Release(Owner());
    hold.Clear();
    OnReleaseAction();
}

}  // namespace game
