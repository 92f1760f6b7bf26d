#include "flow/visuals/RotateSlowly.h"

#include "engine/Engine.h"

namespace game {

ENGINE_REGISTER(RotateSlowly);

void RotateSlowly::OnStep() {
    yRotation = engine::Repeat(yRotation + Speed * engine::Time::Delta(), 360);
    Owner().SetLocalEulerAngles({0, yRotation, 0});
}

}  // namespace game
