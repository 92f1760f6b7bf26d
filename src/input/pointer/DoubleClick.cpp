#include "input/pointer/DoubleClick.h"

#include "engine/input/Input.h"
#include "engine/time/Time.h"
#include "engine/ui/Pointer.h"

namespace game {
namespace {

struct Press {
    engine::Vec2 Pixel{0};
    double Until = 0;  ///< so long a second one belongs to it
};
Press lastPress, ignored;

}  // namespace

void DoubleClick::NotePress() {
    // A pointer that moves on slowly must not take its place of rest along from press to press.
    const engine::Vec2 pixel = IsAtLastPress() ? lastPress.Pixel : engine::Input::PointerPosition();
    lastPress = {pixel, engine::Time::RealNow() + LONGEST_SECONDS};
}

bool DoubleClick::IsAtLastPress() {
    constexpr float TREMOR = 6;  // pixels
    return engine::Time::RealNow() < lastPress.Until &&
           glm::distance(engine::Input::PointerPosition(), lastPress.Pixel) < TREMOR;
}

void DoubleClick::Ignore() {
    ignored = lastPress;
}

bool DoubleClick::IsIgnored() {
    return engine::Time::RealNow() < ignored.Until &&
           !engine::Pointer::IsDrag(engine::Input::PointerPosition() - ignored.Pixel);
}

}  // namespace game
