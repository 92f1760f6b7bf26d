#pragma once

#include <boost/describe.hpp>
#include <boost/mp11.hpp>
#include <optional>
#include <string>
#include <vector>

// For enumerations made with BOOST_DEFINE_ENUM_CLASS, or described with BOOST_DESCRIBE_ENUM or _NESTED_ENUM.

namespace engine {

/// The value's name, or its number when it has none.
template <class Enum>
std::string NameOf(Enum value) {
    const char* name = boost::describe::enum_to_string(value, nullptr);
    return name ? name : std::to_string(static_cast<long long>(value));
}

template <class Enum>
std::optional<Enum> ParseEnum(const std::string& name) {
    Enum value{};
    return boost::describe::enum_from_string(name.c_str(), value) ? std::optional(value) : std::nullopt;
}

/// All values in declaration order.
template <class Enum>
std::vector<Enum> ValuesOf() {
    std::vector<Enum> values;
    boost::mp11::mp_for_each<boost::describe::describe_enumerators<Enum>>([&](auto e) { values.push_back(e.value); });
    return values;
}

}  // namespace engine
