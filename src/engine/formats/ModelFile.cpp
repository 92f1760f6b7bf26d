#include "engine/formats/ModelFile.h"

#include <fmt/format.h>

#include <cstring>
#include <nlohmann/json.hpp>

#include "engine/data/ContentError.h"
#include "engine/data/Json.h"

namespace engine {
namespace {

/// glTF is right-handed. This mirrors it; rotations and winding are turned to match.
constexpr Vec3 MIRROR{1, 1, -1};

constexpr std::size_t DEEPEST_NODE = 32;
constexpr std::size_t MOST_NODES = 10'000;
/// Vertices, corners and pixels can be used many times over, so the size of a file does not limit them.
constexpr std::size_t MOST_MODEL_MEGABYTES = 256;
/// Keeps the arithmetic of bounds and physics finite.
constexpr float LARGEST_MODEL_NUMBER = 1e6f;

enum GltfNumber {
    TRIANGLES = 4,
    UNSIGNED_BYTE = 5121,
    UNSIGNED_SHORT = 5123,
    UNSIGNED_INT = 5125,
    FLOAT = 5126,
    REPEAT = 10497,
    CLAMP_TO_EDGE = 33071,
    MIRRORED_REPEAT = 33648
};

/// With one of these, shapes are held in a way that nothing here reads. Other extensions only add to them.
constexpr std::string_view COMPRESSIONS[] = {"KHR_draco_mesh_compression", "EXT_meshopt_compression",
                                             "KHR_meshopt_compression", "KHR_mesh_quantization"};

/// The member of this name; an empty object stands for one that is missing.
const Json& MemberOf(const Json& object, const char* name) {
    static const Json missing = Json::object();
    return object.contains(name) ? object[name] : missing;
}

std::size_t WholeIn(const Json& object, const char* name, std::optional<std::size_t> otherwise = {}) {
    if (!object.contains(name) && otherwise) return *otherwise;
    const Json& number = MemberOf(object, name);
    if (!number.is_number_unsigned() || number.get<std::size_t>() > INT32_MAX)
        throw ContentError(name, "expected a whole number");
    return number;
}

float Moderate(double number) {
    if (!(std::abs(number) <= LARGEST_MODEL_NUMBER)) throw ContentError("a number is out of range");
    return static_cast<float>(number);
}

template <class Value>
Value NumbersIn(const Json& object, const char* name, Value value) {
    if (!object.contains(name)) return value;
    const auto numbers = ReadMember<std::vector<double>>(object, name, {});
    if (numbers.size() != sizeof(Value) / sizeof(float)) throw ContentError(name, "the count of its numbers is wrong");
    std::array<float, sizeof(Value) / sizeof(float)> parts;
    std::ranges::transform(numbers, parts.begin(), Moderate);
    return std::bit_cast<Value>(parts);
}

Wrapping WrappingIn(const Json& sampler, const char* name) {
    const Json& number = MemberOf(sampler, name);
    return number == CLAMP_TO_EDGE ? Wrapping::Clamp : number == MIRRORED_REPEAT ? Wrapping::Mirror : Wrapping::Repeat;
}

/// glTF holds amounts of light; ours are colours as people write them.
Color Written(Vec4 light) {
    const auto written = [](float part) {
        return part <= 0.0031308f ? part * 12.92f : 1.055f * std::pow(part, 1 / 2.4f) - 0.055f;
    };
    light = glm::clamp(light, 0.0f, 1.0f);
    return {written(light.r), written(light.g), written(light.b), light.a};
}

/// The two chunks of a file, and the checked ways from the first into the second.
class Container {
public:
    explicit Container(std::string_view bytes) {
        if (!bytes.starts_with("glTF") || bytes.size() < 12) throw ContentError("this is no binary glTF");
        bytes.remove_prefix(12);
        document = ParseJson(TakeChunk(bytes));
        if (!bytes.empty()) binary = TakeChunk(bytes);
        for (const auto& name : ReadMember<std::vector<std::string>>(document, "extensionsRequired", {}))
            if (std::ranges::count(COMPRESSIONS, name))
                throw ContentError(fmt::format("export it without \"{}\"", name));
        for (const char* list : {"buffers", "images"})
            for (const Json& entry : MemberOf(document, list))
                if (entry.contains("uri")) throw ContentError(list, "a model must hold all its data: it has a \"uri\"");
    }

    const Json& Document() const { return document; }

    const Json& Entry(const char* list, std::size_t index) const {
        const Json& entries = MemberOf(document, list);
        if (!entries.is_array() || index >= entries.size())
            throw ContentError(list, fmt::format("there is no [{}]", index));
        if (!entries[index].is_object()) throw ContentError(list, fmt::format("[{}]: expected an object", index));
        return entries[index];
    }

    std::string_view BytesOf(const Json& view) const {
        const std::size_t offset = WholeIn(view, "byteOffset", 0), length = WholeIn(view, "byteLength");
        if (offset + length > binary.size()) throw ContentError("a view does not fit its buffer");
        return binary.substr(offset, length);
    }

private:
    static std::string_view TakeChunk(std::string_view& bytes) {
        std::uint32_t length = 0;
        if (bytes.size() >= 8) std::memcpy(&length, bytes.data(), sizeof length);
        if (bytes.size() < 8 || length > bytes.size() - 8) throw ContentError("this file is cut short");
        const std::string_view chunk = bytes.substr(8, length);
        bytes.remove_prefix(8 + chunk.size());
        return chunk;
    }

    Json document;
    std::string_view binary;
};

/// The elements of one accessor, checked against the size of their view.
class Elements {
public:
    Elements(const Container& file, std::size_t index) {
        static const std::map<std::string, std::size_t> PARTS{{"SCALAR", 1}, {"VEC2", 2}, {"VEC3", 3}, {"VEC4", 4}};
        static const std::map<std::size_t, std::size_t> SIZES{
            {UNSIGNED_BYTE, 1}, {UNSIGNED_SHORT, 2}, {UNSIGNED_INT, 4}, {FLOAT, 4}};
        const Json& accessor = file.Entry("accessors", index);
        const Json& view = file.Entry("bufferViews", WholeIn(accessor, "bufferView"));
        const std::string type = ReadMember<std::string>(accessor, "type", "");
        partType = WholeIn(accessor, "componentType");
        if (!PARTS.contains(type) || !SIZES.contains(partType)) throw ContentError("an accessor has an unknown type");
        parts = PARTS.at(type);
        partSize = SIZES.at(partType);
        count = WholeIn(accessor, "count");
        stride = WholeIn(view, "byteStride", parts * partSize);

        const std::string_view bytes = file.BytesOf(view);
        const std::size_t offset = WholeIn(accessor, "byteOffset", 0);
        if (count == 0 || stride == 0 || offset + (count - 1) * stride + parts * partSize > bytes.size())
            throw ContentError("an accessor does not fit its buffer");
        first = bytes.data() + offset;
    }

    std::size_t Count() const { return count; }

    std::uint32_t Whole(std::size_t index, std::size_t part = 0) const {
        std::uint32_t value = 0;
        std::memcpy(&value, first + index * stride + part * partSize, partSize);
        return value;
    }

    /// Whole numbers stand for 0 to 1. A fourth part that is missing is 1.
    Vec4 Vector(std::size_t index) const {
        Vec4 value(0, 0, 0, 1);
        for (std::size_t part = 0; part < parts; ++part) {
            const std::uint32_t bits = Whole(index, part);
            value[part] =
                partType == FLOAT ? Moderate(std::bit_cast<float>(bits)) : bits / (partSize == 1 ? 255.f : 65535.f);
        }
        return value;
    }

private:
    const char* first;
    std::size_t count, parts, partType, partSize, stride;
};

class ModelDecoder {
public:
    ModelDecoder(std::string_view bytes, bool goesByName) : file(bytes), goesByName(goesByName) {}

    ModelFile Decode() {
        const Json& scene = file.Entry("scenes", WholeIn(file.Document(), "scene", 0));
        goesByName |= MemberOf(scene, "extras").contains("palette");
        for (const Json& node : MemberOf(scene, "nodes")) ReadNode(node, ModelFile::NONE, 1);
        return std::move(model);
    }

private:
    /// The place in one of the model's lists of what the file has at an index, which is read when first asked for.
    template <class Item, class Read>
    int Once(const char* list, std::size_t index, std::vector<Item>& items, Read read) {
        const auto [known, isNew] = places.try_emplace({list, index}, static_cast<int>(items.size()));
        if (!isNew) return known->second;
        const Json& source = file.Entry(list, index);
        At(fmt::format("{}: [{}]", list, index), [&] { items.push_back((this->*read)(source)); });
        return known->second;
    }

    void Spend(std::size_t bytes) {
        if ((spent += bytes) > MOST_MODEL_MEGABYTES << 20)
            throw ContentError(fmt::format("the model unfolds to more than {} MB", MOST_MODEL_MEGABYTES));
    }

    void ReadNode(const Json& index, int parent, std::size_t depth) {
        if (depth > DEEPEST_NODE)
            throw ContentError(fmt::format("its nodes are nested more than {} deep", DEEPEST_NODE));
        if (model.Nodes.size() == MOST_NODES) throw ContentError(fmt::format("it has more than {} nodes", MOST_NODES));
        if (!index.is_number_unsigned()) throw ContentError("expected the number of a node");
        const Json& source = file.Entry("nodes", index);
        ModelFile::Node node{ReadMember<std::string>(source, "name", ""), parent};
        const int place = static_cast<int>(model.Nodes.size());
        At(node.Name, [&] {
            if (!places.try_emplace({"nodes", index.get<std::size_t>()}, place).second)
                throw ContentError("it has two parents");
            ReadPose(source, node);
            if (source.contains("mesh"))
                node.Shape = Once("meshes", WholeIn(source, "mesh"), model.Shapes, &ModelDecoder::ReadShape);
            if (source.contains("extras") && source["extras"].is_object()) ReadExtras(source["extras"], node);
        });
        if (node.Shape != ModelFile::NONE)
            Spend(model.Shapes[node.Shape].Surfaces.size() * sizeof(std::shared_ptr<void>));
        model.Nodes.push_back(std::move(node));
        for (const Json& child : MemberOf(source, "children")) ReadNode(child, place, depth + 1);
    }

    static void ReadPose(const Json& source, ModelFile::Node& node) {
        const Mat4 matrix = NumbersIn(source, "matrix", Mat4(1));
        glm::mat3 axes(matrix);
        Vec3 scale(glm::length(axes[0]), glm::length(axes[1]), glm::length(axes[2]));
        if (glm::determinant(axes) < 0) scale.x = -scale.x;
        for (int axis = 0; axis < 3; ++axis) axes[axis] = scale[axis] == 0 ? Vec3(0) : axes[axis] / scale[axis];
        const Quat turn = glm::quat_cast(axes);
        const Vec4 rotation = NumbersIn(source, "rotation", Vec4(turn.x, turn.y, turn.z, turn.w));

        node.Position = NumbersIn(source, "translation", Vec3(matrix[3])) * MIRROR;
        node.Rotation = Quat(rotation.w, -rotation.x, -rotation.y, rotation.z);
        node.Scale = NumbersIn(source, "scale", scale);
    }

    static void ReadExtras(const Json& extras, ModelFile::Node& node) {
        node.HasExtras = true;
        for (const auto& [key, value] : extras.items()) {
            if (value.is_string()) node.Texts[key] = value;
            for (const Json& part : value)  // a number is its own only part
                if (part.is_number()) node.Numbers[key].push_back(Moderate(part.get<double>()));
        }
    }

    ModelFile::Shape ReadShape(const Json& source) {
        std::size_t count = 0;
        for (const Json& primitive : MemberOf(source, "primitives"))
            count += CountVertices(MemberOf(primitive, "attributes"));
        Spend(count * sizeof(Vertex));
        ModelFile::Shape shape;
        shape.Vertices.reserve(count);
        for (const Json& primitive : MemberOf(source, "primitives")) {
            const std::size_t first = shape.Vertices.size();
            ReadVertices(MemberOf(primitive, "attributes"), shape.Vertices);
            shape.Submeshes.push_back(ReadTriangles(primitive, first, shape.Vertices.size()));
            if (!primitive["attributes"].contains("NORMAL")) ReckonNormals(shape, first);
            shape.Surfaces.push_back(primitive.contains("material") ? Once("materials", WholeIn(primitive, "material"),
                                                                           model.Surfaces, &ModelDecoder::ReadSurface)
                                                                    : ModelFile::NONE);
        }
        return shape;
    }

    std::size_t CountVertices(const Json& attributes) const {
        if (!attributes.contains("POSITION")) throw ContentError("a mesh has no positions");
        return Elements(file, WholeIn(attributes, "POSITION")).Count();
    }

    void ReadVertices(const Json& attributes, std::vector<Vertex>& vertices) const {
        const std::size_t first = vertices.size(), count = CountVertices(attributes);
        vertices.resize(first + count);
        const auto read = [&](const char* attribute, auto assign) {
            if (!attributes.contains(attribute)) return;
            const Elements elements(file, WholeIn(attributes, attribute));
            if (elements.Count() != count) throw ContentError(attribute, "expected one for each position");
            for (std::size_t i = 0; i < count; ++i) assign(vertices[first + i], elements.Vector(i));
        };
        read("POSITION", [](Vertex& vertex, Vec4 value) { vertex.Position = Vec3(value) * MIRROR; });
        read("NORMAL", [](Vertex& vertex, Vec4 value) { vertex.Normal = Vec3(value) * MIRROR; });
        read("TEXCOORD_0", [](Vertex& vertex, Vec4 value) { vertex.Uv = Vec2(value); });
        read("COLOR_0", [this](Vertex& vertex, Vec4 value) {
            if (!goesByName) return void(vertex.Colour = Written(value));
            vertex.Open = value.r;
            vertex.Edge = value.a;
        });
    }

    Mesh::Indices ReadTriangles(const Json& primitive, std::size_t first, std::size_t end) {
        if (WholeIn(primitive, "mode", TRIANGLES) != TRIANGLES) throw ContentError("expected triangles");
        std::optional<Elements> corners;
        if (primitive.contains("indices")) corners.emplace(file, WholeIn(primitive, "indices"));
        const std::size_t count = corners ? corners->Count() : end - first;
        Spend(count * sizeof(std::uint32_t));
        Mesh::Indices indices;
        indices.reserve(count);
        for (std::size_t i = 0; i + 2 < count; i += 3) {
            for (const std::size_t corner : {i, i + 2, i + 1}) {
                const std::size_t vertex = first + (corners ? corners->Whole(corner) : corner);
                if (vertex >= end) throw ContentError("a triangle names a vertex that does not exist");
                indices.push_back(static_cast<std::uint32_t>(vertex));
            }
        }
        return indices;
    }

    /// For the last submesh, whose vertices begin at `first`.
    static void ReckonNormals(ModelFile::Shape& shape, std::size_t first) {
        const std::span own = std::span(shape.Vertices).subspan(first);
        for (Vertex& vertex : own) vertex.Normal = Vec3(0);
        const Mesh::Indices& corners = shape.Submeshes.back();
        for (std::size_t i = 0; i < corners.size(); i += 3) {
            Vertex &a = shape.Vertices[corners[i]], &b = shape.Vertices[corners[i + 1]],
                   &c = shape.Vertices[corners[i + 2]];
            const Vec3 facing = glm::cross(b.Position - a.Position, c.Position - a.Position);
            if (facing == Vec3(0)) continue;
            for (Vertex* vertex : {&a, &b, &c}) vertex->Normal += glm::normalize(facing);
        }
        for (Vertex& vertex : own) vertex.Normal = Normalized(vertex.Normal);
    }

    ModelFile::Surface ReadSurface(const Json& source) {
        ModelFile::Surface surface{ReadMember<std::string>(source, "name", ""), goesByName};
        if (goesByName) return surface;
        const Json& base = MemberOf(source, "pbrMetallicRoughness");
        surface.Colour = Written(NumbersIn(base, "baseColorFactor", Vec4(1)));
        surface.Emission = Written(Vec4(NumbersIn(source, "emissiveFactor", Vec3(0)), 1));
        surface.Roughness = Clamp01(Moderate(ReadMember(base, "roughnessFactor", 1.0)));
        surface.Metalness = Clamp01(Moderate(ReadMember(base, "metallicFactor", 1.0)));
        surface.Blends = ReadMember<std::string>(source, "alphaMode", "OPAQUE") != "OPAQUE";
        surface.IsUnlit = MemberOf(source, "extensions").contains("KHR_materials_unlit");
        surface.IsTwoSided = ReadMember(source, "doubleSided", false);
        if (base.contains("baseColorTexture")) {
            const Json& texture = file.Entry("textures", WholeIn(base["baseColorTexture"], "index"));
            if (const Json& others = MemberOf(texture, "extensions"); !texture.contains("source") && !others.empty())
                throw ContentError(fmt::format("export it without \"{}\"", others.items().begin().key()));
            surface.Picture = Once("images", WholeIn(texture, "source"), model.Pictures, &ModelDecoder::ReadPicture);
            const Json& samplers = MemberOf(file.Document(), "samplers");
            const std::size_t index = texture.value("sampler", samplers.size());
            const Json& sampler = index < samplers.size() ? file.Entry("samplers", index) : Json::object();
            surface.Wrappings = {WrappingIn(sampler, "wrapS"), WrappingIn(sampler, "wrapT")};
        }
        return surface;
    }

    PictureFile ReadPicture(const Json& source) {
        PictureFile picture =
            PictureFile::Decode(file.BytesOf(file.Entry("bufferViews", WholeIn(source, "bufferView"))));
        Spend(picture.Rgba.size());
        return picture;
    }

    Container file;
    bool goesByName;
    ModelFile model;
    std::map<std::pair<std::string_view, std::size_t>, int> places;
    std::size_t spent = 0;
};

}  // namespace

ModelFile ModelFile::Decode(std::string_view bytes, bool goesByName) {
    return ModelDecoder(bytes, goesByName).Decode();
}

std::size_t ModelFile::SizeInMemory() const {
    std::size_t bytes = Nodes.size() * sizeof(Node);
    for (const PictureFile& picture : Pictures) bytes += picture.Rgba.size();
    for (const Shape& shape : Shapes) {
        bytes += shape.Vertices.size() * sizeof(Vertex);
        for (const Mesh::Indices& indices : shape.Submeshes) bytes += indices.size() * sizeof(std::uint32_t);
    }
    return bytes;
}

}  // namespace engine
