#pragma once

#include "engine/data/Json.h"

namespace game {

/// Describes a record member by member, whatever JSON form it has of its own. A form that is built on the converter
/// below would otherwise ask itself without end.
template <class T>
struct NoTypeConverterContractResolver {
    static_assert(boost::describe::has_describe_members<T>::value, "Only a described record has members");

    static engine::Type CreateContract() {
        engine::Type contract{engine::Type::Kind::Record, engine::SimpleNameOf(typeid(T)), &typeid(T)};
        engine::describing::DescribeRecord<T>(contract);
        return contract;
    }
};

/// Turns a record into its own JSON text and back, for places that take only text. It is the text by which the JSON
/// form keys a map of such records.
template <class T>
class GenericJsonTypeConverter {
public:
    static std::string ConvertTo(const T& value) { return engine::WriteJsonText(Contract(), &value); }

    /// Missing members keep their defaults, and unknown ones are passed over. Throws on anything else.
    static T ConvertFrom(std::string_view text) {
        T value{};
        engine::ReadJsonText(text, Contract(), &value, {.SkipsUnknownFields = true});
        return value;
    }

private:
    static const engine::Type& Contract() {
        static const engine::Type contract = NoTypeConverterContractResolver<T>::CreateContract();
        return contract;
    }
};

}  // namespace game
