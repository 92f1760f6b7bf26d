#include "rules/logic/QueryableProperty.h"

#include "rules/logic/WidgetRules.h"

namespace game {

const QueryableProperty QueryableProperty::IsSerialNumberOdd{
    .Name = "isSerialNumberOdd",
    .Text = "the last digit of the serial number is odd",
    .QueryFunc = [](auto& module, auto&) { return !IsLastDigitEven(module.BombFacts().GetSerialNumber()); },
    .CompoundQueryOnly = true};

const QueryableProperty QueryableProperty::DoesSerialNumberStartWithLetter{
    .Name = "doesSerialNumberStartWithLetter",
    .Text = "the serial number starts with a letter",
    .QueryFunc = [](auto& module, auto&) { return StartsWithLetter(module.BombFacts().GetSerialNumber()); },
    .CompoundQueryOnly = true};

const QueryableProperty QueryableProperty::Otherwise{.Name = "otherwise", .QueryFunc = Always};

const QueryableProperty QueryableProperty::MoreThanXBatteries{
    .Name = "moreThanXBatteries",
    .Text = "there {batteryCount:is;are} more than {batteryCount} {batteryCount:battery;batteries} on the bomb",
    .QueryFunc = [](const IRuleModule& module, const RuleArgs& args) {
        return module.BombFacts().GetTotalBatteries() > args.Get<int>("batteryCount");
    }};

const QueryableProperty QueryableProperty::IndicatorXLit{
    .Name = "indicatorXLit",
    .Text = "there is a lit indicator with label {label}",
    .QueryFunc = [](const IRuleModule& module, const RuleArgs& args) {
        return module.BombFacts().HasLitIndicator(args.Get<std::string>("label"));
    }};

}  // namespace game
