#include "flow/lighting/AmbientOcclusion.h"

#include "core/interaction/FloatingHoldable.h"
#include "engine/Engine.h"
#include "engine/render/Renderer.h"
#include "flow/lighting/ShadowInfo.h"
#include "flow/visuals/VertexColor.h"
#include "input/QvInputManager.h"

namespace game {
namespace {

constexpr float FAINTEST = 1.0f / 255;

}  // namespace

ENGINE_REGISTER(AmbientOcclusion);
ENGINE_REGISTER(AmbientOcclusionSource);

void AmbientOcclusion::OnCreated() {
    vertexColour = &NeedComponent<VertexColor>();
    renderer = &NeedComponent<engine::Renderer>();
    startingRotation = Owner().Rotation();
}

void AmbientOcclusion::SetAmbientOcclusionSource(engine::GameObject& source) {
    ambientOcclusionSource = &source;
    floatingHoldable = source.GetComponentInParent<FloatingHoldable>();
}

void AmbientOcclusion::OnLateStep() {
    renderer->SetEnabled(FollowSource());
}

bool AmbientOcclusion::FollowSource() {
    const engine::GameObject* source = ambientOcclusionSource;
    const ShadowInfo* plane = ShadowInfo::Current();
    if (!source || !source->IsActiveInHierarchy() || !plane || QvInputManager::IsMotionControlMode()) return false;

    const engine::Vec3 underside = Underside();
    const float height = std::max(underside.y - plane->Height(), 0.0f);
    const float intensity = std::exp(-height * plane->AOFalloff) * MaxIntensity;
    if (intensity <= FAINTEST) return false;

    Owner().SetRotation(engine::LookRotation(-engine::UP, source->Rotation() * startingRotation * engine::UP));
    Owner().SetLocalScale(source->WorldScale());
    Owner().SetPosition({underside.x, plane->Height(), underside.z});
    vertexColour->VertColor = engine::WHITE.WithAlpha(engine::Clamp01(intensity));
    vertexColour->ApplyColor();  // its own late step may have been before this one
    return true;
}

engine::Vec3 AmbientOcclusion::Underside() const {
    const engine::GameObject& source = *ambientOcclusionSource;
    if (!floatingHoldable || floatingHoldable->ActiveFace != FaceEnum::Rear) return source.Position();
    return source.Position() - source.Up() * (2 * source.LocalPosition().y * source.WorldScale().y);
}

void AmbientOcclusionSource::OnStarted() {
    occlusionParent = &engine::Instantiate(*AmbientOcclusionTemplate, engine::Vec3(0), engine::NO_ROTATION);
    occlusionParent->NeedComponentInChildren<AmbientOcclusion>().SetAmbientOcclusionSource(Owner());
}

void AmbientOcclusionSource::OnDestroyed() {
    engine::Destroy(occlusionParent);
}

}  // namespace game
