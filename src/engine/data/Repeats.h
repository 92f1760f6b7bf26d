#pragma once

#include "engine/data/Type.h"

namespace engine {

/// Writes out what a document says with "for" and "each", in the form that docs/content.md tells. Throws a
/// `ContentError` for a repeat that is malformed, or that would make more than any template needs.
Json ExpandRepeats(const Json& document);

}  // namespace engine
