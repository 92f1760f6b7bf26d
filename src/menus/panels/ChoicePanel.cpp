#include "menus/panels/ChoicePanel.h"

#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/input/Input.h"

namespace game {
namespace {

using engine::Button;
using engine::Input;
using engine::Key;
using engine::Time;

/// How far a stick is pushed before the mark moves.
constexpr float PUSH = 0.5f;

}  // namespace

ENGINE_REGISTER(ChoicePanel);

ChoicePanel::Actions::Actions() {
    ChangeSelectionLeft.AddBinding(Key::LeftArrow);
    ChangeSelectionRight.AddBinding(Key::RightArrow);
    ChangeSelectionUp.AddBinding(Key::UpArrow);
    for (const Key key : {Key::DownArrow, Key::Tab}) ChangeSelectionDown.AddBinding(key);
    for (const Key key : {Key::Return, Key::KeypadEnter, Key::Space}) Select.AddBinding(key);
    Deselect.AddBinding(Key::Escape);
}

void ChoicePanel::OnCreated() {
    group = GetComponent<engine::CanvasGroup>();
    group->Alpha = 0;
    for (const auto& button : Buttons) button->OnClick.Add(this, [this, button] { chosen = button; });
}

void ChoicePanel::Open(Button& first) {
    isOpen = true;
    openedAt = Time::RealNow();
    chosen = nullptr;
    lastPush = actions.ChangeSelection.Value();
    Owner().SetActive(true);
    group->BlocksPointer = true;
    group->Interactable = false;
    Mark(first);
}

void ChoicePanel::OnLateStep() {
    Fade();
    // Never in the frame of its opening, whose Escape would close it again.
    group->Interactable = isOpen && Time::RealNow() > openedAt + DeafSeconds;
    if (!group->Interactable) return;
    ReadDevices();
    if (!chosen) return;

    isOpen = group->Interactable = group->BlocksPointer = false;
    Mark(*chosen);
    OnChosen(*chosen);
    engine::Audio::Play("menubuttonpressed");
}

void ChoicePanel::Fade() {
    group->Alpha = engine::MoveTowards(group->Alpha, isOpen ? 1.0f : 0.0f, Time::RealDelta() / FadeSeconds);
    if (!isOpen && group->Alpha == 0) Owner().SetActive(false);
}

void ChoicePanel::ReadDevices() {
    if (Input::PointerDelta() != engine::Vec2(0) || Input::WentDown(engine::MouseButton::Left)) {
        const engine::GameObject* under = engine::Pointer::ObjectAt(Input::PointerPosition());
        for (const auto& button : Buttons)
            if (under && under->IsInside(button->Owner())) Mark(*button);
    }

    const engine::Vec2 push = actions.ChangeSelection.Value();
    if (glm::length(std::exchange(lastPush, push)) < PUSH && glm::length(push) >= PUSH)
        MoveMark(push.x - push.y > 0 ? 1 : -1);

    if (actions.Select.WasPressed()) chosen = marked;
    if (actions.Deselect.WasPressed() || actions.Menu.WasPressed()) Cancel();
}

void ChoicePanel::MoveMark(int step) {
    std::vector<Button*> shown;
    for (Button* button : Buttons)
        if (button->Owner().IsActiveSelf()) shown.push_back(button);
    const auto place = std::ranges::find(shown, marked.Get()) - shown.begin();
    Mark(*shown[(place + step + std::ssize(shown)) % std::ssize(shown)]);
    engine::Audio::Play("selectiontick");
}

void ChoicePanel::Mark(Button& button) {
    marked = &button;
    for (const Button* each : Buttons) {
        engine::Image& image = *engine::Ptr(each->GetComponent<engine::Image>());
        image.Colour = each == &button ? MarkedColour : Colour;
        image.BorderColour.A = each == &button ? 1 : 0;
    }
}

}  // namespace game
