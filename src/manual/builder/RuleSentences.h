#pragma once

#include <string>
#include <string_view>

#include "engine/data/Type.h"

namespace game {

/// Cuts a text into runs of `Plain` and `Bold`, so that the words which tell one rule from the next stand out. The list
/// has those words with "|" between; where two begin alike, the longer wins. Only whole words count, except in scripts
/// that put no blank between a word and the next, or its ending.
engine::Json Stressed(std::string_view text, std::string_view list);

/// The runs of a rule's `Condition` and of its `Action`, so that the eye can run down the conditions alone. They part
/// at the line break, and without one after the last comma.
engine::Json RuleSentence(std::string_view text, std::string_view stressList);

}  // namespace game
