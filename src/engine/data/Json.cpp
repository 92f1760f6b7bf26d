#include "engine/data/Json.h"

#include <fmt/format.h>

#include <nlohmann/json.hpp>

#include "engine/data/ContentError.h"
#include "engine/scene/Templates.h"

namespace engine {
namespace {

using describing::As;
using Kind = Type::Kind;

void Expect(bool holds, const char* wanted, const Json& json) {
    if (!holds) throw ContentError(fmt::format("expected {}, found {:.40}", wanted, json.dump()));
}

bool IsFloat(const Json& json) {
    return json.is_number() && !(std::abs(json.get<double>()) > std::numeric_limits<float>::max());
}

/// Beyond what fits, a number without a sign would come out as another.
bool IsWhole(const Json& json) {
    return json.is_number_integer() && !(json.is_number_unsigned() && json.get<std::uint64_t>() > INT64_MAX);
}

std::vector<float> Numbers(const Json& json, std::size_t fewest, std::size_t most, const char* wanted) {
    Expect(json.is_array() && json.size() >= fewest && json.size() <= most, wanted, json);
    Expect(std::all_of(json.begin(), json.end(), IsFloat), wanted, json);
    return json.get<std::vector<float>>();
}

/// The double that prints as the float does: 0.1, not 0.10000000149.
double Shortest(float value) {
    return std::isfinite(value) ? Json::parse(fmt::format("{}", value)).get<double>() : value;
}

bool IsWrittenAsText(const Type& type) {
    return type.Is == Kind::Text || type.Is == Kind::Enum;
}

void ReadEnum(const Json& json, const Type& type, void* value) {
    const Enumerator* found = json.is_string() ? type.FindEnumerator(json.get<std::string>())
                              : IsWhole(json)  ? type.FindEnumerator(json.get<std::int64_t>())
                                               : nullptr;
    if (!found) throw ContentError(fmt::format("{} has no value {}", type.Name, json.dump()));
    type.SetNumber(value, found->Value);
}

void ReadRecord(const Json& json, const Type& type, void* record, const JsonReading& reading) {
    Expect(json.is_object(), "an object", json);
    for (const auto& [name, member] : json.items()) {
        if (const Field* field = type.FindField(name))
            At(name, [&] { ReadJson(member, field->Type(), field->In(record), reading); });
        else if (!reading.SkipsUnknownFields)
            throw ContentError(fmt::format("{} has no field \"{}\"", type.Name, name));
    }
}

void ReadList(const Json& json, const Type& type, void* list, const JsonReading& reading) {
    Expect(json.is_array(), "a list", json);
    type.Clear(list);
    for (std::size_t i = 0; i < json.size(); ++i) {
        const auto fill = [&](void*, void* element) { ReadJson(json[i], type.Element(), element, reading); };
        At(fmt::format("[{}]", i), [&] { type.Add(list, fill); });
    }
}

void ReadMap(const Json& json, const Type& type, void* map, const JsonReading& reading) {
    Expect(json.is_object(), "an object", json);
    type.Clear(map);
    for (const auto& [name, member] : json.items()) {
        const auto fill = [&](void* key, void* element) {
            ReadJson(IsWrittenAsText(type.Key()) ? Json(name) : ParseJson(name), type.Key(), key, reading);
            ReadJson(member, type.Element(), element, reading);
        };
        if (!At(name, [&] { return type.Add(map, fill); })) throw ContentError(name, "this key stands twice");
    }
}

void ReadReference(const Json& json, const Type& type, void* handle, const JsonReading& reading) {
    if (json.is_null()) {
        type.SetTarget(handle, nullptr);
        return;
    }
    Expect(json.is_string(), "a path or a template's name", json);
    if (reading.Resolve)
        reading.Resolve(json.get<std::string>(), type, handle);
    else
        Templates::Resolve(nullptr, nullptr, json.get<std::string>(), type, handle);
}

void WriteMap(const Type& type, const void* map, Json& json) {
    json = Json::object();
    type.ForEach(map, [&](const void* key, const void* element) {
        Json name;
        WriteJson(type.Key(), key, name);
        WriteJson(type.Element(), element, json[name.is_string() ? name.get<std::string>() : name.dump()]);
    });
}

}  // namespace

void ReadJson(const Json& json, const Type& type, void* value, const JsonReading& reading) {
    switch (type.Is) {
        case Kind::Bool:
            Expect(json.is_boolean(), "true or false", json);
            As<bool>(value) = json.get<bool>();
            break;
        case Kind::Integer:
            Expect(IsWhole(json) && type.SetNumber(value, json.get<std::int64_t>()), "a whole number", json);
            break;
        case Kind::Float:
            Expect(IsFloat(json), "a number", json);
            As<float>(value) = json.get<float>();
            break;
        case Kind::Double:
            Expect(json.is_number(), "a number", json);
            As<double>(value) = json.get<double>();
            break;
        case Kind::Text:
            Expect(json.is_string(), "a text", json);
            As<std::string>(value) = json.get<std::string>();
            break;
        case Kind::Optional:
            type.Clear(value);
            if (json.is_null()) break;
            type.Add(value, [&](void*, void* element) { ReadJson(json, type.Element(), element, reading); });
            break;
        case Kind::Enum: ReadEnum(json, type, value); break;
        case Kind::Record: ReadRecord(json, type, value, reading); break;
        case Kind::List: ReadList(json, type, value, reading); break;
        case Kind::Map: ReadMap(json, type, value, reading); break;
        case Kind::Reference: ReadReference(json, type, value, reading); break;
        case Kind::Custom: type.ReadJson(json, value); break;
    }
}

void ReadJsonMember(const Json& object, const char* name, const Type& type, void* value) {
    Expect(object.is_object(), "an object", object);
    if (object.contains(name)) At(name, [&] { ReadJson(object[name], type, value); });
}

void ReadJsonText(std::string_view text, const Type& type, void* value, const JsonReading& reading) {
    ReadJson(ParseJson(text), type, value, reading);
}

void ReadJsonResource(const std::string& name, const Type& type, void* value) {
    const std::string file = name + ".json";
    const std::string text = Resources::Read(file);
    At(file, [&] { ReadJsonText(text, type, value); });
}

void WriteJson(const Type& type, const void* value, Json& json) {
    switch (type.Is) {
        case Kind::Bool: json = As<bool>(value); break;
        case Kind::Integer: json = type.GetNumber(value); break;
        case Kind::Float: json = Shortest(As<float>(value)); break;
        case Kind::Double: json = As<double>(value); break;
        case Kind::Text: json = As<std::string>(value); break;
        case Kind::Enum: {
            const Enumerator* named = type.FindEnumerator(type.GetNumber(value));
            json = named ? Json(named->Name) : Json(type.GetNumber(value));
            break;
        }
        case Kind::Record:
            json = Json::object();
            for (const Field& field : type.Fields)
                WriteJson(field.Type(), field.In(const_cast<void*>(value)), json[field.Name]);
            break;
        case Kind::List:
            json = Json::array();
            type.ForEach(value, [&](auto, const void* item) { WriteJson(type.Element(), item, json.emplace_back()); });
            break;
        case Kind::Optional:
            json = nullptr;
            type.ForEach(value, [&](auto, const void* element) { WriteJson(type.Element(), element, json); });
            break;
        case Kind::Map: WriteMap(type, value, json); break;
        case Kind::Custom: type.WriteJson(value, json); break;
        case Kind::Reference: throw std::logic_error("A handle to a " + type.Name + " cannot be written as JSON");
    }
}

std::string WriteJsonText(const Type& type, const void* value, int indent) {
    Json json;
    WriteJson(type, value, json);
    return json.dump(indent);
}

void JsonForm<Vec2>::Read(const Json& json, Vec2& value) {
    const auto parts = Numbers(json, 2, 2, "[x, y]");
    value = {parts[0], parts[1]};
}

void JsonForm<Vec2>::Write(const Vec2& value, Json& json) {
    json = {Shortest(value.x), Shortest(value.y)};
}

void JsonForm<Vec3>::Read(const Json& json, Vec3& value) {
    const auto parts = IsFloat(json) ? std::vector(3, json.get<float>()) : Numbers(json, 3, 3, "[x, y, z]");
    value = {parts[0], parts[1], parts[2]};
}

void JsonForm<Vec3>::Write(const Vec3& value, Json& json) {
    json = {Shortest(value.x), Shortest(value.y), Shortest(value.z)};
}

void JsonForm<Vec4>::Read(const Json& json, Vec4& value) {
    const auto parts = Numbers(json, 4, 4, "[x, y, z, w]");
    value = {parts[0], parts[1], parts[2], parts[3]};
}

void JsonForm<Vec4>::Write(const Vec4& value, Json& json) {
    json = {Shortest(value.x), Shortest(value.y), Shortest(value.z), Shortest(value.w)};
}

void JsonForm<Quat>::Read(const Json& json, Quat& value) {
    const auto parts = Numbers(json, 3, 4, "three angles or [x, y, z, w]");
    value = parts.size() == 3 ? Euler(parts[0], parts[1], parts[2])
                              : glm::normalize(Quat(parts[3], parts[0], parts[1], parts[2]));
}

void JsonForm<Quat>::Write(const Quat& value, Json& json) {
    JsonForm<Vec4>::Write({value.x, value.y, value.z, value.w}, json);
}

void JsonForm<Color>::Read(const Json& json, Color& value) {
    if (const auto parsed = json.is_string() ? Color::Parse(json.get<std::string>()) : std::nullopt) {
        value = *parsed;
        return;
    }
    const auto parts = Numbers(json, 3, 4, "a colour such as \"#ff8000\" or [1, 0.5, 0]");
    value = {parts[0], parts[1], parts[2], parts.size() == 4 ? parts[3] : 1};
}

void JsonForm<Color>::Write(const Color& value, Json& json) {
    JsonForm<Vec4>::Write({value.R, value.G, value.B, value.A}, json);
}

}  // namespace engine
