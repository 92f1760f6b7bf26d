#include "engine/render/Models.h"

#include <fmt/format.h>
#include <tiny_gltf.h>

#include <cstring>
#include <map>

#include "engine/data/ContentCheck.h"
#include "engine/data/ContentError.h"
#include "engine/data/Resources.h"
#include "engine/render/GlowSprite.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ModelNotes.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

/// glTF is right-handed. This, and the winding that goes with it, is the one conversion.
constexpr Vec3 MIRROR{1, 1, -1};

Models::TextMaker makeText = nullptr;

/// The elements of one accessor, checked against the size of their buffer.
class Elements {
public:
    Elements(const tinygltf::Model& model, int index) : accessor(model.accessors.at(index)) {
        const tinygltf::BufferView& view = model.bufferViews.at(accessor.bufferView);
        const std::vector<unsigned char>& bytes = model.buffers.at(view.buffer).data;
        parts = tinygltf::GetNumComponentsInType(accessor.type);
        partSize = tinygltf::GetComponentSizeInBytes(accessor.componentType);
        stride = accessor.ByteStride(view);
        const std::size_t offset = view.byteOffset + accessor.byteOffset, size = bytes.size();
        if (parts < 1 || parts > 4 || partSize < 1 || partSize > 4 || stride < 1 || offset > size || Count() > size ||
            (Count() > 0 && offset + (Count() - 1) * stride + parts * partSize > size))
            throw ContentError("an accessor does not fit its buffer");
        first = bytes.data() + offset;
    }

    std::size_t Count() const { return accessor.count; }

    std::uint32_t Whole(std::size_t index, int part = 0) const {
        std::uint32_t value = 0;
        std::memcpy(&value, first + index * stride + part * partSize, partSize);
        return value;
    }

    /// Whole numbers stand for 0 to 1.
    Vec4 Vector(std::size_t index) const {
        Vec4 value(0);
        if (accessor.componentType == TINYGLTF_COMPONENT_TYPE_FLOAT)
            std::memcpy(&value.x, first + index * stride, parts * sizeof(float));
        else
            for (int part = 0; part < parts; ++part)
                value[part] = Whole(index, part) / (partSize == 1 ? 255.f : 65535.f);
        return value;
    }

private:
    const tinygltf::Accessor& accessor;
    const unsigned char* first;
    int parts, partSize, stride;
};

class Reader {
public:
    explicit Reader(const std::string& bytes) {
        std::string error, warning;
        if (!tinygltf::TinyGLTF().LoadBinaryFromMemory(&model, &error, &warning,
                                                       reinterpret_cast<const unsigned char*>(bytes.data()),
                                                       static_cast<unsigned>(bytes.size())))
            throw ContentError("this is no binary glTF: " + error.substr(0, error.find('\n')));
        isNodeRead.resize(model.nodes.size());
    }

    void ReadInto(GameObject& root) {
        for (const int node : model.scenes.at(std::max(model.defaultScene, 0)).nodes) ReadNode(node, root);
    }

private:
    void ReadNode(int index, GameObject& parent) {
        const tinygltf::Node& node = model.nodes.at(index);
        if (isNodeRead[index]) throw ContentError(node.name, "it has two parents");
        isNodeRead[index] = true;

        GameObject& object = GameObject::Create(node.name, &parent);
        At(node.name, [&] {
            ReadPose(node, object);
            if (node.mesh >= 0) ReadMesh(model.meshes.at(node.mesh), object.AddComponent<MeshRenderer>());
            if (node.extras.IsObject()) ReadNotes(node.extras, object);
        });
        for (const int child : node.children) ReadNode(child, object);
    }

    static void ReadPose(const tinygltf::Node& node, GameObject& object) {
        if (!node.matrix.empty()) throw ContentError("expected translation, rotation and scale, not a matrix");
        if (const auto& t = node.translation; t.size() == 3) object.SetLocalPosition(Vec3(t[0], t[1], t[2]) * MIRROR);
        if (const auto& r = node.rotation; r.size() == 4) object.SetLocalRotation(Quat(r[3], -r[0], -r[1], r[2]));
        if (const auto& s = node.scale; s.size() == 3) object.SetLocalScale(Vec3(s[0], s[1], s[2]));
    }

    void ReadMesh(const tinygltf::Mesh& source, MeshRenderer& renderer) const {
        std::size_t vertexCount = 0;
        for (const tinygltf::Primitive& primitive : source.primitives) vertexCount += CountVertices(primitive);
        renderer.Mesh = std::make_shared<Mesh>();
        renderer.Mesh->EditVertices().reserve(vertexCount);
        for (const tinygltf::Primitive& primitive : source.primitives) {
            const std::size_t first = renderer.Mesh->Vertices().size();
            ReadVertices(primitive, renderer.Mesh->EditVertices());
            renderer.Mesh->EditSubmeshes().push_back(ReadTriangles(primitive, first, renderer.Mesh->Vertices().size()));
            renderer.Materials.push_back(
                primitive.material < 0 ? nullptr : Material::Get(model.materials.at(primitive.material).name));
        }
    }

    std::size_t CountVertices(const tinygltf::Primitive& primitive) const {
        if (!primitive.attributes.contains("POSITION")) throw ContentError("a mesh has no positions");
        return Elements(model, primitive.attributes.at("POSITION")).Count();
    }

    void ReadVertices(const tinygltf::Primitive& primitive, std::vector<Vertex>& vertices) const {
        const std::size_t first = vertices.size(), count = CountVertices(primitive);
        vertices.resize(first + count);
        const auto read = [&](const char* attribute, auto assign) {
            if (!primitive.attributes.contains(attribute)) return;
            const Elements elements(model, primitive.attributes.at(attribute));
            if (elements.Count() != count) throw ContentError(attribute, "expected one for each position");
            for (std::size_t i = 0; i < count; ++i) assign(vertices[first + i], elements.Vector(i));
        };
        read("POSITION", [](Vertex& vertex, Vec4 value) { vertex.Position = Vec3(value) * MIRROR; });
        read("NORMAL", [](Vertex& vertex, Vec4 value) { vertex.Normal = Vec3(value) * MIRROR; });
        read("TEXCOORD_0", [](Vertex& vertex, Vec4 value) { vertex.Uv = Vec2(value); });
        read("COLOR_0", [](Vertex& vertex, Vec4 value) {
            vertex.Open = value.r;
            vertex.Edge = value.a;
        });
    }

    Mesh::Indices ReadTriangles(const tinygltf::Primitive& primitive, std::size_t first, std::size_t end) const {
        if (primitive.mode != TINYGLTF_MODE_TRIANGLES || primitive.indices < 0)
            throw ContentError("expected triangles with indices");
        const Elements elements(model, primitive.indices);
        Mesh::Indices indices;
        indices.reserve(elements.Count());
        for (std::size_t i = 0; i + 2 < elements.Count(); i += 3) {
            for (const std::size_t corner : {i, i + 2, i + 1}) {
                const std::size_t vertex = first + elements.Whole(corner);
                if (vertex >= end) throw ContentError("a triangle names a vertex that does not exist");
                indices.push_back(static_cast<std::uint32_t>(vertex));
            }
        }
        return indices;
    }

    static void ReadNotes(const tinygltf::Value& extras, GameObject& object) {
        ModelNotes& notes = object.AddComponent<ModelNotes>();
        for (const std::string& key : extras.Keys()) {
            const tinygltf::Value& value = extras.Get(key);
            if (value.IsString()) notes.Texts[key] = value.Get<std::string>();
            if (value.IsNumber()) notes.Numbers[key] = {static_cast<float>(value.GetNumberAsDouble())};
            for (int i = 0; i < static_cast<int>(value.ArrayLen()); ++i)
                notes.Numbers[key].push_back(static_cast<float>(value.Get(i).GetNumberAsDouble()));
        }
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

    tinygltf::Model model;
    std::vector<bool> isNodeRead;
};

const GameObject* FindBelow(const GameObject& object, std::string_view name) {
    if (const GameObject* child = object.Find(name)) return child;
    for (const GameObject* child : object.Children())
        if (const GameObject* found = FindBelow(*child, name)) return found;
    return nullptr;
}

const bool CHECKS_MODELS = ContentCheck::Register([](ContentCheck& check) {
    for (const std::string& file : Resources::List("models", ".glb"))
        check.Try([&] { Models::Get(std::filesystem::path(file).lexically_relative("models")); });
});

}  // namespace

const GameObject& Models::Get(const std::string& file) {
    static std::map<std::string, Ptr<GameObject>> known;
    if (const GameObject* model = known[file]) return *model;
    const std::string path = "models/" + file, bytes = Resources::Read(path);
    GameObject& root = World::CreatePrototype(std::filesystem::path(file).stem());
    try {
        Reader(bytes).ReadInto(root);
    } catch (const std::exception& exception) {
        Destroy(&root);
        throw ContentError(path, exception.what());
    }
    return *(known[file] = &root);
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
