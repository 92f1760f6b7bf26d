#include "rules/sets/WireSequenceRuleSet.h"

#include <fmt/format.h>

#include "rules/Ordinals.h"

namespace game {
namespace {

constexpr double CUT_ABOVE = 0.55;

std::vector<std::string> TermsOf(const WireSequenceRuleSet::Table& table) {
    std::vector<std::string> terms;
    for (const std::string& letters : table) terms.push_back(WireSequenceRuleSet::GetTermForCutRule(letters));
    return terms;
}

/// "A, B or C"
std::string Enumerate(const std::string& letters) {
    if (letters.size() < 2) return letters;
    return fmt::format("{0} or {1}", fmt::join(letters.begin(), letters.end() - 1, ", "), letters.back());
}

}  // namespace

WireSequenceRuleSet::WireSequenceRuleSet(Table red, Table blue, Table black)
    : RedTerms(TermsOf(red)),
      BlueTerms(TermsOf(blue)),
      BlackTerms(TermsOf(black)),
      redWiresToSnip(std::move(red)),
      blueWiresToSnip(std::move(blue)),
      blackWiresToSnip(std::move(black)) {}

bool WireSequenceRuleSet::ShouldBeSnipped(WireColor color, int number, int to) const {
    if (number < 0 || number >= NUM_WIRES_PER_COLOUR) return false;
    return WiresToSnip(color)[number].find(static_cast<char>('A' + to)) != std::string::npos;
}

const WireSequenceRuleSet::Table& WireSequenceRuleSet::WiresToSnip(WireColor color) const {
    if (color == WireColor::black) return blackWiresToSnip;
    return color == WireColor::blue ? blueWiresToSnip : redWiresToSnip;
}

std::string WireSequenceRuleSet::GetTermForCutRule(const std::string& letters) {
    if (letters.empty()) return "Manual/wiresequence.rulenevercut";
    std::string term = "Manual/wiresequence.rulecut";
    for (const char letter : letters) term += static_cast<char>(letter - 'A' + 'a');
    return term;
}

std::string WireSequenceRuleSet::ToString() const {
    std::string text;
    for (const auto& [name, color] :
         {std::pair{"BLACK", WireColor::black}, {"BLUE", WireColor::blue}, {"RED", WireColor::red}}) {
        text += fmt::format("{0} Wires: ", name);
        for (int i = 0; i < NUM_WIRES_PER_COLOUR; ++i) {
            text += fmt::format("{0}: [{1}], ", OrdinalWord(i + 1), Enumerate(WiresToSnip(color)[i]));
        }
        text += '\n';
    }
    return text;
}

WireSequenceRuleSet WireSequenceRuleSetGenerator::CreateRules(bool useDefault) {
    if (useDefault) {
        return {{"C", "B", "A", "AC", "B", "AC", "ABC", "AB", "B"},
                {"B", "AC", "B", "A", "B", "BC", "C", "AC", "A"},
                {"ABC", "AC", "B", "AC", "B", "BC", "AB", "C", "C"}};
    }
    const auto red = DrawTable();
    const auto blue = DrawTable();
    const auto black = DrawTable();
    return {red, blue, black};
}

WireSequenceRuleSet::Table WireSequenceRuleSetGenerator::DrawTable() {
    WireSequenceRuleSet::Table table;
    for (std::string& letters : table) {
        for (int to = 0; to < WireSequenceRuleSet::NUM_LETTERS; ++to) {
            if (rand.NextDouble() > CUT_ABOVE) letters += static_cast<char>('A' + to);
        }
    }
    return table;
}

}  // namespace game
