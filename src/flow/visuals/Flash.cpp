#include "flow/visuals/Flash.h"

#include "engine/Engine.h"
#include "engine/render/Renderer.h"
#include "flow/visuals/VertexColor.h"

namespace game {

ENGINE_REGISTER(Flash);

void Flash::OnEnabled() {
    const engine::Ptr renderer = &NeedComponent<engine::Renderer>();
    const engine::Ptr colour = &NeedComponent<VertexColor>();
    renderer->SetEnabled(true);
    colour->VertColor.A = 1;
    dimming.Cancel();
    dimming = engine::Tween::Value(*this, 1, 0, DimTime, [colour](float alpha) { colour->VertColor.A = alpha; });
    dimming.Then([renderer] { renderer->SetEnabled(false); });
}

}  // namespace game
