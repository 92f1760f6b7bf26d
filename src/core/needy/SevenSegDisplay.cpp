#include "core/needy/SevenSegDisplay.h"

#include <fmt/format.h>

#include "engine/data/TypeOf.h"
#include "engine/text/Text.h"

namespace game {

ENGINE_REGISTER(SevenSegDisplay);

void SevenSegDisplay::SetDisplayValue(int value) {
    if (std::exchange(displayValue, value) != value) Redraw();
}

void SevenSegDisplay::SetOn(bool value) {
    if (std::exchange(on, value) != value) Redraw();
}

void SevenSegDisplay::Redraw() {
    const int width = NumDigits + (displayValue < 0 ? 1 : 0);  // the sign is no digit
    DisplayText->Content = on ? fmt::format("{:0{}}", displayValue, width) : "";
    DisplayActiveBacking->SetActive(on);
    DisplayInactiveBacking->SetActive(!on);
}

}  // namespace game
