#include "manual/export/RuleExport.h"

#include <nlohmann/json.hpp>

#include "engine/data/Enums.h"
#include "engine/data/Json.h"
#include "engine/text/Unicode.h"
#include "manual/export/JsonConverters.h"
#include "manual/export/ManualRuleSets.h"
#include "platform/GenericJsonTypeConverter.h"
#include "rules/BombRules.h"

namespace game {
namespace {

using engine::Json;

template <class Record>
Json Described(const Record& record) {
    Json json;
    engine::WriteJson(engine::TypeOf<Record>(), &record, json);
    return json;
}

Json Written(const std::vector<Rule>& rules) {
    Json json = Json::array();
    for (const Rule& rule : rules) json.push_back(JsonRuleConverter::WriteJson(rule));
    return json;
}

Json Written(const std::map<int, std::vector<Rule>>& lists) {
    Json json;
    for (const auto& [key, rules] : lists) json[std::to_string(key)] = Written(rules);
    return json;
}

/// For each occurrence of the colour the letters to cut, with 0 for A.
Json WiresToSnip(const WireSequenceRuleSet& rules, WireColor color) {
    Json table;
    for (const std::string& letters : rules.WiresToSnip(color)) {
        Json& numbers = table.emplace_back(Json::array());
        for (const char letter : letters) numbers.push_back(letter - 'A');
    }
    return table;
}

Json TermsInDrawOrder(const MorseCodeRuleSet& rules) {
    Json terms;
    for (const int frequency : rules.FrequenciesInDrawOrder)
        terms[std::to_string(frequency)] = rules.FrequencyTermMap.at(frequency);
    return terms;
}

Json Records(const BombRules& rules) {
    return {{"Wires", Described(GetManualRuleSet(rules.WireRuleSet))},
            {"Simon", Described(GetManualRuleSet(rules.SimonRuleSet))},
            {"Button", Described(GetManualRuleSet(rules.ButtonRuleSet))},
            {"Memory", Described(GetManualRuleSet(rules.MemoryRuleSet))},
            {"Password", Described(GetManualRuleSet(rules.PasswordRuleSet))},
            {"WhosOnFirst", Described(GetLocalizedRuleset(rules.WhosOnFirstRuleSet))}};
}

Json RuleSets(const BombRules& rules) {
    Json json;
    json["ManualMetaData"] = Described(rules.ManualMetaData);
    json["ManualMetaData"].erase("LockCode");
    json["WireRuleSet"]["RulesDictionary"] = Written(rules.WireRuleSet.RulesDictionary);
    json["WhosOnFirstRuleSet"] = Described(GetLocalizedRuleset(rules.WhosOnFirstRuleSet).RuleSet);
    json["KeypadRuleSet"] = {{"PrecedenceLists", rules.KeypadRuleSet.PrecedenceLists},
                             {"FileNames", rules.KeypadRuleSet.FileNames}};
    json["MemoryRuleSet"]["RulesDictionary"] = Written(rules.MemoryRuleSet.RulesDictionary);
    json["NeedyKnobRuleSet"] = {{"Rules", Written(rules.NeedyKnobRuleSet.Rules)},
                                {"LEDConfigurations", rules.NeedyKnobRuleSet.LEDConfigurations}};
    json["ButtonRuleSet"] = {{"RuleList", Written(rules.ButtonRuleSet.RuleList)},
                             {"HoldRuleList", Written(rules.ButtonRuleSet.HoldRuleList)}};
    const WireSequenceRuleSet& sequence = rules.WireSequenceRuleSet;
    json["WireSequenceRuleSet"] = {{"redWiresToSnip", WiresToSnip(sequence, WireColor::red)},
                                   {"blueWiresToSnip", WiresToSnip(sequence, WireColor::blue)},
                                   {"blackWiresToSnip", WiresToSnip(sequence, WireColor::black)},
                                   {"RedTerms", sequence.RedTerms},
                                   {"BlueTerms", sequence.BlueTerms},
                                   {"BlackTerms", sequence.BlackTerms}};
    json["PasswordRuleSet"]["PossibleWords"] = rules.PasswordRuleSet.PossibleWords;
    json["MorseCodeRuleSet"] = {{"FrequencyTermMap", TermsInDrawOrder(rules.MorseCodeRuleSet)},
                                {"ValidFrequencies", rules.MorseCodeRuleSet.ValidFrequencies}};
    for (const auto& [letter, signal] : rules.MorseCodeRuleSet.SignalDict)
        json["MorseCodeRuleSet"]["SignalDict"][engine::EncodeUtf8({&letter, 1})] = Described(signal);
    for (const auto& [state, instruction] : rules.VennWireRuleSet.RuleDict) {
        const std::string key = GenericJsonTypeConverter<VennWireState>::ConvertTo(state);
        json["VennWireRuleSet"]["RuleDict"][key] = engine::NameOf(instruction);
    }
    for (const Maze& maze : rules.MazeRuleSet.GetMazes())
        json["MazeRuleSet"]["Mazes"].push_back(JsonMazeConverter::WriteJson(maze));
    for (const auto& [key, maps] : rules.SimonRuleSet.RuleList)
        for (const SimonRuleSet::ColorMap& map : maps)
            json["SimonRuleSet"]["RuleList"][key].push_back(Described(std::vector(map.begin(), map.end())));
    return json;
}

}  // namespace

std::string ExportRules(const BombRules& rules) {
    return Json{{"Records", Records(rules)}, {"BombRules", RuleSets(rules)}}.dump(2);
}

}  // namespace game
