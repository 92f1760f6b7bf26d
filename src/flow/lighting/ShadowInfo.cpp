#include "flow/lighting/ShadowInfo.h"

#include "engine/data/TypeOf.h"
#include "engine/render/light/Light.h"
#include "flow/SceneManager.h"

namespace game {

ENGINE_REGISTER(ShadowInfo);

const ShadowInfo* ShadowInfo::Current() {
    return SceneManager::Instance ? SceneManager::Instance->ShadowInfo() : nullptr;
}

std::optional<engine::Vec3> ShadowInfo::Project(engine::Vec3 point) const {
    if (!ShadowLight || !ShadowLight->IsActiveAndEnabled()) return std::nullopt;
    const engine::Vec3 light = ShadowLight->Owner().Position();
    const engine::Vec3 way = point - light;
    const float drop = Height() - light.y;
    if (drop * way.y <= 0) return std::nullopt;
    return light + way * (drop / way.y);
}

}  // namespace game
