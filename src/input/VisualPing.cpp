#include "input/VisualPing.h"

#include "engine/Engine.h"
#include "engine/render/Renderer.h"
#include "engine/time/Tween.h"
#include "flow/visuals/VertexColor.h"

namespace game {

using engine::Tween;

ENGINE_REGISTER(VisualPing);

void VisualPing::Ping(float baseDelay) {
    if (runningTweens > 0) return;
    runningTweens = 2;
    const auto onComplete = [self = engine::Ptr(this)] {
        if (self && --self->runningTweens == 0) self->Show(false);
    };
    const engine::Ptr paint = &NeedComponent<VertexColor>();
    paint->VertColor = engine::WHITE;
    Owner().SetLocalScale(engine::Vec3(0));
    Show(true);

    Tween::Scale(Owner(), MaxScale, ScaleDuration).After(ScaleDelay + baseDelay).Eased(ScaleTweenType).Then(onComplete);
    Tween::Value(*paint, 1, 0, FadeDuration, [paint](float alpha) { paint->VertColor.A = alpha; })
        .After(FadeDelay + baseDelay)
        .Eased(FadeTweenType)
        .Then(onComplete);
}

void VisualPing::Show(bool shown) const {
    NeedComponent<engine::Renderer>().SetEnabled(shown);
}

}  // namespace game
