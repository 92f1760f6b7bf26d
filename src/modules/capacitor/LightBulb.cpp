#include "modules/capacitor/LightBulb.h"

#include "engine/Engine.h"
#include "engine/render/Renderer.h"
#include "engine/render/assets/Material.h"
#include "engine/render/light/Light.h"
#include "flow/visuals/VertexColor.h"

namespace game {
namespace {

constexpr float LIGHT_STRENGTH = 2;

}  // namespace

ENGINE_REGISTER(LightBulb);

void LightBulb::SetBrightness(float value) {
    if (value == brightness) return;
    brightness = value;
    Glow->NeedComponent<engine::Renderer>().SetEnabled(value > 0);
    if (value > 0) Glow->Owner().SetLocalScale(engine::Vec3(value));
    NeedComponent<engine::Renderer>().OwnMaterial().BlendAmount = value;
    Light->SetEnabled(value > 0);
    Light->Strength = LIGHT_STRENGTH * value;
}

}  // namespace game
