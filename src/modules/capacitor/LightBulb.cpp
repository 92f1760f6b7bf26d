#include "modules/capacitor/LightBulb.h"

#include "engine/Engine.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "flow/visuals/VertexColor.h"

namespace game {

ENGINE_REGISTER(LightBulb);

void LightBulb::SetBrightness(float value) {
    if (value == brightness) return;
    brightness = value;
    engine::Ptr(Glow->GetComponent<engine::Renderer>())->SetEnabled(value > 0);
    if (value > 0) Glow->Owner().SetLocalScale(engine::Vec3(value));
    engine::Ptr(GetComponent<engine::Renderer>())->OwnMaterial().BlendAmount = value;
}

}  // namespace game
