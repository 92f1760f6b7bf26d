#include "modules/password/CharSpinner.h"

#include "engine/Engine.h"
#include "engine/text/Text.h"
#include "engine/text/Unicode.h"
#include "engine/time/Tween.h"
#include "modules/parts/KeypadButton.h"

namespace game {
namespace {

constexpr int UP_INDEX = 0;
constexpr float PUNCH_AMPLITUDE = 0.25f;

// A new letter rolls the last bit of its way into the window.
constexpr float ROLL_METRES = 0.004f;
constexpr float ROLL_SECONDS = 0.14f;

}  // namespace

ENGINE_REGISTER(CharSpinner);

void CharSpinner::OnStarted() {
    displayRest = Display->Owner().LocalPosition();
    KeypadButton::JoinAll({UpButton, DownButton}, *this);
    UpButton->PunchAmplitudeModifier = DownButton->PunchAmplitudeModifier = PUNCH_AMPLITUDE;
}

void CharSpinner::SetOptions(std::u32string letters) {
    options = std::move(letters);
    ShowLetter();
}

bool CharSpinner::ButtonDown(int index) {
    if (!options.empty()) Turn(index == UP_INDEX ? -1 : +1);
    return false;
}

void CharSpinner::Turn(int steps) {
    const int count = std::ssize(options);
    currentIndex = (currentIndex + steps + count) % count;
    ShowLetter();

    engine::GameObject& letter = Display->Owner();
    engine::Tween::CancelAll(letter);
    letter.SetLocalPosition(displayRest + engine::FORWARD * (steps * ROLL_METRES));
    engine::Tween::MoveLocal(letter, displayRest, ROLL_SECONDS).Eased(engine::Ease::OutBack);
}

void CharSpinner::ShowLetter() {
    if (currentIndex < std::ssize(options)) Display->Content = engine::EncodeUtf8(options.substr(currentIndex, 1));
}

}  // namespace game
