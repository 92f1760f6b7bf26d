#include "rules/sets/MemoryRuleSet.h"

#include <fmt/format.h>

namespace game {
namespace {

/// From this stage on, a rule is as likely to look back as if no rule had done so before.
constexpr int FIRST_LATE_STAGE = 3;

const IMemoryModule& Memory(const IRuleModule& module) {
    return dynamic_cast<const IMemoryModule&>(module);
}

bool ShowsDigit(const IMemoryModule& memory, const RuleArgs& args) {
    return memory.GetDisplayDigit() == args.Get<int>("displaydigit");
}

int Labelled(const IRuleModule& module, const RuleArgs& args) {
    return Memory(module).GetIndexOfButtonLabelled(args.Get<int>("digit"));
}

int SamePosition(const IRuleModule& module, const RuleArgs& args) {
    return Memory(module).GetIndexOfButtonPressedInStage(args.Get<int>("stage"));
}

int SameLabel(const IRuleModule& module, const RuleArgs& args) {
    return Memory(module).GetIndexOfButtonWithSameLabelPressedInStage(args.Get<int>("stage"));
}

Solution AtPosition(int index, const char* ordinal) {
    return {fmt::format("MemoryButtonIndex{0}", index), fmt::format("press the button in the {0} position", ordinal),
            [index](auto&, auto&) { return index; }, fmt::format("Manual/memory.rulepress{0}position", ordinal)};
}

}  // namespace

const QueryableProperty QueryableMemoryProperty::IsDisplayDigit{"isDisplayDigit", "the display is {displaydigit}",
                                                                QueryableProperty::About(ShowsDigit)};

const Solution MemorySolutions::ButtonIndex0 = AtPosition(0, "first");
const Solution MemorySolutions::ButtonIndex1 = AtPosition(1, "second");
const Solution MemorySolutions::ButtonIndex2 = AtPosition(2, "third");
const Solution MemorySolutions::ButtonIndex3 = AtPosition(3, "fourth");
const Solution MemorySolutions::ButtonLabelled{"MemoryButtonLabelled", "press the button labeled \"{digit}\"", Labelled,
                                               "Manual/memory.rulepressbuttonlabelled"};
const Solution MemorySolutions::ButtonIndexPushedInPreviousStage{
    "MemoryButtonPushedInPreviousStage", "press the button in the same position as you pressed in stage {stage}",
    SamePosition, "Manual/memory.rulebuttonindexpushedinpreviousstage"};
const Solution MemorySolutions::ButtonLabelPushedInPreviousStage{
    "MemoryButtonLabelPushedInPreviousStage", "press the button with the same label you pressed in stage {stage}",
    SameLabel, "Manual/memory.rulepressbuttonlabelpushedinpreviousstage"};

int MemoryRuleSet::GetSolutionIndex(const IMemoryModule& module) const {
    return ExecuteRuleList(module, RulesDictionary.at(module.GetCurrentStage()));
}

void MemoryRuleSet::ButtonPushed(IMemoryModule& module, int pushed) const {
    if (pushed == GetSolutionIndex(module)) {
        module.HandleCorrectEntry();
    } else {
        module.HandleIncorrectEntry();
    }
}

void MemoryRuleSet::CacheStringValues() {
    for (const auto& [stage, rules] : RulesDictionary) {
        for (const Rule& rule : rules) rule.CacheStringValue();
    }
}

std::string MemoryRuleSet::ToString() const {
    std::string text;
    for (const auto& [stage, rules] : RulesDictionary) {
        text += fmt::format("Stage {0}:\n", stage + 1);
        for (const Rule& rule : rules) text += rule.GetSentence() + '\n';
        text += '\n';
    }
    return text;
}

MemoryRuleSet MemoryRuleSetGenerator::CreateRules(bool) {
    MemoryRuleSet ruleSet;
    for (int stage = 0; stage < MemoryRuleSet::NUM_STAGES; ++stage) {
        for (int digit = 1; digit <= MemoryRuleSet::NUM_DIGITS; ++digit) {
            ruleSet.RulesDictionary[stage].push_back(CreateRule(stage, digit));
        }
    }
    return ruleSet;
}

Rule MemoryRuleSetGenerator::CreateRule(int stage, int displayDigit) {
    Rule rule{.Queries = {{&QueryableMemoryProperty::IsDisplayDigit, {"displaydigit", displayDigit}}}};
    // Both are drawn before it is known whether the answer needs them.
    rule.SolutionArgs.Add("digit", rand.Next(1, MemoryRuleSet::NUM_DIGITS + 1));
    if (stage > 0) rule.SolutionArgs.Add("stage", rand.Next(1, stage + 1));
    rule.Solution = SelectSolution(CreateSolutionsList(stage));
    rule.Terms = {rule.Solution->Term};
    return rule;
}

std::vector<const Solution*> MemoryRuleSetGenerator::CreateSolutionsList(int stage) {
    std::vector solutions = {&MemorySolutions::ButtonIndex0, &MemorySolutions::ButtonIndex1,
                             &MemorySolutions::ButtonIndex2, &MemorySolutions::ButtonIndex3,
                             &MemorySolutions::ButtonLabelled};
    if (stage == 0) return solutions;

    solutions.push_back(stage % 2 == 1 ? &MemorySolutions::ButtonIndexPushedInPreviousStage
                                       : &MemorySolutions::ButtonLabelPushedInPreviousStage);
    if (stage >= FIRST_LATE_STAGE) solutionWeights.SetWeight(solutions.back(), 1);
    return solutions;
}

}  // namespace game
