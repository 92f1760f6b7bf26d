#include "modules/wires/TutorialWireSetComponent.h"

#include "engine/Engine.h"
#include "input/QvInputManager.h"
#include "rules/Lists.h"

namespace game {
namespace {

const engine::Logger tutorialWireSetLog("WireSetComponent");

WireColor ColorAt(int index) {
    constexpr std::array COLORS = {WireColor::red, WireColor::yellow, WireColor::blue, WireColor::white};
    return index < std::ssize(COLORS) ? COLORS[index] : WireColor::red;
}

}  // namespace

ENGINE_REGISTER(TutorialWireSetComponent);

void TutorialWireSetComponent::OnCreated() {
    touchUI = dynamic_cast<WireSetUI*>(ModuleTouchUI::CreateFor(Owner(), TouchUITemplate));
}

void TutorialWireSetComponent::OnStarted() {
    RemoveSpareWires();
    for (int i = 0; i < std::ssize(wires); ++i) {
        wires[i]->Join(*this, i);
        wires[i]->SetColor(ColorAt(i));
    }
    if (Bomb) FollowFocus();
    if (touchUI) touchUI->ConfigureForComponent(wires);
}

void TutorialWireSetComponent::RemoveSpareWires() {
    const bool isTouch = QvInputManager::CurrentControlType() == ControlType::Touch;
    for (const int index : isTouch ? std::vector{4, 2, 1} : std::vector{1})
        engine::Destroy(&TakeAt(wires, index)->Owner());
    tutorialWireSetLog.Debug("Wires.Count is now {0}", wires.size());
}

void TutorialWireSetComponent::FollowFocus() {
    Bomb->OnLetGo.Add(this, &TutorialWireSetComponent::HideTouchUI);
    Bomb->OnFocusChild.Add(this, [this](const engine::GameObject* focused) {
        if (focused != &Owner()) HideTouchUI();
    });
    Bomb->OnFocusChildComplete.Add(this, [this](const engine::GameObject* focused) {
        if (focused == &Owner()) ShowTouchUI();
    });
}

void TutorialWireSetComponent::ShowTouchUI() {
    if (!touchUI) return;
    CancelShowingTouchUI();
    touchUiTask = StartTask(touchUI->FadeInOnceCameraRests());
}

void TutorialWireSetComponent::HideTouchUI() {
    if (!touchUI) return;
    CancelShowingTouchUI();
    if (touchUI->IsActiveAndEnabled()) touchUI->FadeOut();
}

void TutorialWireSetComponent::CancelShowingTouchUI() {
    if (!touchUiTask.IsRunning()) return;
    touchUiTask.Stop();
    touchUI->CancelTweens();
}

}  // namespace game
