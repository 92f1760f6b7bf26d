#pragma once

#include <filesystem>
#include <string>

#include "rules/sets/VennWireRuleSet.h"

namespace game {

/// Writes the diagram of the complicated wires, which depends on the edition, and its legend, which does not.
class VennDiagramGenerator {
public:
    static constexpr const char* VENN_FOLDER = "venn";
    static constexpr const char* VENN_DIAGRAM_FILENAME = "venndiagram.svg";

    /// Throws when a file cannot be written.
    static void SaveToSVG(const std::filesystem::path& commonImgDir, const std::filesystem::path& imgOverrideDir,
                          const VennWireRuleSet& ruleset);
    /// The term of the letter that tells what to do with such a wire.
    static std::string GetTerm(const VennWireRuleSet& ruleset, const VennWireState& state);
};

}  // namespace game
