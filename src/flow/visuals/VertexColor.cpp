#include "flow/visuals/VertexColor.h"

#include <nlohmann/json.hpp>

#include "engine/render/MeshRenderer.h"
#include "engine/scene/Templates.h"

namespace game {
namespace {

/// The key "fades" of templates: the meshes that the object has by then fade with the menus.
void LetMeshesFade(engine::GameObject& object, const engine::Json& value) {
    if (value != true) return;
    for (const auto* mesh : object.GetComponentsInChildren<engine::MeshRenderer>(engine::Search::WithInactive))
        mesh->Owner().GetOrAddComponent<VertexColor>();
}

const bool FADES_IS_REGISTERED = engine::Templates::RegisterShorthand("fades", LetMeshesFade, /*isGamesOwn=*/true);

}  // namespace

ENGINE_REGISTER(VertexColor);

void VertexColor::OnLateStep() {
    if (VertColor != lastColor) ApplyColor();
}

void VertexColor::ApplyColor() {
    if (auto* renderer = GetComponent<engine::Renderer>()) renderer->Tint = VertColor;
    lastColor = VertColor;
}

}  // namespace game
