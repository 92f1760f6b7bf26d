#include "manual/RuleSummary.h"

#include <nlohmann/json.hpp>

#include "engine/data/Enums.h"
#include "rules/BombRules.h"
#include "rules/RuleManager.h"
#include "rules/sets/SymbolPool.h"

namespace game {
namespace {

using nlohmann::json;

/// "Option5" of "MorseComponent/rule_Option5".
std::string OptionName(const std::string& term) {
    return term.substr(term.rfind('_') + 1);
}

json Summary(const RuleArgs& args) {
    json object = json::object();
    for (const auto& [name, value] : args) {
        object[name] = std::holds_alternative<int>(value) ? json(std::get<int>(value)) : json(TextOf(value));
    }
    return object;
}

json Summary(const Rule& rule) {
    json queries;
    for (const Query& query : rule.Queries)
        queries.push_back({{"name", query.Property->Name}, {"args", Summary(query.Args)}});
    return {{"queries", queries},
            {"sentence", rule.ToString()},
            {"solution", rule.Solution->Name},
            {"solutionArgs", Summary(rule.SolutionArgs)}};
}

json Summary(const std::vector<Rule>& rules) {
    json list;
    for (const Rule& rule : rules) list.push_back(Summary(rule));
    return list;
}

json Summary(const WireRuleSet& ruleSet) {
    json lists;
    for (const auto& [wireCount, rules] : ruleSet.RulesDictionary) lists[std::to_string(wireCount)] = Summary(rules);
    return lists;
}

json Summary(const ButtonRuleSet& ruleSet) {
    return {{"press", Summary(ruleSet.RuleList)}, {"hold", Summary(ruleSet.HoldRuleList)}};
}

json Summary(const MemoryRuleSet& ruleSet) {
    json stages;
    for (const auto& [stage, rules] : ruleSet.RulesDictionary) {
        for (const Rule& rule : rules) {
            json summary = Summary(rule);
            summary["cached"] = rule.ToString();
            summary["sentence"] = rule.GetSentence();
            stages[stage].push_back(summary);
        }
    }
    return stages;
}

json Summary(const WireSequenceRuleSet& ruleSet) {
    json tables;
    for (const WireColor color : {WireColor::red, WireColor::blue, WireColor::black}) {
        tables[engine::NameOf(color)] = ruleSet.WiresToSnip(color);
    }
    return tables;
}

json Summary(const VennWireRuleSet& ruleSet) {
    json instructions;
    for (const auto& [state, instruction] : ruleSet.RuleDict) {
        std::string features;
        if (state.HasRed) features += 'R';
        if (state.HasBlue) features += 'B';
        if (state.HasSymbol) features += 'S';
        if (state.HasLED) features += 'L';
        instructions[features.empty() ? "none" : features] = engine::NameOf(instruction);
    }
    return instructions;
}

json Summary(const KeypadRuleSet& ruleSet) {
    json columns;
    for (const auto& symbols : ruleSet.PrecedenceLists) {
        json& column = columns.emplace_back();
        for (const std::string& symbol : symbols) column.push_back(SymbolPool::NumberOf(symbol));
    }
    return columns;
}

json Summary(const SimonRuleSet& ruleSet) {
    json tables;
    for (const auto& [key, maps] : ruleSet.RuleList) {
        json& table = tables[key == SimonRuleSet::HAS_VOWEL_STRING ? "vowel" : "noVowel"];
        for (std::size_t strikes = 0; strikes < maps.size(); ++strikes) {
            for (const SimonColor flash : engine::ValuesOf<SimonColor>()) {
                table[std::to_string(strikes)][engine::NameOf(flash)] =
                    engine::NameOf(maps[strikes][static_cast<int>(flash)]);
            }
        }
    }
    return tables;
}

json Summary(const WhosOnFirstRuleSet& ruleSet) {
    json displays;
    for (int number = 1; const std::string& term : WhosOnFirstRuleSet::DisplayTerms) {
        displays[std::to_string(number++)] = ruleSet.DisplayTermToButtonIndexMap.at(term);
    }

    std::map<std::string, int> numbers;
    for (const auto& group : WhosOnFirstRuleSet::KeypadTerms) {
        for (const std::string& term : group) numbers.emplace(term, numbers.size() + 1);
    }
    json words;
    for (const auto& [term, precedence] : ruleSet.TermsPrecedenceMap) {
        for (const std::string& entry : precedence) words[std::to_string(numbers[term])].push_back(numbers[entry]);
    }
    return {{"displays", displays}, {"words", words}};
}

json Summary(const MorseCodeRuleSet& ruleSet) {
    json summary;
    for (const int frequency : ruleSet.FrequenciesInDrawOrder) {
        summary["pairs"].push_back({frequency, OptionName(ruleSet.FrequencyTermMap.at(frequency))});
    }
    for (const int frequency : MorseCodeRuleSet::POSSIBLE_FREQUENCIES) {
        if (!ruleSet.FrequencyTermMap.contains(frequency)) summary["leftOut"].push_back(frequency);
    }
    return summary;
}

json Summary(const PasswordRuleSet&) {
    json names;
    for (const std::string& term : PasswordRuleSet::PossibleTerms) names.push_back(OptionName(term));
    return names;
}

json Summary(const NeedyKnobRuleSet& ruleSet) {
    constexpr std::array DIRECTIONS = {"up", "down", "left", "right"};
    json patterns;
    for (int i = 0; const LEDConfiguration& leds : ruleSet.LEDConfigurations) {
        std::array<int, NeedyKnobRuleSet::LED_ROWS> rows{};
        for (int led = 0; led < std::ssize(leds); ++led) {
            const auto [row, column] = Positions::KNOB_LEDS.PositionOf(led);
            if (leds[led]) rows[row] |= 1 << column;
        }
        patterns[DIRECTIONS.at(i++ / NeedyKnobRuleSet::NUM_RULES_PER_SOLUTION)].push_back(rows);
    }
    return patterns;
}

json Summary(const MazeRuleSet& ruleSet) {
    json mazes;
    for (const Maze& maze : ruleSet.GetMazes()) {
        json& summary = mazes.emplace_back();
        summary["text"] = maze.ToString();
        for (const auto& [x, y] : maze.Identifiers()) summary["identifiers"].push_back({x, y});
    }
    return mazes;
}

}  // namespace

std::string RuleSummary(int seed) {
    json summary;
    SeededRandom random(seed);
    for (int i = 0; i < 5; ++i) summary["generator"].push_back(random.Next(100));

    const auto add = [&](const char* name, const auto& ruleSet) {
        summary[name] = Summary(ruleSet);
        summary["draws"][name] = ruleSet.Draws;
    };
    const auto rules = RuleManager::GenerateBombRules({.Seed = seed});
    add("button", rules->ButtonRuleSet);
    add("complicatedWires", rules->VennWireRuleSet);
    add("keypad", rules->KeypadRuleSet);
    add("knob", rules->NeedyKnobRuleSet);
    add("mazes", rules->MazeRuleSet);
    add("memory", rules->MemoryRuleSet);
    add("morse", rules->MorseCodeRuleSet);
    add("password", rules->PasswordRuleSet);
    add("simon", rules->SimonRuleSet);
    add("whosOnFirst", rules->WhosOnFirstRuleSet);
    add("wireSequence", rules->WireSequenceRuleSet);
    add("wires", rules->WireRuleSet);
    return summary.dump(2) + '\n';
}

}  // namespace game
