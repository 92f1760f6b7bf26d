#include "engine/render/Renderer.h"

#include "engine/render/DrawList.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/Mesh.h"

namespace engine {
namespace {

const Material PLAIN_WHITE;

}  // namespace

MaterialPtr Renderer::SharedMaterial(std::size_t index) const {
    return index < Materials.size() ? Materials[index] : nullptr;
}

void Renderer::SetMaterial(MaterialPtr material, std::size_t index) {
    if (index >= Materials.size()) Materials.resize(index + 1, Materials.empty() ? nullptr : Materials.back());
    Materials[index] = std::move(material);
}

void Renderer::SetMaterial(const std::string& name, std::size_t index) {
    SetMaterial(Material::Get(name), index);
}

Material& Renderer::OwnMaterial(std::size_t index) {
    if (index >= ownMaterials.size()) ownMaterials.resize(index + 1);
    const MaterialPtr present = SharedMaterial(index);
    if (!present || present != ownMaterials[index]) {
        ownMaterials[index] = present ? present->Copy() : PLAIN_WHITE.Copy();
        SetMaterial(ownMaterials[index], index);
    }
    return *ownMaterials[index];
}

const Renderer* Renderer::FirstAlong(const Ray& ray) {
    const Renderer* first = nullptr;
    float nearest = std::numeric_limits<float>::infinity();
    for (const Renderer* renderer : All()) {
        const std::optional<float> distance = renderer->DistanceAlong(ray);
        if (!distance || *distance >= nearest) continue;
        first = renderer;
        nearest = *distance;
    }
    return first;
}

void Renderer::SubmitMesh(DrawList& list, const Mesh& mesh, const Texture* texture) const {
    for (std::size_t i = 0; i < mesh.Submeshes().size(); ++i) {
        if (mesh.Submeshes()[i].empty()) continue;
        const Material* material = Materials.empty() ? nullptr : Materials[std::min(i, Materials.size() - 1)].get();
        list.Items.push_back({&mesh, static_cast<int>(i), material ? material : &PLAIN_WHITE, texture,
                              Owner().WorldMatrix(), Tint, RenderOrder, Owner().Layer, CastsShadow});
    }
}

std::optional<Bounds> VisibleBoundsOf(const GameObject& object) {
    std::optional<Bounds> all;
    for (const Renderer* renderer : object.GetComponentsInChildren<Renderer>()) {
        if (!renderer->IsEnabled() || renderer->LocalBounds().Size == Vec3(0)) continue;
        all = all ? all->With(renderer->Bounds()) : renderer->Bounds();
    }
    return all;
}

}  // namespace engine
