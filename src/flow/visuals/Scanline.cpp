#include "flow/visuals/Scanline.h"

#include "core/interaction/InteractionHint.h"
#include "engine/Engine.h"
#include "engine/ui/RectTransform.h"

namespace game {

ENGINE_REGISTER(Scanline);

void Scanline::SetOffset(float newOffset) {
    offset = newOffset;
    if (instance) instance->Place();
}

void Scanline::OnCreated() {
    instance = this;
    Place();
}

void Scanline::Place() {
    const float y = 1 - (1 + InteractionHint::SCANLINE_HEIGHT) * offset;
    auto& rect = Owner().GetOrAddComponent<engine::RectTransform>();
    rect.AnchorMin = {0, y};
    rect.AnchorMax = {1, y};
}

}  // namespace game
