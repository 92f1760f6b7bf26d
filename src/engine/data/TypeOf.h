#pragma once

#include <boost/describe.hpp>
#include <boost/mp11.hpp>
#include <memory>
#include <optional>
#include <utility>

#include "engine/data/Type.h"
#include "engine/math/Color.h"
#include "engine/math/Math.h"
#include "engine/scene/Ptr.h"

/// Lets content name a described class, and lets its objects be cloned. Stands once, in the class's .cpp file, which
/// must include the classes that the described fields point to.
#define ENGINE_REGISTER(Class) \
    [[maybe_unused]] static const bool IS_REGISTERED_##Class = ::engine::Classes::Register(::engine::TypeOf<Class>())
/// The same for one that strangers' bundles may have too, so it must do no harm, whatever its fields say.
#define ENGINE_REGISTER_FOR_ALL(Class)                         \
    [[maybe_unused]] static const bool IS_REGISTERED_##Class = \
        ::engine::Classes::Register(::engine::TypeOf<Class>(), ::engine::Classes::Users::All)
/// The same for one that takes the place of the game's own, or lies over it. Only bundles that come with code have it.
#define ENGINE_REGISTER_FOR_CODE(Class)                        \
    [[maybe_unused]] static const bool IS_REGISTERED_##Class = \
        ::engine::Classes::Register(::engine::TypeOf<Class>(), ::engine::Classes::Users::Code)

namespace engine {

template <class T>
const Type& TypeOf();

/// Specialised for a type with a JSON form of its own, such as a colour, or an asset that is written as its name:
///     static void Read(const Json&, T&);   throws what is wrong; the reader adds file and place
///     static void Write(const T&, Json&);
template <class T>
struct JsonForm {};

#define ENGINE_JSON_FORM(T)                            \
    template <>                                        \
    struct JsonForm<T> {                               \
        static void Read(const Json& json, T& value);  \
        static void Write(const T& value, Json& json); \
    }

ENGINE_JSON_FORM(Vec2);
ENGINE_JSON_FORM(Vec3);  // [x, y, z], or one number for all three
ENGINE_JSON_FORM(Vec4);
ENGINE_JSON_FORM(Quat);   // Euler angles [x, y, z], or [x, y, z, w]
ENGINE_JSON_FORM(Color);  // "#rrggbb", "#rrggbbaa", [r, g, b] or [r, g, b, a]

namespace describing {

namespace bd = boost::describe;
using boost::mp11::mp_for_each;

template <class T, template <class...> class Template>
concept InstanceOf = requires(T* value) { []<class... Args>(const Template<Args...>*) {}(value); };

template <class T>
T& As(void* value) {
    return *static_cast<T*>(value);
}

template <class T>
const T& As(const void* value) {
    return *static_cast<const T*>(value);
}

using Visit = std::function<void(const void*, const void*)>;
using Fill = std::function<void(void*, void*)>;

template <class T, class Number>
void DescribeNumber(Type& type) {
    type.GetNumber = [](const void* value) { return static_cast<std::int64_t>(As<T>(value)); };
    type.SetNumber = [](void* value, std::int64_t number) {
        if (static_cast<std::int64_t>(static_cast<Number>(number)) != number) return false;
        As<T>(value) = static_cast<T>(number);
        return true;
    };
}

template <class T>
void DescribeEnum(Type& type) {
    static_assert(bd::has_describe_enumerators<T>::value, "This enumeration needs a description");
    type.Is = Type::Kind::Enum;
    DescribeNumber<T, std::underlying_type_t<T>>(type);
    mp_for_each<bd::describe_enumerators<T>>(
        [&type](auto e) { type.Enumerators.push_back({e.name, static_cast<std::int64_t>(e.value)}); });
}

template <class T, auto POINTER, class Result, class Class, class... Args>
Method DescribeMethod(const char* name, Result (Class::*)(Args...)) {
    static_assert(sizeof...(Args) <= 1, "A described method takes one argument at most");
    return {name, sizeof...(Args) == 1, [](void* record, [[maybe_unused]] const std::any& argument) -> Task {
                if constexpr (std::is_same_v<Result, Task>) {
                    return (As<T>(record).*POINTER)(std::any_cast<std::decay_t<Args>>(argument)...);
                } else {
                    (As<T>(record).*POINTER)(std::any_cast<std::decay_t<Args>>(argument)...);
                    return {};
                }
            }};
}

template <class T, auto POINTER, class Value, class Class>
Field DescribeField(const char* name, Value Class::*) {
    return {name, &TypeOf<Value>, [](void* record) -> void* { return &(As<T>(record).*POINTER); }};
}

template <class T>
void DescribeRecord(Type& type) {
    static_assert(bd::has_describe_members<T>::value, "This class needs a description");
    constexpr unsigned ALL = bd::mod_any_access | bd::mod_inherited;
    type.Is = Type::Kind::Record;
    mp_for_each<bd::describe_members<T, ALL>>([&type]<class Member>(Member) {
        type.Fields.push_back(DescribeField<T, Member::pointer>(Member::name, Member::pointer));
    });
    mp_for_each<bd::describe_members<T, ALL | bd::mod_function>>([&type]<class Member>(Member) {
        type.Methods.push_back(DescribeMethod<T, Member::pointer>(Member::name, Member::pointer));
    });
    mp_for_each<bd::describe_bases<T, bd::mod_any_access>>(
        [&type]<class Base>(Base) { type.Bases.push_back(&TypeOf<typename Base::type>); });
    if constexpr (std::is_base_of_v<Object, T> && std::is_default_constructible_v<T>)
        type.Create = []() -> Object* { return new T(); };
}

template <class T>
void DescribeList(Type& type) {
    using Element = typename T::value_type;
    type.Is = Type::Kind::List;
    type.Element = &TypeOf<Element>;
    type.Clear = [](void* list) { As<T>(list).clear(); };
    type.ForEach = [](const void* list, const Visit& visit) {
        for (const Element& element : As<T>(list)) visit(nullptr, &element);
    };
    type.Add = [](void* list, const Fill& fill) {
        Element element{};
        fill(nullptr, &element);
        As<T>(list).push_back(std::move(element));
        return true;
    };
}

template <class T>
void DescribeMap(Type& type) {
    type.Is = Type::Kind::Map;
    type.Key = &TypeOf<typename T::key_type>;
    type.Element = &TypeOf<typename T::mapped_type>;
    type.Clear = [](void* map) { As<T>(map).clear(); };
    type.ForEach = [](const void* map, const Visit& visit) {
        for (const auto& [key, element] : As<T>(map)) visit(&key, &element);
    };
    type.Add = [](void* map, const Fill& fill) {
        typename T::key_type key{};
        typename T::mapped_type element{};
        fill(&key, &element);
        return As<T>(map).emplace(std::move(key), std::move(element)).second;
    };
}

template <class T>
void DescribeOptional(Type& type) {
    using Element = std::remove_cvref_t<decltype(*std::declval<T>())>;
    type.Is = Type::Kind::Optional;
    type.Element = &TypeOf<Element>;
    type.Clear = [](void* optional) { As<T>(optional).reset(); };
    type.ForEach = [](const void* optional, const Visit& visit) {
        if (As<T>(optional)) visit(nullptr, &*As<T>(optional));
    };
    type.Add = [](void* optional, const Fill& fill) {
        if constexpr (InstanceOf<T, std::optional>) {
            fill(nullptr, &As<T>(optional).emplace());
        } else {
            const auto element = std::make_shared<Element>();
            fill(nullptr, element.get());
            As<T>(optional) = element;
        }
        return true;
    };
}

template <class Target>
void DescribeReference(Type& type, const Ptr<Target>*) {
    type.Is = Type::Kind::Reference;
    type.Name = SimpleNameOf(typeid(Target));
    type.GetTarget = [](const void* handle) -> Object* { return As<Ptr<Target>>(handle).Get(); };
    type.SetTarget = [](void* handle, Object* object) {
        Target* target = dynamic_cast<Target*>(object);
        As<Ptr<Target>>(handle) = target;
        return target || !object;
    };
}

template <class T>
void DescribeCustom(Type& type) {
    type.Is = Type::Kind::Custom;
    type.ReadJson = [](const Json& json, void* value) { JsonForm<T>::Read(json, As<T>(value)); };
    type.WriteJson = [](const void* value, Json& json) { JsonForm<T>::Write(As<T>(value), json); };
}

template <class T>
Type Describe() {
    Type type{Type::Kind::Integer, SimpleNameOf(typeid(T)), &typeid(T)};
    if constexpr (std::is_copy_assignable_v<T>)
        type.Assign = [](void* target, const void* source) { As<T>(target) = As<T>(source); };
    type.MayBeEmpty = InstanceOf<T, OptionalPtr> || InstanceOf<T, OptionalPtrs>;

    // clang-format off
    if constexpr (requires { &JsonForm<T>::Read; }) DescribeCustom<T>(type);
    else if constexpr (std::is_same_v<T, bool>) type.Is = Type::Kind::Bool;
    else if constexpr (std::is_integral_v<T>) DescribeNumber<T, T>(type);
    else if constexpr (std::is_same_v<T, float>) type.Is = Type::Kind::Float;
    else if constexpr (std::is_same_v<T, double>) type.Is = Type::Kind::Double;
    else if constexpr (std::is_same_v<T, std::string>) type.Is = Type::Kind::Text;
    else if constexpr (std::is_enum_v<T>) DescribeEnum<T>(type);
    else if constexpr (requires { typename T::mapped_type; }) DescribeMap<T>(type);
    else if constexpr (InstanceOf<T, std::vector>) DescribeList<T>(type);
    else if constexpr (InstanceOf<T, std::optional> || InstanceOf<T, std::shared_ptr>) DescribeOptional<T>(type);
    else if constexpr (InstanceOf<T, Ptr>) DescribeReference(type, static_cast<T*>(nullptr));
    else DescribeRecord<T>(type);
    // clang-format on
    return type;
}

}  // namespace describing

/// The run-time description of a type.
template <class T>
const Type& TypeOf() {
    static const Type type = describing::Describe<T>();
    return type;
}

}  // namespace engine
