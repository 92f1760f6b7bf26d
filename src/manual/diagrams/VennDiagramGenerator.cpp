#include "manual/diagrams/VennDiagramGenerator.h"

#include <map>

#include "engine/data/Resources.h"
#include "engine/log/Logger.h"
#include "manual/diagrams/SVGGenerator.h"

namespace game {
namespace {

const engine::Logger vennDiagramGeneratorLog("Build");

// The sets are red, blue, symbol and LED.
const std::array<SVGGenerator::Dashes, 4> DASHES = {{{20, 10, 5, 10}, {}, {4, 7}, {10, 4}}};
constexpr std::array<float, 4> WIDTHS = {5, 6, 4, 10};
constexpr std::array LEGEND_FILES = {"venn_red.svg", "venn_blue.svg", "venn_symbol.svg", "venn_led.svg"};

const std::map<CutInstruction, std::string> TERMS = {
    {CutInstruction::Cut, "Manual/venn.symbolcut"},
    {CutInstruction::DoNotCut, "Manual/venn.symboldonotcut"},
    {CutInstruction::CutIfSerialEven, "Manual/venn.symbolserial"},
    {CutInstruction::CutIfParallelPortPresent, "Manual/venn.symbolparallel"},
    {CutInstruction::CutIfTwoOrMoreBatteriesPresent, "Manual/venn.symbolbattery"},
};

}  // namespace

void VennDiagramGenerator::SaveToSVG(const std::filesystem::path& commonImgDir,
                                     const std::filesystem::path& imgOverrideDir, const VennWireRuleSet& ruleset) {
    vennDiagramGeneratorLog.Debug("Generating localizable Venn images for {0} and line images for {1}",
                                  imgOverrideDir.string(), commonImgDir.string());

    std::array<std::string, 16> labels;
    for (size_t region = 0; region < labels.size(); ++region) {
        const auto [red, blue, symbol, led] = SVGGenerator::VENN_REGIONS[region].IsInSet;
        labels[region] = GetTerm(ruleset, {red, blue, symbol, led});
    }
    SVGGenerator diagram(800, 650);
    diagram.Draw4SetVennDiagram(labels, DASHES, WIDTHS);
    engine::WriteFile(imgOverrideDir / VENN_FOLDER / VENN_DIAGRAM_FILENAME, diagram.ToString());

    for (size_t set = 0; set < LEGEND_FILES.size(); ++set) {
        SVGGenerator legend(100, 5);
        legend.DrawVennDiagramLegendLine(DASHES[set], WIDTHS[set]);
        engine::WriteFile(commonImgDir / VENN_FOLDER / LEGEND_FILES[set], legend.ToString());
    }
}

std::string VennDiagramGenerator::GetTerm(const VennWireRuleSet& ruleset, const VennWireState& state) {
    return TERMS.at(ruleset.RuleDict.at(state));
}

}  // namespace game
