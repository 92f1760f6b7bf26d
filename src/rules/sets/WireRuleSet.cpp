#include "rules/sets/WireRuleSet.h"

#include "engine/data/Enums.h"
#include "engine/log/Logger.h"

namespace game {
namespace {

const engine::Logger wireRuleSetLog("Rules.WireSet");

/// In the order in which they are drawn from, after those about the serial number.
const std::array WIRE_PROPERTIES = {
    &QueryableWireProperty::IsExactlyOneColorWire, &QueryableWireProperty::IsExactlyZeroColorWire,
    &QueryableWireProperty::LastWireIsColor, &QueryableWireProperty::MoreThanOneColorWire};

const IWireModule& Wires(const IRuleModule& module) {
    return dynamic_cast<const IWireModule&>(module);
}

WireColor ColorOf(const RuleArgs& args) {
    return args.Get<WireColor>("color");
}

int FirstOfColor(const IRuleModule& module, const RuleArgs& args) {
    return Wires(module).GetFirstIndexOfColor(ColorOf(args));
}

int LastOfColor(const IRuleModule& module, const RuleArgs& args) {
    return Wires(module).GetLastIndexOfColor(ColorOf(args));
}

bool HasExactlyOne(const IWireModule& wires, const RuleArgs& args) {
    return wires.GetColorCount(ColorOf(args)) == 1;
}

bool HasMoreThanOne(const IWireModule& wires, const RuleArgs& args) {
    return wires.GetColorCount(ColorOf(args)) > 1;
}

bool HasNone(const IWireModule& wires, const RuleArgs& args) {
    return wires.GetColorCount(ColorOf(args)) == 0;
}

bool EndsWith(const IWireModule& wires, const RuleArgs& args) {
    return wires.GetColorOfWireIndex(wires.WireCount() - 1) == ColorOf(args);
}

std::vector<const QueryableProperty*> PossibleProperties(bool isFirstQuery, int availableWires) {
    std::vector<const QueryableProperty*> possible = {&QueryableProperty::DoesSerialNumberStartWithLetter,
                                                      &QueryableProperty::IsSerialNumberOdd};
    for (const QueryableWireProperty* property : WIRE_PROPERTIES) {
        if (property->WiresInvolvedInQuery <= availableWires) possible.push_back(property);
    }
    std::erase_if(possible,
                  [&](const QueryableProperty* property) { return isFirstQuery && property->CompoundQueryOnly; });
    return possible;
}

const QueryableWireProperty* AsWireProperty(const QueryableProperty* property) {
    const auto found = std::ranges::find(WIRE_PROPERTIES, property);
    return found == WIRE_PROPERTIES.end() ? nullptr : *found;
}

std::vector<const Solution*> PossibleSolutions(int wireCount, const Rule& rule) {
    std::vector possible = {&WireSolutions::WireIndex0, &WireSolutions::WireIndex1, &WireSolutions::WireLast,
                            &WireSolutions::WireIndex2, &WireSolutions::WireIndex3, &WireSolutions::WireIndex4};
    possible.resize(wireCount);
    for (const Query& query : rule.Queries) {
        std::ranges::copy(query.Property->AdditionalSolutions, std::back_inserter(possible));
    }
    return possible;
}

void WriteSentences(int wireCount, std::vector<Rule>& rules) {
    for (std::size_t i = 0; i < rules.size(); ++i) {
        Rule& rule = rules[i];
        rule.Terms.push_back(fmt::format("Manual/wires.{0}wiresrule_{1}", wireCount, i + 1));
        if (i == 0) {
            rule.CachedStringValue = rule.GetSentence();
        } else if (i + 1 < rules.size()) {
            rule.CachedStringValue =
                fmt::format("Otherwise, if {0}, {1}.", rule.GetQueryString(), rule.GetSolutionString());
        } else {
            rule.CachedStringValue = fmt::format("Otherwise, {0}.", rule.GetSolutionString());
        }
    }
}

}  // namespace

const Solution WireSolutions::WireIndex0{"WireSetIndex0", "cut the first wire", [](auto&, auto&) { return 0; }};
const Solution WireSolutions::WireIndex1{"WireSetIndex1", "cut the second wire", [](auto&, auto&) { return 1; }};
const Solution WireSolutions::WireIndex2{"WireSetIndex2", "cut the third wire", [](auto&, auto&) { return 2; }};
const Solution WireSolutions::WireIndex3{"WireSetIndex3", "cut the fourth wire", [](auto&, auto&) { return 3; }};
const Solution WireSolutions::WireIndex4{"WireSetIndex4", "cut the fifth wire", [](auto&, auto&) { return 4; }};
const Solution WireSolutions::WireLast{"WireSetLast", "cut the last wire",
                                       [](auto& module, auto&) { return Wires(module).WireCount() - 1; }};
const Solution WireSolutions::WireColorExactlyOne{"WireSetColorExactlyOne", "cut the {color} wire", FirstOfColor};
const Solution WireSolutions::WireColorCutFirst{"WireSetColorCutFirst", "cut the first {color} wire", FirstOfColor};
const Solution WireSolutions::WireColorCutLast{"WireSetColorCutLast", "cut the last {color} wire", LastOfColor};

const QueryableWireProperty QueryableWireProperty::IsExactlyOneColorWire{
    {.Name = "isExactlyOneColorWire",
     .Text = "there is exactly one {color} wire",
     .QueryFunc = About(HasExactlyOne),
     .AdditionalSolutions = {&WireSolutions::WireColorExactlyOne}},
    true,
    1};
const QueryableWireProperty QueryableWireProperty::MoreThanOneColorWire{
    {.Name = "isMoreThanOneColorWire",
     .Text = "there is more than one {color} wire",
     .QueryFunc = About(HasMoreThanOne),
     .AdditionalSolutions = {&WireSolutions::WireColorCutFirst, &WireSolutions::WireColorCutLast}},
    true,
    2};
const QueryableWireProperty QueryableWireProperty::IsExactlyZeroColorWire{
    {"isExactlyZeroColorWire", "there are no {color} wires", About(HasNone)}, false, 0};
const QueryableWireProperty QueryableWireProperty::LastWireIsColor{
    {"isLastWireColor", "the last wire is {color}", About(EndsWith)}, true, 1};

int IWireModule::GetColorCount(WireColor color) const {
    int count = 0;
    for (int i = 0; i < WireCount(); ++i) count += GetColorOfWireIndex(i) == color;
    wireRuleSetLog.Debug("There are {0} {1} wires.", count, engine::NameOf(color));
    return count;
}

int IWireModule::GetFirstIndexOfColor(WireColor color) const {
    for (int i = 0; i < WireCount(); ++i) {
        if (GetColorOfWireIndex(i) == color) return i;
    }
    wireRuleSetLog.Debug("Tried to get index of Color {0} wire, but none exists.", engine::NameOf(color));
    return -1;
}

int IWireModule::GetLastIndexOfColor(WireColor color) const {
    for (int i = WireCount() - 1; i >= 0; --i) {
        if (GetColorOfWireIndex(i) == color) return i;
    }
    return -1;
}

int WireRuleSet::GetSolutionIndex(const IWireModule& module) const {
    return ExecuteRuleList(module, RulesDictionary.at(module.WireCount()));
}

std::string WireRuleSet::ToString() const {
    std::string text;
    for (const auto& [wireCount, rules] : RulesDictionary) {
        text += fmt::format("{0} wires:\n", wireCount);
        for (const Rule& rule : rules) text += rule.ToString() + '\n';
        text += '\n';
    }
    return text;
}

WireRuleSet WireRuleSetGenerator::CreateRules(bool) {
    WireRuleSet ruleSet;
    for (int wireCount = WireRuleSet::MIN_WIRES; wireCount <= WireRuleSet::MAX_WIRES; ++wireCount) {
        ruleSet.RulesDictionary[wireCount] = CreateRuleList(wireCount);
    }
    return ruleSet;
}

std::vector<Rule> WireRuleSetGenerator::CreateRuleList(int wireCount) {
    queryPropertyWeights.Clear();
    solutionWeights.Clear();
    std::vector<Rule> rules(GetNumRules());
    for (Rule& rule : rules) rule = CreateRule(wireCount);
    SortWithComparison(rules,
                       [](const Rule& a, const Rule& b) { return std::ssize(b.Queries) - std::ssize(a.Queries); });

    Rule& closing = rules.emplace_back(Rule{.Queries = {{&QueryableProperty::Otherwise}}});
    const std::vector<const Solution*> possible = PossibleSolutions(wireCount, closing);
    closing.Solution = possible.at(rand.Next(0, std::ssize(possible)));

    WriteSentences(wireCount, rules);
    return rules;
}

Rule WireRuleSetGenerator::CreateRule(int wireCount) {
    std::vector<WireColor> colors = engine::ValuesOf<WireColor>();
    std::vector<WireColor> solutionColors;
    int availableWires = wireCount - 1;

    Rule rule;
    const int numQueries = GetNumQueriesForRule();
    for (int i = 0; i < numQueries; ++i) {
        Query& query = rule.Queries.emplace_back();
        query.Property = SelectQueryableProperty(PossibleProperties(i == 0, availableWires));
        const QueryableWireProperty* wireProperty = AsWireProperty(query.Property);
        if (!wireProperty) continue;

        availableWires -= wireProperty->WiresInvolvedInQuery;
        const WireColor color = TakeRandom(colors);
        query.Args.Add("color", color);
        if (wireProperty->ColorAvailableForSolution) solutionColors.push_back(color);
    }

    rule.Solution = SelectSolution(PossibleSolutions(wireCount, rule));
    // Drawn even for an answer that names no colour.
    if (!solutionColors.empty())
        rule.SolutionArgs.Add("color", solutionColors.at(rand.Next(0, std::ssize(solutionColors))));
    return rule;
}

}  // namespace game
