#include "manual/export/RuleExport.h"

#include <nlohmann/json.hpp>

#include "manual/export/JsonConverters.h"
#include "rules/BombRules.h"
#include "rules/RuleManager.h"
#include "support/GameTest.h"

using namespace game;
using engine::Json;
using testing::HasSubstr;

namespace {

using RuleExportTest = GameTest;

void ExpectSameRules(const Json& written, const std::vector<Rule>& rules) {
    ASSERT_EQ(written.size(), rules.size());
    for (size_t i = 0; i < rules.size(); ++i) {
        const Rule read = JsonRuleConverter::ReadJson(written[i]);
        EXPECT_EQ(read.Solution, rules[i].Solution);
        EXPECT_EQ(read.SolutionArgs, rules[i].SolutionArgs);
        EXPECT_EQ(read.Terms, rules[i].Terms);
        EXPECT_TRUE(std::ranges::equal(read.Queries, rules[i].Queries, [](const Query& a, const Query& b) {
            return a.Property == b.Property && a.Args == b.Args;
        })) << written[i];
    }
}

TEST_F(RuleExportTest, RulesAndMazesReadBackAsTheyWere) {
    for (int seed = 1; seed <= 20; ++seed) {
        const auto rules = RuleManager::GenerateBombRules({.Seed = seed});
        Json json = Json::parse(ExportRules(*rules))["BombRules"];
        for (const auto& [count, list] : rules->WireRuleSet.RulesDictionary)
            ExpectSameRules(json["WireRuleSet"]["RulesDictionary"][std::to_string(count)], list);
        for (const auto& [stage, list] : rules->MemoryRuleSet.RulesDictionary)
            ExpectSameRules(json["MemoryRuleSet"]["RulesDictionary"][std::to_string(stage)], list);
        ExpectSameRules(json["ButtonRuleSet"]["RuleList"], rules->ButtonRuleSet.RuleList);
        ExpectSameRules(json["ButtonRuleSet"]["HoldRuleList"], rules->ButtonRuleSet.HoldRuleList);
        ExpectSameRules(json["NeedyKnobRuleSet"]["Rules"], rules->NeedyKnobRuleSet.Rules);
        EXPECT_EQ(JsonMazeConverter::ReadJson(json["MazeRuleSet"]["Mazes"][8]).ToString(),
                  rules->MazeRuleSet.GetMazes()[8].ToString());
    }
}

TEST_F(RuleExportTest, RecordsHoldTermsAndSentencesButNoLockCode) {
    const std::string text = ExportRules(*RuleManager::GenerateBombRules({.LockCode = "a secret", .Seed = 1}));
    EXPECT_THAT(text, testing::Not(HasSubstr("a secret")));

    Json records = Json::parse(text)["Records"];
    EXPECT_EQ(records["Wires"]["RuleTerms"]["3"][0], "Manual/wires.3wiresrule_1");
    EXPECT_EQ(records["Wires"]["EnglishStrings"]["Manual/wires.3wiresrule_1"],
              "If there are no red wires, cut the second wire.");
    EXPECT_EQ(records["Button"]["EnglishStrings"]["Manual/bigbutton.holdrulecolor4"], "Any other color strip:");
    EXPECT_EQ(records["Simon"]["RuleList"]["HASVOWEL"][0][0], "simon.blue");
    EXPECT_EQ(records["WhosOnFirst"]["EnglishStrings"].size(), 56u);
    EXPECT_EQ(records["Password"]["EnglishStrings"].size(), 35u);
    // Every memory rule has a digit and most have a stage, but only what the sentence names is exported.
    for (const Json& stage : records["Memory"]["RulesDictionary"])
        for (const Json& rule : stage)
            EXPECT_EQ(rule["Args"].size(), rule["Term"].get<std::string>().ends_with("position") ? 1u : 2u) << rule;
}

TEST_F(RuleExportTest, MapsKeepTheOrderOfAdding) {
    const auto rules = RuleManager::GenerateBombRules({.Seed = 2});
    Json json = Json::parse(ExportRules(*rules));
    const auto keysOf = [](const Json& map) {
        std::vector<std::string> keys;
        for (const auto& entry : map.items()) keys.push_back(entry.key());
        return keys;
    };
    Json& words = json["Records"]["WhosOnFirst"];
    EXPECT_EQ(keysOf(words["RuleSet"]["DisplayTermToButtonIndexMap"]), WhosOnFirstRuleSet::DisplayTerms);
    EXPECT_EQ(keysOf(words["RuleSet"]["TermsPrecedenceMap"])[1], WhosOnFirstRuleSet::KeypadTerms[0][1]);
    EXPECT_EQ(keysOf(words["EnglishStrings"])[1], WhosOnFirstRuleSet::DisplayTerms[1]);
    EXPECT_EQ(keysOf(json["Records"]["Password"]["EnglishStrings"]), PasswordRuleSet::PossibleTerms);
    EXPECT_THAT(keysOf(json["Records"]["Simon"]["EnglishStrings"]),
                testing::ElementsAre("simon.blue", "simon.green", "simon.red", "simon.yellow"));

    std::vector<int> frequencies;
    for (const std::string& key : keysOf(json["BombRules"]["MorseCodeRuleSet"]["FrequencyTermMap"]))
        frequencies.push_back(std::stoi(key));
    EXPECT_EQ(frequencies, rules->MorseCodeRuleSet.FrequenciesInDrawOrder);
    EXPECT_EQ(json["BombRules"]["MorseCodeRuleSet"]["SignalDict"]["n"].dump(), R"(["Dash","Dot"])");
}

TEST_F(RuleExportTest, WireSequencesListTheLettersToCutAsNumbers) {
    const auto rules = RuleManager::GenerateBombRules({.Seed = 1});
    Json json = Json::parse(ExportRules(*rules))["BombRules"]["WireSequenceRuleSet"];
    for (const WireColor color : {WireColor::red, WireColor::blue, WireColor::black}) {
        const auto table = json[engine::NameOf(color) + "WiresToSnip"].get<std::vector<std::vector<int>>>();
        for (int number = 0; number < WireSequenceRuleSet::NUM_WIRES_PER_COLOUR; ++number)
            for (int to = 0; to < WireSequenceRuleSet::NUM_LETTERS; ++to)
                EXPECT_EQ(std::ranges::count(table.at(number), to),
                          rules->WireSequenceRuleSet.ShouldBeSnipped(color, number, to));
    }
}

TEST_F(RuleExportTest, AComplicatedWireIsKeyedByItsOwnJson) {
    Json json = Json::parse(ExportRules(*RuleManager::GenerateBombRules({.Seed = 1})));
    Json& table = json["BombRules"]["VennWireRuleSet"]["RuleDict"];
    EXPECT_EQ(table.size(), 16u);
    EXPECT_EQ(table[R"({"HasRed":false,"HasBlue":true,"HasSymbol":true,"HasLED":false})"], "DoNotCut");
}

TEST_F(RuleExportTest, ArgumentsAreOfAFixedListOfTypes) {
    EXPECT_EQ(JsonArgsDictionaryConverter::WriteJson({"color", WireColor::red}).dump(),
              R"([{"Key":"color","Type":"WireColor","Value":"red"}])");
    EXPECT_EQ(JsonArgsDictionaryConverter::ReadJson(Json::array()), RuleArgs());
    EXPECT_EQ(JsonArgsDictionaryConverter::ReadJson(nullptr), std::nullopt);

    for (const char* refused : {
             R"([{"Key": "a", "Type": "RuleManager", "Value": {}}])",
             R"([{"Key": "a", "Type": "WireColor", "Value": "green"}])",
             R"([{"Key": "a", "Type": "int", "Value": 1.5}])",
             R"([{"Key": "a", "Type": "LEDConfiguration", "Value": [true]}])",
             R"([{"Type": "int", "Value": 1}])",
             R"([{"Key": "a", "Type": "int", "Value": 1}, {"Key": "a", "Type": "int", "Value": 2}])",
         })
        EXPECT_ANY_THROW(JsonArgsDictionaryConverter::ReadJson(Json::parse(refused))) << refused;
}

TEST_F(RuleExportTest, AnUnknownNameIsRefusedByName) {
    const Json unknown = {{"Name", "guess"}};
    EXPECT_THAT(
        [&] { JsonSolutionConverter::ReadJson(unknown); },
        testing::ThrowsMessage<std::invalid_argument>(HasSubstr("Unable to find Solution for name \"guess\".")));
    EXPECT_THAT([&] { JsonQueryablePropertyConverter::ReadJson(unknown); },
                testing::ThrowsMessage<std::invalid_argument>(
                    HasSubstr("Unable to find QueryableProperty for name \"guess\".")));
}

}  // namespace
