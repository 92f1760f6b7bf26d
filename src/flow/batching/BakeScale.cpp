#include "flow/batching/BakeScale.h"

#include "engine/Engine.h"
#include "engine/physics/MeshCollider.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/assets/Mesh.h"

namespace game {
namespace {

const engine::Logger bakeScaleLog("BakeScale");

template <class Kind>
void ReportUnscaled(const engine::GameObject& go, const char* kind) {
    if (go.GetComponent<Kind>()) bakeScaleLog.Error("{0} has a {1} collider, which will not be scaled.", go.Name, kind);
}

void ScaleColliders(const engine::GameObject& go, engine::Vec3 scale) {
    const bool isUniform = engine::Approximately(scale.x, scale.y) && engine::Approximately(scale.y, scale.z);
    for (engine::BoxCollider* box : go.GetComponents<engine::BoxCollider>()) {
        if (!isUniform)
            bakeScaleLog.Error("{0} has the scale ({1}, {2}, {3}): its box collider will not be scaled correctly.",
                               go.Name, scale.x, scale.y, scale.z);
        box->Size *= scale;
        box->Center *= scale;
    }
    ReportUnscaled<engine::MeshCollider>(go, "mesh");
    ReportUnscaled<engine::CapsuleCollider>(go, "capsule");
    ReportUnscaled<engine::SphereCollider>(go, "sphere");
}

}  // namespace

ENGINE_REGISTER(BakeScale);

void BakeScale::Bake(engine::GameObject& go, bool includeChildren) {
    const engine::Vec3 scale = go.LocalScale();
    if (auto* renderer = go.GetComponent<engine::MeshRenderer>(); renderer && renderer->Mesh)
        for (engine::Vertex& vertex : renderer->OwnMesh().EditVertices()) vertex.Position *= scale;
    ScaleColliders(go, scale);

    go.SetLocalScale(engine::Vec3(1));
    for (engine::GameObject* child : go.Children()) {
        // Each axis of the child takes over the stretch that it had from the parent.
        const glm::mat3 axes = glm::mat3_cast(child->LocalRotation());
        const engine::Vec3 stretch{length(axes[0] * scale), length(axes[1] * scale), length(axes[2] * scale)};
        child->SetLocalPosition(child->LocalPosition() * scale);
        child->SetLocalScale(child->LocalScale() * stretch);
        if (includeChildren) Bake(*child, true);
    }
}

}  // namespace game
