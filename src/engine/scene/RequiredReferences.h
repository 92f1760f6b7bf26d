#pragma once

#include <string>

namespace engine {

class GameObject;

/// Throws a `ContentError` with a line for each described `Ptr`, on or below the object, that is empty, and for each
/// list of them that is. `OptionalPtr` and `OptionalPtrs` may be.
void RequireReferences(const GameObject& root, const std::string& file);

}  // namespace engine
