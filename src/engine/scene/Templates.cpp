#include "engine/scene/Templates.h"

#include <fmt/format.h>

#include <map>
#include <nlohmann/json.hpp>
#include <set>

#include "engine/data/Bundle.h"
#include "engine/data/ContentError.h"
#include "engine/data/Json.h"
#include "engine/data/Repeats.h"
#include "engine/scene/Cloner.h"
#include "engine/scene/RequiredReferences.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

// Templates that each use the next many times would never end.
constexpr std::size_t MOST_TEMPLATE_PIECES = 50'000;  ///< objects and components
constexpr std::size_t MOST_COMPONENTS = 100;          ///< on one object
constexpr int DEEPEST_OBJECT = 100;
constexpr std::size_t BYTES_PER_PIECE = 500;

/// What a bundle knows of a template beside its prototype.
struct TemplateState {
    bool IsBeingRead = false;
    bool IsBase = false;
    bool HasAllReferences = false;
};

TemplateState& StateOf(const std::string& file) {
    return Bundle::Current().HolderOf(file).Cache<TemplateState>()[file];
}

int DepthOf(const GameObject& object) {
    return object.Parent() ? DepthOf(*object.Parent()) + 1 : 0;
}

/// Roughly what a copy of the value takes beside itself.
std::size_t BytesHeldBy(const Type& type, const void* value) {
    constexpr std::size_t BYTES_PER_ELEMENT = 32;
    if (type.Is == Type::Kind::Text) return static_cast<const std::string*>(value)->size();
    std::size_t bytes = 0;
    for (const Field& field : type.Fields) bytes += BytesHeldBy(field.Type(), field.In(const_cast<void*>(value)));
    if (type.ForEach)
        type.ForEach(value, [&](const void* key, const void* element) {
            bytes += BYTES_PER_ELEMENT + BytesHeldBy(type.Element(), element);
            if (key) bytes += BytesHeldBy(type.Key(), key);
        });
    return bytes;
}

/// A long name or field counts as several. The game's own files are spared the weighing of their fields.
std::size_t CountPieces(const GameObject& object, int depth) {
    if (depth > DEEPEST_OBJECT) throw ContentError(fmt::format("objects are nested more than {} deep", DEEPEST_OBJECT));
    std::size_t bytes = object.Name.size();
    if (Bundle::Current().Parent())
        for (const auto& component : object.Components())
            bytes += BytesHeldBy(*component->Class(), dynamic_cast<const void*>(component.get()));
    std::size_t count = 1 + object.Components().size() + bytes / BYTES_PER_PIECE;
    for (const GameObject* child : object.Children()) count += CountPieces(*child, depth + 1);
    return count;
}

struct KnownShorthand {
    Templates::Shorthand Apply;
    bool IsGamesOwn;
};

std::map<std::string, KnownShorthand>& Shorthands() {
    static std::map<std::string, KnownShorthand> shorthands;
    return shorthands;
}

const KnownShorthand* FindShorthand(const std::string& key) {
    const auto found = Shorthands().find(key);
    const bool isKnown = found != Shorthands().end() && !(found->second.IsGamesOwn && Bundle::Current().IsStrangers);
    return isKnown ? &found->second : nullptr;
}

std::string FileOf(const std::string& name) {
    return "templates/" + name + ".json";
}

/// Builds one file's prototype: first all objects and components, then the fields, which may point anywhere in it.
class Reader {
public:
    Reader(GameObject& root, std::string file) : root(root), file(std::move(file)) {}

    void Read(const Json& json) {
        ReadObject(root, json);
        for (const PendingFields& pending : pendingFields)
            At(pending.Target->Owner().Path() + ": " + pending.Target->Class()->Name, [&] { ReadFields(pending); });
    }

private:
    struct PendingFields {
        Component* Target;
        const Json* Fields;
    };

    void ReadObject(GameObject& object, const Json& json) {
        At(object.Path(), [&] {
            if (!json.is_object()) throw ContentError("expected an object");
            if (json.contains("use")) At("use", [&] { Use(object, FromJson<std::string>(json["use"])); });
            for (const auto& [key, value] : json.items()) At(key, [&] { ReadKey(object, key, value); });
            Count(CountPieces(object, DepthOf(object)));
        });
        if (json.contains("parts")) ReadParts(object, json["parts"]);
        if (json.contains("children"))
            for (const Json& child : json["children"]) ReadObject(GameObject::Create(NameIn(child), &object), child);
    }

    void Count(std::size_t added) {
        if ((pieces += added) > MOST_TEMPLATE_PIECES)
            throw ContentError(fmt::format("it unfolds to more than {} objects and components", MOST_TEMPLATE_PIECES));
        Bundle::Current().Charge(added * BYTES_PER_PIECE);
    }

    void ReadKey(GameObject& object, const std::string& key, const Json& value) {
        if (key == "name")
            object.Name = FromJson<std::string>(value);
        else if (key == "active")
            object.SetActive(FromJson<bool>(value));
        else if (key == "layer")
            object.Layer = ReadLayer(value);
        else if (key == "position")
            object.SetLocalPosition(FromJson<Vec3>(value));
        else if (key == "rotation")
            object.SetLocalRotation(FromJson<Quat>(value));
        else if (key == "scale")
            object.SetLocalScale(FromJson<Vec3>(value));
        else if (key == "components")
            for (const Json& component : List(value)) ReadComponent(object, component);
        else if (key == "children")
            List(value);
        else if (const KnownShorthand* shorthand = FindShorthand(key))
            shorthand->Apply(object, value);
        else if (key != "use" && key != "parts")
            throw ContentError("an object has no such key");
    }

    /// Changes objects that came with a model or a used template.
    void ReadParts(GameObject& object, const Json& parts) {
        if (!parts.is_object()) throw ContentError(object.Path(), "parts: expected an object");
        for (const auto& [path, changes] : parts.items()) {
            GameObject* part = object.Find(path);
            if (!part) throw ContentError(object.Path(), fmt::format("parts: there is no \"{}\"", path));
            ReadObject(*part, changes);
        }
    }

    /// A class that the object already has, from a shorthand or a used template, is changed; any other is added.
    void ReadComponent(GameObject& object, const Json& json) {
        if (!json.contains("type")) throw ContentError("a component needs a \"type\"");
        const auto name = FromJson<std::string>(json["type"]);
        const Type* type = Classes::Find(name);
        if (!type) return SkipUnknownClass(object, name);
        if (object.Components().size() >= MOST_COMPONENTS) throw ContentError("the object has too many");

        const auto& present = object.Components();
        const auto inherited = std::ranges::find_if(present, [&](const auto& component) {
            return component->Class() == type && !namedComponents.contains(component.get());
        });
        pendingFields.push_back({inherited != present.end() ? inherited->get() : &object.AddComponent(*type), &json});
        namedComponents.insert(pendingFields.back().Target);
    }

    /// A stranger's bundle may have come without its code.
    void SkipUnknownClass(const GameObject& object, const std::string& name) {
        const std::string mistake = fmt::format("there is no class \"{}\"", name);
        if (!Bundle::Current().Parent()) throw ContentError(mistake);
        const std::string warning = fmt::format("{}: {}: components: {}", file, object.Path(), mistake);
        Count(1 + warning.size() / BYTES_PER_PIECE);
        Bundle::Current().Warnings.push_back(warning);
    }

    void ReadFields(const PendingFields& pending) {
        Component& component = *pending.Target;
        Json fields = *pending.Fields;
        if (fields.contains("enabled")) component.SetEnabled(FromJson<bool>(fields["enabled"]));
        fields.erase("type");
        fields.erase("enabled");
        const auto resolve = [&](const std::string& name, const Type& type, void* handle) {
            Templates::Resolve(&root, &component.Owner(), name, type, handle);
        };
        ReadJson(fields, *component.Class(), dynamic_cast<void*>(&component), {.Resolve = resolve});
    }

    static void Use(GameObject& object, const std::string& name) {
        TemplateState& state = StateOf(FileOf(name));
        if (state.IsBeingRead) throw ContentError(name + " would contain itself");
        state.IsBase = true;
        const GameObject& base = Templates::Read(FileOf(name));
        if (Bundle::Current().IsStrangers && !Bundle::Current().HolderOf(FileOf(name)).Parent()) RequireAllowed(base);
        Cloner::CloneInto(base, object);
    }

    static void RequireAllowed(const GameObject& base) {
        for (const Component* component : base.GetComponentsInChildren<Component>(Search::WithInactive))
            if (!Bundle::Current().MayHave(*component->Class()))
                throw ContentError(component->Class()->Name, "only the game's own templates can have one");
    }

    static std::string NameIn(const Json& json) {
        for (const char* key : {"name", "use"})
            if (json.contains(key) && json[key].is_string()) return std::filesystem::path(json[key]).filename();
        return "Object";
    }

    static int ReadLayer(const Json& json) {
        const int layer = FromJson<int>(json);
        if (layer < 0 || layer > 31) throw ContentError("expected 0 to 31");
        return layer;
    }

    static const Json& List(const Json& json) {
        if (!json.is_array()) throw ContentError("expected a list");
        return json;
    }

    GameObject& root;
    std::string file;
    std::vector<PendingFields> pendingFields;
    std::set<const Component*> namedComponents;
    std::size_t pieces = 0;
};

GameObject& Load(const std::string& file) {
    GameObject& root = Templates::Read(file);
    TemplateState& state = StateOf(file);
    if (state.IsBeingRead || state.HasAllReferences) return root;
    RequireReferences(root, file);
    state.HasAllReferences = true;
    return root;
}

}  // namespace

GameObject& Templates::Read(const std::string& file) {
    Bundle& bundle = Bundle::Current().HolderOf(file);
    Ptr<GameObject>& known = bundle.Cache<Ptr<GameObject>>()[file];
    if (known) return *known;
    const Bundle::Scope scope(bundle);
    const std::string text = bundle.Read(file);
    // Entered before it is read, so that templates can point at each other.
    GameObject& root = World::CreatePrototype(std::filesystem::path(file).stem());
    known = &root;
    TemplateState& state = StateOf(file);
    state.IsBeingRead = true;
    try {
        const Json json = ExpandRepeats(ParseJson(text));
        bundle.CountValues(json);
        Reader(root, file).Read(json);
    } catch (const std::exception& exception) {
        state.IsBeingRead = false;
        Destroy(&root);
        throw ContentError(file, exception.what());
    }
    state.IsBeingRead = false;
    return root;
}

bool Templates::IsBase(const std::string& file) {
    return StateOf(file).IsBase;
}

GameObject& Templates::Get(const std::string& name) {
    return Load(FileOf(name));
}

bool Templates::Exists(const std::string& name) {
    return Bundle::Current().HolderOf(FileOf(name)).Has(FileOf(name));
}

GameObject& Templates::GetScene(const std::string& name) {
    return Load("scenes/" + name + ".json");
}

GameObject& Templates::Parse(std::string_view text) {
    GameObject& root = World::CreatePrototype("Object");
    Reader(root, root.Name).Read(ExpandRepeats(ParseJson(text)));
    return root;
}

bool Templates::RegisterShorthand(const std::string& key, Shorthand apply, bool isGamesOwn) {
    return Shorthands().emplace(key, KnownShorthand{apply, isGamesOwn}).second;
}

void Templates::Resolve(GameObject* root, GameObject* here, const std::string& name, const Type& type, void* handle) {
    GameObject* from = name.starts_with('/') ? root : here;
    GameObject* object = name.starts_with('@') ? &Get(name.substr(1)) : from ? from->Find(name) : nullptr;
    if (!object) throw ContentError(fmt::format("there is no object \"{}\"", name));
    if (type.SetTarget(handle, object)) return;
    for (const auto& component : object->Components())
        if (type.SetTarget(handle, component.get())) return;
    throw ContentError(fmt::format("\"{}\" has no {}", name, type.Name));
}

}  // namespace engine
