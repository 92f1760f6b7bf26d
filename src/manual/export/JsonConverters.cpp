#include "manual/export/JsonConverters.h"

#include <fmt/format.h>

#include <nlohmann/json.hpp>

#include "engine/data/Enums.h"
#include "rules/BombRules.h"

namespace game {
namespace {

using engine::Json;

/// In the order of the alternatives of `RuleArg`.
constexpr std::array<std::string_view, std::variant_size_v<RuleArg>> ARG_TYPES = {
    "int", "string", "WireColor", "ButtonColor", "ButtonInstruction", "BigButtonLEDColor", "LEDConfiguration"};
static_assert(!ARG_TYPES.back().empty(), "every kind of argument needs a name");

template <class T>
Json WriteValue(const T& value) {
    if constexpr (std::is_enum_v<T>)
        return engine::NameOf(value);
    else
        return value;
}

template <class T>
T ReadValue(const Json& json) {
    if constexpr (std::is_enum_v<T>) {
        if (const std::optional<T> value = engine::ParseEnum<T>(json.get<std::string>())) return *value;
    } else {
        if (T value = json.get<T>(); Json(value) == json) return value;
    }
    throw std::invalid_argument(fmt::format("{} is not a value of the argument's type.", json.dump()));
}

RuleArg ReadArg(const std::string& type, const Json& value) {
    const size_t index = std::ranges::find(ARG_TYPES, type) - ARG_TYPES.begin();
    if (index == ARG_TYPES.size())
        throw std::invalid_argument(fmt::format("No rule has arguments of type \"{}\".", type));
    return boost::mp11::mp_with_index<ARG_TYPES.size()>(
        index, [&](auto i) { return RuleArg(ReadValue<std::variant_alternative_t<i, RuleArg>>(value)); });
}

std::vector<const QueryableProperty*> AllProperties() {
    using Bomb = QueryableProperty;
    using Wire = QueryableWireProperty;
    using Button = QueryableButtonProperty;
    return {&Bomb::IsSerialNumberOdd,
            &Bomb::DoesSerialNumberStartWithLetter,
            &Bomb::Otherwise,
            &Bomb::MoreThanXBatteries,
            &Bomb::IndicatorXLit,
            &Wire::IsExactlyOneColorWire,
            &Wire::MoreThanOneColorWire,
            &Wire::IsExactlyZeroColorWire,
            &Wire::LastWireIsColor,
            &Button::IsButtonColor,
            &Button::IsButtonInstruction,
            &Button::IsIndicatorColor,
            &Button::IndicatorOtherwise,
            &Button::ButtonOtherwise,
            &QueryableNeedyKnobProperty::MatchesLEDConfig,
            &QueryableMemoryProperty::IsDisplayDigit};
}

std::vector<const Solution*> AllSolutions() {
    using Wire = WireSolutions;
    using Memory = MemorySolutions;
    using Knob = NeedyKnobSolutions;
    std::vector<const Solution*> all = {&Wire::WireIndex0,
                                        &Wire::WireIndex1,
                                        &Wire::WireIndex2,
                                        &Wire::WireIndex3,
                                        &Wire::WireIndex4,
                                        &Wire::WireLast,
                                        &Wire::WireColorExactlyOne,
                                        &Wire::WireColorCutFirst,
                                        &Wire::WireColorCutLast,
                                        &ButtonSolutions::Press,
                                        &ButtonSolutions::Hold,
                                        &Memory::ButtonIndex0,
                                        &Memory::ButtonIndex1,
                                        &Memory::ButtonIndex2,
                                        &Memory::ButtonIndex3,
                                        &Memory::ButtonLabelled,
                                        &Memory::ButtonIndexPushedInPreviousStage,
                                        &Memory::ButtonLabelPushedInPreviousStage,
                                        &Knob::UpPosition,
                                        &Knob::DownPosition,
                                        &Knob::LeftPosition,
                                        &Knob::RightPosition};
    for (int digit = 0; digit <= 9; ++digit) all.push_back(&ButtonSolutions::ReleaseOnTimerText(digit));
    return all;
}

template <class T>
const T& FindByName(const std::vector<const T*>& all, const Json& json, std::string_view kind) {
    const bool hasName = json.is_object() && !json.empty() && json.front().is_string();
    const std::string name = hasName ? json.front().get<std::string>() : "";
    if (const auto found = std::ranges::find(all, name, &T::Name); found != all.end()) return **found;
    throw std::invalid_argument(
        fmt::format("Unable to find {} for name \"{}\". Check that converter can handle "
                    "QueryProperty mapping (especially if just added or renamed).",
                    kind, name));
}

RuleArgs ReadArgsOrNone(const Json& json) {
    return JsonArgsDictionaryConverter::ReadJson(json).value_or(RuleArgs());
}

}  // namespace

Json JsonArgsDictionaryConverter::WriteJson(const RuleArgs& args) {
    Json json = Json::array();
    for (const auto& [key, arg] : args)
        json.push_back({{"Key", key},
                        {"Type", ARG_TYPES[arg.index()]},
                        {"Value", std::visit([](const auto& value) { return WriteValue(value); }, arg)}});
    return json;
}

std::optional<RuleArgs> JsonArgsDictionaryConverter::ReadJson(const Json& json) {
    if (json.is_null()) return std::nullopt;
    RuleArgs args;
    for (const Json& entry : json.get_ref<const Json::array_t&>())
        args.Add(entry.at("Key").get<std::string>(), ReadArg(entry.at("Type").get<std::string>(), entry.at("Value")));
    return args;
}

Json JsonMazeConverter::WriteJson(const Maze& maze) {
    return maze.ToString();
}

Maze JsonMazeConverter::ReadJson(const Json& json) {
    Maze maze;
    maze.FromString(json.get<std::string>());
    return maze;
}

Json JsonQueryablePropertyConverter::WriteJson(const QueryableProperty& property) {
    return {{"Name", property.Name}};
}

const QueryableProperty& JsonQueryablePropertyConverter::ReadJson(const Json& json) {
    return FindByName(AllProperties(), json, "QueryableProperty");
}

Json JsonSolutionConverter::WriteJson(const Solution& solution) {
    return {{"Name", solution.Name}};
}

const Solution& JsonSolutionConverter::ReadJson(const Json& json) {
    return FindByName(AllSolutions(), json, "Solution");
}

Json JsonRuleConverter::WriteJson(const Rule& rule) {
    Json queries = Json::array();
    for (const Query& query : rule.Queries)
        queries.push_back({{"Property", JsonQueryablePropertyConverter::WriteJson(*query.Property)},
                           {"Args", JsonArgsDictionaryConverter::WriteJson(query.Args)}});
    return {{"Queries", queries},
            {"Solution", JsonSolutionConverter::WriteJson(*rule.Solution)},
            {"SolutionArgs", JsonArgsDictionaryConverter::WriteJson(rule.SolutionArgs)},
            {"Terms", rule.Terms}};
}

Rule JsonRuleConverter::ReadJson(const Json& json) {
    Rule rule;
    for (const Json& query : json.at("Queries"))
        rule.Queries.push_back(
            {&JsonQueryablePropertyConverter::ReadJson(query.at("Property")), ReadArgsOrNone(query.at("Args"))});
    rule.Solution = &JsonSolutionConverter::ReadJson(json.at("Solution"));
    rule.SolutionArgs = ReadArgsOrNone(json.at("SolutionArgs"));
    json.at("Terms").get_to(rule.Terms);
    return rule;
}

}  // namespace game
