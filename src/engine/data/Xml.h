#pragma once

#include "engine/data/TypeOf.h"

// The XML form of described types, which save files use. The root is named after the type ("string", "ArrayOfItem",
// "dictionary"), fields stand in declaration order, enumerations by name. An empty optional field is left out;
// anywhere else, an empty optional is a nil element.

namespace engine {

/// UTF-8, beginning with a byte-order mark.
std::string WriteXmlText(const Type& type, const void* value);
/// Fields may come in any order; missing ones keep their values and unknown ones are passed over. Document types and
/// entities are never resolved. Throws a `ContentError` that names the place.
void ReadXmlText(std::string_view text, const Type& type, void* value);

template <class T>
std::string ToXmlText(const T& value) {
    return WriteXmlText(TypeOf<T>(), &value);
}

template <class T>
T FromXmlText(std::string_view text) {
    T value{};
    ReadXmlText(text, TypeOf<T>(), &value);
    return value;
}

}  // namespace engine
