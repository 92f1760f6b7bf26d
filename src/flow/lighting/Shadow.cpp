#include "flow/lighting/Shadow.h"

#include "engine/Engine.h"
#include "engine/render/Renderer.h"
#include "flow/lighting/ShadowInfo.h"

namespace game {

ENGINE_REGISTER(Shadow);
ENGINE_REGISTER(ShadowSource);

void Shadow::OnLateStep() {
    const ShadowInfo* info = ShadowInfo::Current();
    const bool isCast = info && ShadowSource && ShadowSource->IsActiveInHierarchy();
    const auto place = isCast ? info->Project(ShadowSource->Position()) : std::nullopt;
    if (place) Owner().SetPosition(*place);
    NeedComponent<engine::Renderer>().SetEnabled(place.has_value());
}

void ShadowSource::OnStarted() {
    Shadow& made = engine::Instantiate(*ShadowTemplate);
    made.ShadowSource = &Owner();
    shadow = &made.Owner();
}

void ShadowSource::OnDestroyed() {
    engine::Destroy(shadow);
}

}  // namespace game
