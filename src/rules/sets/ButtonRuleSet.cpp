#include "rules/sets/ButtonRuleSet.h"

#include <fmt/format.h>

#include "engine/data/Enums.h"
#include "rules/logic/WidgetRules.h"

namespace game {
namespace {

constexpr int RIGHT = 0;
constexpr int WRONG = 1;
constexpr int NUM_INDICATOR_QUERIES = 3;
constexpr int MAX_HOLD_RULES = 3;  // before the fallback

const IButtonModule& Button(const IRuleModule& module) {
    return dynamic_cast<const IButtonModule&>(module);
}

bool HasColor(const IButtonModule& button, const RuleArgs& args) {
    return button.GetButtonColor() == args.Get<ButtonColor>("color");
}

bool HasInstruction(const IButtonModule& button, const RuleArgs& args) {
    return button.GetButtonInstruction() == args.Get<ButtonInstruction>("instruction");
}

bool HasStripColor(const IButtonModule& button, const RuleArgs& args) {
    return button.GetIndicatorColor() == args.Get<BigButtonLEDColor>("color");
}

Solution MakeRelease(char digit) {
    return {fmt::format("ButtonRelease{0}", digit),
            fmt::format("release when the countdown timer has a {0} in any position.", digit),
            [digit](const IRuleModule& module, const RuleArgs&) {
                return Button(module).GetTimerText().find(digit) != std::string::npos ? RIGHT : WRONG;
            }};
}

template <class Enum>
std::vector<Query> QueryPerValue(const QueryableProperty& property, const char* argument) {
    std::vector<Query> queries;
    for (const Enum value : engine::ValuesOf<Enum>()) queries.push_back({&property, {argument, value}});
    return queries;
}

void WriteSentences(ButtonRuleSet& ruleSet) {
    for (int number = 1; Rule & rule : ruleSet.RuleList) {
        rule.Terms = {fmt::format("Manual/bigbutton.rule{0}", number++)};
        rule.CachedStringValue = rule.GetSentence();
    }
    for (int number = 1; Rule & rule : ruleSet.HoldRuleList) {
        rule.Terms = {fmt::format("Manual/bigbutton.holdrulecolor{0}", number),
                      fmt::format("Manual/bigbutton.holdrulerelease{0}", number)};
        rule.CachedStringValue = fmt::format("{0} {1}", rule.GetQueryString(), rule.GetSolutionString());
        ++number;
    }
}

}  // namespace

const QueryableProperty QueryableButtonProperty::IsButtonColor{"isButtonColor", "the button is {color}",
                                                               QueryableProperty::About(HasColor)};
const QueryableProperty QueryableButtonProperty::IsButtonInstruction{
    "isButtonInstruction", "the button says \"{instruction}\"", QueryableProperty::About(HasInstruction)};
const QueryableProperty QueryableButtonProperty::IsIndicatorColor{
    "isIndicatorColor", "{color} strip:", QueryableProperty::About(HasStripColor)};
const QueryableProperty QueryableButtonProperty::IndicatorOtherwise{
    "otherwiseIndicator", "Any other color strip:", QueryableProperty::Always};
const QueryableProperty QueryableButtonProperty::ButtonOtherwise{"otherwiseButton", "none of the above apply",
                                                                 QueryableProperty::Always};

const Solution ButtonSolutions::Press{"ButtonPress", "press and immediately release the button",
                                      [](auto& module, auto&) { return Button(module).IsHolding() ? WRONG : RIGHT; }};
const Solution ButtonSolutions::Hold{"ButtonHold", "hold the button and refer to \"Releasing a Held Button\"",
                                     [](auto& module, auto&) { return Button(module).IsHolding() ? RIGHT : WRONG; }};

const Solution& ButtonSolutions::ReleaseOnTimerText(int digit) {
    static const std::vector<Solution> releases = [] {
        std::vector<Solution> made;
        for (char character = '0'; character <= '9'; ++character) made.push_back(MakeRelease(character));
        return made;
    }();
    return releases.at(digit);
}

bool ButtonRuleSet::ButtonReleased(const IButtonModule& module) const {
    const bool isRightAction = ExecuteRuleList(module, RuleList) == RIGHT;
    const bool isRightMoment = ExecuteRuleList(module, HoldRuleList) == RIGHT;
    return isRightAction && (isRightMoment || !module.IsHolding());
}

std::string ButtonRuleSet::ToString() const {
    std::string text = "Initial rules\n";
    for (const Rule& rule : RuleList) text += rule.GetSentence() + '\n';
    text += "\nOn Hold Rules\n";
    for (const Rule& rule : HoldRuleList) text += rule.GetSentence() + '\n';
    return text;
}

ButtonRuleSet ButtonRuleSetGenerator::CreateRules(bool) {
    ButtonRuleSet ruleSet;
    ruleSet.RuleList = CreateInitialRules();
    ruleSet.HoldRuleList = CreateHoldRules();
    WriteSentences(ruleSet);
    return ruleSet;
}

std::vector<Rule> ButtonRuleSetGenerator::CreateInitialRules() {
    auto primary = QueryPerValue<ButtonColor>(QueryableButtonProperty::IsButtonColor, "color");
    for (const int count : {1, 2}) primary.push_back({&QueryableProperty::MoreThanXBatteries, {"batteryCount", count}});

    auto secondary = QueryPerValue<ButtonInstruction>(QueryableButtonProperty::IsButtonInstruction, "instruction");
    for (int i = 0; i < NUM_INDICATOR_QUERIES; ++i) {
        const std::string label = INDICATOR_LABELS.at(rand.Next(std::ssize(INDICATOR_LABELS)));
        secondary.push_back({&QueryableProperty::IndicatorXLit, {"label", label}});
    }

    solutionWeights.SetWeight(&ButtonSolutions::Press, 0.1f);
    std::vector<Rule> rules;
    while (!primary.empty()) {
        Rule& rule = rules.emplace_back();
        rule.Queries.push_back(TakeRandom(primary));
        if (rand.Next(2) == 1) rule.Queries.push_back(TakeRandom(secondary));
        rule.Solution = SelectSolution({&ButtonSolutions::Hold, &ButtonSolutions::Press});
    }
    rules.push_back({.Queries = {{&QueryableButtonProperty::ButtonOtherwise}}, .Solution = &ButtonSolutions::Hold});
    return rules;
}

std::vector<Rule> ButtonRuleSetGenerator::CreateHoldRules() {
    auto strips = QueryPerValue<BigButtonLEDColor>(QueryableButtonProperty::IsIndicatorColor, "color");
    std::vector<Rule> rules(MAX_HOLD_RULES);
    for (Rule& rule : rules) {
        rule.Queries.push_back(TakeRandom(strips));
        rule.Solution = SelectRelease();
    }
    rules.push_back({.Queries = {{&QueryableButtonProperty::IndicatorOtherwise}}, .Solution = SelectRelease()});
    return rules;
}

const Solution* ButtonRuleSetGenerator::SelectRelease() {
    std::vector<const Solution*> releases;
    for (const int digit : {5, 1, 2, 3, 4}) releases.push_back(&ButtonSolutions::ReleaseOnTimerText(digit));
    solutionWeights.Clear();  // a digit does not become rarer by being picked
    return SelectSolution(releases);
}

}  // namespace game
