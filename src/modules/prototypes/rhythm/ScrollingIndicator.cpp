#include "modules/prototypes/rhythm/ScrollingIndicator.h"

#include "engine/Engine.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/assets/Mesh.h"
#include "engine/time/Tween.h"
#include "modules/prototypes/rhythm/RhythmMaker.h"

namespace game {

ENGINE_REGISTER(ScrollingIndicator);

void ScrollingIndicator::Freeze() {
    isCatchingUp = true;
    const float caughtUp = currentValue + static_cast<float>(rhythmMaker->TimeToValue(FreezeTime + CatchUpDuration));
    engine::Tween::Value(*this, currentValue, caughtUp, CatchUpDuration, [this](float value) { UpdateTexture(value); })
        .After(FreezeTime)
        .Eased(engine::Ease::InSine)
        .Then([this] { isCatchingUp = false; });
}

void ScrollingIndicator::UpdateScroll(float value) {
    if (isCatchingUp) return;
    currentValue = value;
    UpdateTexture(value);
}

void ScrollingIndicator::UpdateTexture(float value) {
    constexpr float CYCLES_IN_TEXTURE = 2;
    auto& strip = NeedComponent<engine::MeshRenderer>();
    if (!quad) quad = strip.Mesh;

    const float offset = engine::Repeat(value + 1 - CYCLES_SHOWN / 2, 1);
    const auto scrolled = [this, offset](std::size_t vertex) {
        return 1 - (offset + (1 - quad->Vertices()[vertex].Uv.y) * CYCLES_SHOWN) / CYCLES_IN_TEXTURE;
    };
    if (strip.Mesh->Vertices().front().Uv.y == scrolled(0)) return;
    std::vector<engine::Vertex>& vertices = strip.OwnMesh().EditVertices();
    for (std::size_t i = 0; i < vertices.size(); ++i) vertices[i].Uv.y = scrolled(i);
}

}  // namespace game
