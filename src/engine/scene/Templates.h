#pragma once

#include "engine/scene/GameObject.h"

namespace engine {

/// Reads templates and scenes into prototypes, once for each bundle. The form is told in docs/content.md.
/// Every mistake is thrown as a `ContentError` with file, object and field, unless `Bundle::Warnings` gets it.
class Templates {
public:
    /// A key of an object that stands for components or children, such as "mesh". Gets the key's value.
    using Shorthand = void (*)(GameObject& object, const Json& value);

    /// The prototype of "templates/NAME.json". One that leaves a required reference empty is refused.
    static GameObject& Get(const std::string& name);
    static bool Exists(const std::string& name);
    /// The prototype of "scenes/NAME.json", whose children are the scene's objects.
    static GameObject& GetScene(const std::string& name);
    /// The prototype of a file such as "templates/bomb/Module.json", whatever references it leaves empty.
    static GameObject& Read(const std::string& file);
    /// Whether any template that has been read begins as a copy of this file's, and so may fill in what it leaves out.
    static bool IsBase(const std::string& file);
    /// A prototype from a text, for tests and tools.
    static GameObject& Parse(std::string_view text);

    /// Shorthands apply in the order in which the object has them, before its parts and children. One that makes
    /// components of the game's own is unknown in a stranger's bundle.
    static bool RegisterShorthand(const std::string& key, Shorthand apply, bool isGamesOwn = false);

    /// Points a handle at an object, or at its first component that fits: "@name" is a template, "/a/b" a path from
    /// the root, and anything else a path from `here`.
    static void Resolve(GameObject* root, GameObject* here, const std::string& name, const Type& type, void* handle);
};

}  // namespace engine
