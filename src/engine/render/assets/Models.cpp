#include "engine/render/assets/Models.h"

#include <fmt/format.h>

#include "engine/data/Bundle.h"
#include "engine/data/ContentCheck.h"
#include "engine/data/ContentError.h"
#include "engine/formats/ModelFile.h"
#include "engine/render/GlowSprite.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/assets/Boards.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/ModelNotes.h"
#include "engine/render/assets/Texture.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

Models::TextMaker makeText = nullptr;

class ModelBuilder {
public:
    explicit ModelBuilder(ModelFile source) : model(std::move(source)) {
        for (PictureFile& picture : model.Pictures) textures.push_back(std::make_shared<Texture>(std::move(picture)));
        for (const ModelFile::Surface& surface : model.Surfaces) materials.push_back(MaterialOf(surface));
        for (ModelFile::Shape& shape : model.Shapes) {
            SetWrappings(shape);
            const auto mesh = std::make_shared<Mesh>();
            mesh->EditVertices() = std::move(shape.Vertices);
            mesh->EditSubmeshes() = std::move(shape.Submeshes);
            meshes.push_back(WithGrain(mesh, MaterialsOf(shape)));
        }
    }

    void BuildInto(GameObject& root) const {
        std::vector<GameObject*> objects;
        for (const ModelFile::Node& node : model.Nodes) {
            GameObject* parent = node.Parent == ModelFile::NONE ? &root : objects[node.Parent];
            GameObject& object = *objects.emplace_back(&GameObject::Create(node.Name, parent));
            object.SetLocalPosition(node.Position);
            object.SetLocalRotation(node.Rotation);
            object.SetLocalScale(node.Scale);
            if (node.Shape != ModelFile::NONE) AddRenderer(node.Shape, object);
            if (node.HasExtras) At(node.Name, [&] { AddNotes(node, object); });
        }
    }

private:
    MaterialPtr MaterialOf(const ModelFile::Surface& surface) const {
        if (surface.IsByName) return Material::Get(surface.Name);
        const auto material = std::make_shared<Material>();
        material->Name = surface.Name;
        material->Colour = surface.Colour;
        material->Emission = surface.Emission;
        material->Roughness = surface.Roughness;
        material->Metalness = surface.Metalness;
        material->Blend = surface.Blends ? Blending::Transparent : Blending::Opaque;
        material->IsUnlit = surface.IsUnlit;
        material->IsTwoSided = surface.IsTwoSided;
        if (surface.Picture != ModelFile::NONE) material->Texture = textures[surface.Picture];
        return material;
    }

    /// Only where the shape goes beyond the picture. Elsewhere the picture's edges would show some of their opposites.
    void SetWrappings(const ModelFile::Shape& shape) const {
        for (std::size_t i = 0; i < shape.Submeshes.size(); ++i) {
            const int surface = shape.Surfaces[i];
            if (surface == ModelFile::NONE || model.Surfaces[surface].Picture == ModelFile::NONE) continue;
            for (const std::uint32_t corner : shape.Submeshes[i])
                for (const int axis : {0, 1})
                    if (std::abs(shape.Vertices[corner].Uv[axis] - 0.5f) > 0.501f)
                        materials[surface]->Wrappings[axis] = model.Surfaces[surface].Wrappings[axis];
        }
    }

    std::vector<MaterialPtr> MaterialsOf(const ModelFile::Shape& shape) const {
        std::vector<MaterialPtr> own;
        for (const int surface : shape.Surfaces)
            own.push_back(surface == ModelFile::NONE ? nullptr : materials[surface]);
        return own;
    }

    void AddRenderer(int shape, GameObject& object) const {
        MeshRenderer& renderer = object.AddComponent<MeshRenderer>();
        renderer.Mesh = meshes[shape];
        renderer.Materials = MaterialsOf(model.Shapes[shape]);
    }

    static void AddNotes(const ModelFile::Node& node, GameObject& object) {
        ModelNotes& notes = object.AddComponent<ModelNotes>();
        notes.Numbers = node.Numbers;
        notes.Texts = node.Texts;
        if (notes.Has("font")) {
            if (makeText) makeText(object, notes);
        } else if (notes.Has("size") && notes.Has("mat")) {
            GlowSprite& glow = object.AddComponent<GlowSprite>();
            glow.Size = {notes.Number("width", notes.Number("size")), notes.Number("size")};
            glow.SetMaterial(notes.Text("mat"));
            glow.Strength = 0.15f;
            glow.IsFlat = true;
        }
    }

    ModelFile model;
    std::vector<TexturePtr> textures;
    std::vector<MaterialPtr> materials;
    std::vector<MeshPtr> meshes;
};

const GameObject* FindBelow(const GameObject& object, std::string_view name) {
    if (const GameObject* child = object.Find(name)) return child;
    for (const GameObject* child : object.Children())
        if (const GameObject* found = FindBelow(*child, name)) return found;
    return nullptr;
}

const bool CHECKS_MODELS = ContentCheck::RegisterForBundles([](ContentCheck& check) {
    for (const std::string& file : Bundle::Current().List("models", ".glb"))
        check.Try([&] { Models::Get(std::filesystem::path(file).lexically_relative("models")); });
});

}  // namespace

const GameObject& Models::Get(const std::string& file) {
    const std::string path = "models/" + file;
    Bundle& bundle = Bundle::Current().HolderOf(path);
    if (const GameObject* known = bundle.Cache<Ptr<GameObject>>()[path]) return *known;
    return Enter(bundle, path, Decode(bundle, path));
}

ModelFile Models::Decode(const Bundle& bundle, const std::string& path) {
    const std::string bytes = bundle.Read(path);
    return At(path, [&] { return ModelFile::Decode(bytes, /*goesByName=*/!bundle.Parent()); });
}

const GameObject& Models::Enter(Bundle& bundle, const std::string& path, ModelFile model) {
    Ptr<GameObject>& known = bundle.Cache<Ptr<GameObject>>()[path];
    if (known) return *known;
    const Bundle::Scope scope(bundle);
    GameObject& root = World::CreatePrototype(std::filesystem::path(path).stem());
    try {
        bundle.Charge(model.SizeInMemory());
        ModelBuilder(std::move(model)).BuildInto(root);
    } catch (const std::exception& exception) {
        Destroy(&root);
        throw ContentError(path, exception.what());
    }
    return *(known = &root);
}

const GameObject& Models::GetNode(const std::string& name) {
    const std::size_t mark = name.find('#');
    if (mark == name.npos) throw ContentError(fmt::format("expected \"file.glb#Part\", not \"{}\"", name));
    const GameObject* node = FindBelow(Get(name.substr(0, mark)), name.substr(mark + 1));
    if (!node) throw ContentError(fmt::format("there is no part \"{}\"", name));
    return *node;
}

const MeshRenderer& Models::GetPart(const std::string& name) {
    const MeshRenderer* renderer = GetNode(name).GetComponent<MeshRenderer>();
    if (!renderer) throw ContentError(fmt::format("\"{}\" has no mesh", name));
    return *renderer;
}

bool Models::RegisterTextMaker(TextMaker make) {
    makeText = make;
    return true;
}

}  // namespace engine
