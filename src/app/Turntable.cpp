#include "app/Turntable.h"

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"

namespace game {
namespace {

using engine::Input;
using engine::Time;

constexpr float DEGREES_ACROSS_SCREEN = -360;
constexpr float FRICTION = 5;

}  // namespace

ENGINE_REGISTER(Turntable);

void Turntable::OnStep() {
    const float x = Input::PointerPosition().x / engine::Screen::Width();
    const float moved = x - std::exchange(lastPointerX, x);
    if (Time::Delta() <= 0 || Input::WentDown(engine::MouseButton::Left)) return;
    speed = Input::IsHeld(engine::MouseButton::Left) ? moved * DEGREES_ACROSS_SCREEN / Time::Delta()
                                                     : speed * std::exp(-FRICTION * Time::Delta());
    if (std::abs(speed) > 0.1f)
        Owner().SetRotation(engine::AngleAxis(speed * Time::Delta(), engine::UP) * Owner().Rotation());
}

}  // namespace game
