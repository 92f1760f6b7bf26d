#pragma once

#include <any>
#include <cstdint>
#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/time/Task.h"

namespace engine {

class Object;
struct Type;

using Json = nlohmann::ordered_json;
/// Types name each other through functions, so that a record can hold a list of its own kind.
using TypeGetter = const Type& (*)();

struct Field {
    const char* Name;
    TypeGetter Type;
    void* (*In)(void* record);
};

/// An operation that content or a test runner starts by name.
struct Method {
    const char* Name;
    bool TakesArgument;
    /// Calls it. The result is the method's task, not yet started, or an empty task for a plain method.
    Task (*Call)(void* record, const std::any& argument);
};

struct Enumerator {
    const char* Name;
    std::int64_t Value;
};

/// What is known of a C++ type at run time: made by `TypeOf<T>()` from the type's one description, and walked by the
/// JSON and XML forms and by cloning. Values are passed as `void*` to a complete object of the type.
struct Type {
    enum class Kind {
        Bool,
        Integer,
        Float,
        Double,
        Text,
        Enum,
        Record,
        List,       ///< std::vector
        Map,        ///< anything with key_type and mapped_type
        Optional,   ///< std::optional, and std::shared_ptr to a record
        Reference,  ///< Ptr
        Custom,     ///< has a `JsonForm`
    };

    Kind Is;
    std::string Name;  ///< without its namespaces
    const std::type_info* Id = nullptr;
    void (*Assign)(void* target, const void* source) = nullptr;  ///< none for what cannot be copied

    // Integer and Enum
    std::int64_t (*GetNumber)(const void*) = nullptr;
    bool (*SetNumber)(void*, std::int64_t) = nullptr;  ///< false when it does not fit
    std::vector<Enumerator> Enumerators;

    // Record
    std::vector<Field> Fields;    ///< in declaration order, those of the bases first
    std::vector<Method> Methods;  ///< likewise
    std::vector<TypeGetter> Bases;
    Object* (*Create)() = nullptr;  ///< for an `Object` that can be made without arguments

    // List, Map and Optional
    TypeGetter Element = nullptr;
    TypeGetter Key = nullptr;
    void (*Clear)(void*) = nullptr;
    /// Visits the elements in order; the key is none but in a map.
    void (*ForEach)(const void*, const std::function<void(const void* key, const void* element)>&) = nullptr;
    /// Adds an element, which `fill` is given in its default state. False when a map already holds that key.
    bool (*Add)(void*, const std::function<void(void* key, void* element)>& fill) = nullptr;

    // Reference
    Object* (*GetTarget)(const void*) = nullptr;
    bool (*SetTarget)(void*, Object*) = nullptr;  ///< false when the object is of another class

    // Reference, and List of them
    bool MayBeEmpty = false;  ///< in content

    // Custom
    void (*ReadJson)(const Json&, void*) = nullptr;
    void (*WriteJson)(const void*, Json&) = nullptr;

    const Field* FindField(std::string_view name) const;
    const Method* FindMethod(std::string_view name) const;
    const Enumerator* FindEnumerator(std::string_view name) const;
    const Enumerator* FindEnumerator(std::int64_t value) const;
    /// Directly or through others; a type does not derive from itself.
    bool DerivesFrom(const Type& base) const;
};

/// A class's name as its source has it, without namespaces.
std::string SimpleNameOf(const std::type_info& id);

/// The classes that content can name, entered by `ENGINE_REGISTER` and its kin into the current `Bundle`.
class Classes {
public:
    /// Whose templates may have a class: the game's alone, also those of a stranger's bundle that comes with code, or
    /// everyone's. One that a bundle brought is for it and its children.
    enum class Users { Game, Code, All };

    static const Type* Find(std::string_view name);
    static const Type* Find(const std::type_info& id);
    static bool Register(const Type& type, Users users = Users::Game);
    static Users UsersOf(const Type& type);
    /// The name of the bundle that brought it; empty for one of the game's.
    static std::string OriginOf(const Type& type);
};

}  // namespace engine
