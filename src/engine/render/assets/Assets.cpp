#include "engine/render/assets/Assets.h"

#include <map>
#include <nlohmann/json.hpp>

#include "engine/data/Bundle.h"
#include "engine/data/ContentError.h"
#include "engine/data/Json.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/assets/Boards.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/Mesh.h"
#include "engine/render/assets/MeshRecipes.h"
#include "engine/render/assets/Models.h"
#include "engine/render/assets/Texture.h"
#include "engine/scene/Cloner.h"
#include "engine/scene/Templates.h"

namespace engine {
namespace {

/// What a recipe can be told; each takes what it needs.
struct Measures {
    Vec3 size{0};
    float radius = 0, height = 0, bevel = 0;
};
BOOST_DESCRIBE_STRUCT(Measures, (), (size, radius, height, bevel))

Measures ReadMeasures(const Json& json) {
    return json.is_object() ? FromJson<Measures>(json) : Measures{FromJson<Vec3>(json)};
}

template <class Measure>
Measure AboveZero(Measure measure) {
    if (glm::any(glm::lessThanEqual(Vec3(measure), Vec3(0)))) throw ContentError("expected measures above 0");
    return measure;
}

MeshPtr ReadBox(const Json& json) {
    const Measures measures = ReadMeasures(json);
    return MeshRecipes::Box(AboveZero(measures.size), measures.bevel);
}

MeshPtr ReadPlate(const Json& json) {
    const Measures measures = ReadMeasures(json);
    return MeshRecipes::Plate(AboveZero(measures.size), measures.radius, measures.bevel);
}

MeshPtr ReadCylinder(const Json& json) {
    const auto measures = FromJson<Measures>(json);
    return MeshRecipes::Cylinder(AboveZero(measures.radius), AboveZero(measures.height), measures.bevel);
}

MeshPtr ReadSphere(const Json& json) {
    return MeshRecipes::Sphere(AboveZero(FromJson<float>(json)));
}

MeshPtr ReadQuad(const Json& json) {
    return MeshRecipes::Quad(AboveZero(Vec3(FromJson<Vec2>(json), 1)));
}

const std::map<std::string, MeshPtr (*)(const Json&)> RECIPES = {
    {"box", ReadBox}, {"plate", ReadPlate}, {"cylinder", ReadCylinder}, {"sphere", ReadSphere}, {"quad", ReadQuad}};

MeshPtr Charged(MeshPtr mesh) {
    Bundle::Current().Charge(mesh->Vertices().size() * sizeof(Vertex));
    return mesh;
}

void AddModel(GameObject& object, const Json& json) {
    const auto name = FromJson<std::string>(json);
    const GameObject& model = name.find('#') == name.npos ? Models::Get(name) : Models::GetNode(name);
    if (const MeshRenderer* part = model.GetComponent<MeshRenderer>()) {
        MeshRenderer& renderer = object.GetOrAddComponent<MeshRenderer>();
        renderer.Mesh = part->Mesh;
        renderer.Materials = part->Materials;
    }
    for (const GameObject* node : model.Children()) Cloner::CloneAsleep(*node, &object);
}

void SetMesh(GameObject& object, const Json& json) {
    MeshRenderer& renderer = object.GetOrAddComponent<MeshRenderer>();
    renderer.Mesh = FromJson<MeshPtr>(json);
    if (json.is_string()) renderer.Materials = Models::GetPart(json).Materials;
}

template <MeshPtr (*READ)(const Json&)>
void SetRecipe(GameObject& object, const Json& json) {
    object.GetOrAddComponent<MeshRenderer>().Mesh = Charged(READ(json));
}

void SetMaterial(GameObject& object, const Json& json) {
    Renderer* renderer = object.GetComponent<Renderer>();
    if (!renderer) throw ContentError("it must stand after a mesh or a recipe");
    if (json.is_array())
        renderer->Materials = FromJson<std::vector<MaterialPtr>>(json);
    else
        renderer->SetMaterial(FromJson<MaterialPtr>(json));
    if (auto* solid = object.GetComponent<MeshRenderer>(); solid && solid->Mesh)
        if (MeshPtr boards = WithGrain(solid->Mesh, solid->Materials); boards != solid->Mesh)
            solid->Mesh = Charged(std::move(boards));
}

void SetShadow(GameObject& object, const Json& json) {
    for (Renderer* renderer : object.GetComponentsInChildren<Renderer>(Search::WithInactive))
        renderer->CastsShadow = FromJson<bool>(json);
}

const bool ARE_REGISTERED[] = {
    Templates::RegisterShorthand("model", AddModel),
    Templates::RegisterShorthand("mesh", SetMesh),
    Templates::RegisterShorthand("box", SetRecipe<ReadBox>),
    Templates::RegisterShorthand("plate", SetRecipe<ReadPlate>),
    Templates::RegisterShorthand("cylinder", SetRecipe<ReadCylinder>),
    Templates::RegisterShorthand("sphere", SetRecipe<ReadSphere>),
    Templates::RegisterShorthand("quad", SetRecipe<ReadQuad>),
    Templates::RegisterShorthand("material", SetMaterial),
    Templates::RegisterShorthand("shadow", SetShadow),
};

}  // namespace

void JsonForm<MaterialPtr>::Read(const Json& json, MaterialPtr& value) {
    value = json.is_null() ? nullptr : json.is_string() ? Material::Get(json) : Material::Read(json);
}

void JsonForm<MaterialPtr>::Write(const MaterialPtr& value, Json& json) {
    json = value ? Json(value->Name) : Json();
}

void JsonForm<MeshPtr>::Read(const Json& json, MeshPtr& value) {
    if (json.is_null())
        value = nullptr;
    else if (json.is_string())
        value = Models::GetPart(json).Mesh;
    else if (json.is_object() && json.size() == 1 && RECIPES.contains(json.begin().key()))
        value = Charged(RECIPES.at(json.begin().key())(json.front()));
    else
        throw ContentError("expected \"file.glb#Part\" or a recipe");
}

void JsonForm<MeshPtr>::Write(const MeshPtr&, Json& json) {
    json = nullptr;  // a mesh does not know where it came from
}

void JsonForm<TexturePtr>::Read(const Json& json, TexturePtr& value) {
    value = json.is_null() ? nullptr : Texture::Get(FromJson<std::string>(json));
}

void JsonForm<TexturePtr>::Write(const TexturePtr&, Json& json) {
    json = nullptr;  // nor does a texture
}

}  // namespace engine
