#include "engine/scene/Templates.h"

#include <fmt/format.h>

#include <map>
#include <nlohmann/json.hpp>
#include <set>

#include "engine/data/ContentError.h"
#include "engine/data/Json.h"
#include "engine/data/Repeats.h"
#include "engine/scene/Cloner.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

std::map<std::string, Ptr<GameObject>> prototypesByFile;
std::set<std::string> filesBeingRead;

std::map<std::string, Templates::Shorthand>& Shorthands() {
    static std::map<std::string, Templates::Shorthand> shorthands;
    return shorthands;
}

std::string FileOf(const std::string& name) {
    return "templates/" + name + ".json";
}

/// Builds one file's prototype: first all objects and components, then the fields, which may point anywhere in it.
class Reader {
public:
    explicit Reader(GameObject& root) : root(root) {}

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
        });
        if (json.contains("parts")) ReadParts(object, json["parts"]);
        if (json.contains("children"))
            for (const Json& child : json["children"]) ReadObject(GameObject::Create(NameIn(child), &object), child);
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
        else if (const auto shorthand = Shorthands().find(key); shorthand != Shorthands().end())
            shorthand->second(object, value);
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
        if (!type) throw ContentError(fmt::format("there is no class \"{}\"", name));

        const auto& present = object.Components();
        const auto inherited = std::ranges::find_if(present, [&](const auto& component) {
            return component->Class() == type &&
                   std::ranges::find(pendingFields, component.get(), &PendingFields::Target) == pendingFields.end();
        });
        pendingFields.push_back({inherited != present.end() ? inherited->get() : &object.AddComponent(*type), &json});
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
        if (filesBeingRead.contains(FileOf(name))) throw ContentError(name + " would contain itself");
        Cloner::CloneInto(Templates::Get(name), object);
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
    std::vector<PendingFields> pendingFields;
};

GameObject& Load(const std::string& file) {
    if (GameObject* known = prototypesByFile[file]) return *known;
    const std::string text = Resources::Read(file);
    // Entered before it is read, so that templates can point at each other.
    GameObject& root = World::CreatePrototype(std::filesystem::path(file).stem());
    prototypesByFile[file] = &root;
    filesBeingRead.insert(file);
    try {
        Reader(root).Read(ExpandRepeats(ParseJson(text)));
    } catch (const std::exception& exception) {
        filesBeingRead.erase(file);
        Destroy(&root);
        throw ContentError(file, exception.what());
    }
    filesBeingRead.erase(file);
    return root;
}

}  // namespace

GameObject& Templates::Get(const std::string& name) {
    return Load(FileOf(name));
}

bool Templates::Exists(const std::string& name) {
    return Resources::Find(FileOf(name)).has_value();
}

GameObject& Templates::GetScene(const std::string& name) {
    return Load("scenes/" + name + ".json");
}

GameObject& Templates::Parse(std::string_view text) {
    GameObject& root = World::CreatePrototype("Object");
    Reader(root).Read(ExpandRepeats(ParseJson(text)));
    return root;
}

bool Templates::RegisterShorthand(const std::string& key, Shorthand apply) {
    return Shorthands().emplace(key, apply).second;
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
