#include "flow/visuals/VertexColor.h"

#include "engine/render/Renderer.h"

namespace game {

ENGINE_REGISTER(VertexColor);

void VertexColor::OnLateStep() {
    if (VertColor != lastColor) ApplyColor();
}

void VertexColor::ApplyColor() {
    if (auto* renderer = GetComponent<engine::Renderer>()) renderer->Tint = VertColor;
    lastColor = VertColor;
}

}  // namespace game
