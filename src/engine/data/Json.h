#pragma once

#include "engine/data/Resources.h"
#include "engine/data/TypeOf.h"

// The JSON form of described types: records as objects, enumerations by name, an empty optional as null. A map is an
// object; a key that is no text or enumeration stands as its own JSON text. Include <nlohmann/json.hpp>, which is slow
// to compile, only where a document is taken apart by hand.

namespace engine {

struct JsonReading {
    /// Content refuses a member that its record lacks; texts from elsewhere may have it passed over.
    bool SkipsUnknownFields = false;
    /// Points a `Ptr` at what a text names. Without it, only templates ("@name") can be named.
    std::function<void(const std::string& name, const Type& type, void* handle)> Resolve;
};

/// Comments are allowed. Throws with line and column, and for a document that is absurdly long or deep.
Json ParseJson(std::string_view text);

/// Members that are missing keep their values. Throws a `ContentError` that names the field.
void ReadJson(const Json& json, const Type& type, void* value, const JsonReading& reading = {});
/// The same for a member of that name, which may be missing.
void ReadJsonMember(const Json& object, const char* name, const Type& type, void* value);
void ReadJsonText(std::string_view text, const Type& type, void* value, const JsonReading& reading = {});
void ReadJsonResource(const std::string& name, const Type& type, void* value);
void WriteJson(const Type& type, const void* value, Json& json);
/// On one line without blanks when the indent is negative.
std::string WriteJsonText(const Type& type, const void* value, int indent = -1);

template <class T>
T FromJson(const Json& json, const JsonReading& reading = {}) {
    T value{};
    ReadJson(json, TypeOf<T>(), &value, reading);
    return value;
}

template <class T>
T ReadMember(const Json& object, const char* name, T value) {
    ReadJsonMember(object, name, TypeOf<T>(), &value);
    return value;
}

template <class T>
T FromJsonText(std::string_view text, const JsonReading& reading = {}) {
    T value{};
    ReadJsonText(text, TypeOf<T>(), &value, reading);
    return value;
}

/// Reads the resource of this name, which is given without ".json".
template <class T>
T LoadJson(const std::string& name) {
    T value{};
    ReadJsonResource(name, TypeOf<T>(), &value);
    return value;
}

template <class T>
std::string ToJsonText(const T& value, int indent = -1) {
    return WriteJsonText(TypeOf<T>(), &value, indent);
}

}  // namespace engine
