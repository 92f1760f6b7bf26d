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
    if (Bomb) ModuleTouchUI::FollowFocus(*Bomb, *this, [this] { ShowTouchUI(); }, [this] { HideTouchUI(); });
    if (touchUI) touchUI->ConfigureForComponent(wires);
}

void TutorialWireSetComponent::RemoveSpareWires() {
    const bool isTouch = QvInputManager::CurrentControlType() == ControlType::Touch;
    for (const int index : isTouch ? std::vector{4, 2, 1} : std::vector{1})
        engine::Destroy(&TakeAt(wires, index)->Owner());
    tutorialWireSetLog.Debug("Wires.Count is now {0}", wires.size());
}

void TutorialWireSetComponent::ShowTouchUI() {
    if (touchUI) touchUI->ShowFor(*this);
}

void TutorialWireSetComponent::HideTouchUI() {
    if (touchUI) touchUI->Hide();
}

}  // namespace game
