#include "rules/RuleManager.h"

#include "engine/data/ContentCheck.h"
#include "engine/data/Resources.h"
#include "engine/localization/Localizer.h"
#include "engine/log/Console.h"
#include "platform/logging/LogMan.h"
#include "rules/BombRules.h"
#include "support/GameTest.h"

namespace game {
namespace {

using namespace testing;
using engine::Localizer;

const std::string PASSWORD_1 = "PasswordComponent/rule_Option01";
const std::string PASSWORD_2 = "PasswordComponent/rule_Option02";
const std::string MORSE_1 = "MorseComponent/rule_Option1";

class RuleManagerTest : public GameTest {
protected:
    RuleManagerTest() { AddResource("languages/languages.json", R"([{ "Name": "English", "Code": "en" }])"); }

    static std::string Edition(const char* version, const char* code, const char* language, bool isValid,
                               int seed = 1) {
        return fmt::format(
            R"({{"ManualVersion": "{}", "LockCode": "{}", "LanguageCode": "{}", "IsValid": {}, "Seed": {}}})", version,
            code, language, isValid, seed);
    }

    void SetEditions(const std::vector<std::string>& editions) const {
        AddResource("Manual/ManualMetaData.json", fmt::format("[{}]", fmt::join(editions, ",")));
    }

    /// Makes a language current that has the English words.
    static void Speak(const std::string& code) {
        Localizer::Sources()[0]->AddLanguage({.Name = code, .Code = code});
        Localizer::SetLanguage(code, false);
    }

    /// Returns the word that the term had.
    static std::string SetWord(const std::string& term, const std::string& word) {
        return std::exchange(Localizer::Sources()[0]->Terms[term].Translations[Localizer::CurrentLanguage().Code],
                             word);
    }

    static BombRules Generate() { return *RuleManager::GenerateBombRules({.Seed = 1}); }

    RuleManager& manager = RuleManager::Instance();
};

TEST_F(RuleManagerTest, FollowsTheLanguageAndLeavesOldRulesToThoseWhoHoldThem) {
    EXPECT_EQ(manager.GetManualVersion(), "none");
    EXPECT_THROW(manager.WireRuleSet(), std::logic_error);

    SetEditions(
        {Edition("0", "555", "en", false), Edition("1", "666", "en", true), Edition("1-fr", "777", "fr", true, 2)});
    manager.Initialize();
    const auto english = manager.WireRuleSet();
    EXPECT_EQ(manager.GetManualVersion(), "1");
    EXPECT_TRUE(manager.ValidManualMetaDatas().at("fr").IsBeta);
    EXPECT_TRUE(manager.IsLockCodeOutdated("555"));
    EXPECT_FALSE(manager.IsLockCodeOutdated("666"));
    EXPECT_TRUE(manager.IsLockCodeValidInSomeLanguage("777"));
    EXPECT_FALSE(manager.IsLockCodeValidInSomeLanguage("555"));

    Speak("fr");
    EXPECT_EQ(manager.GetManualVersion(), "1-fr");
    EXPECT_FALSE(manager.IsLockCodeOutdated("555"));
    EXPECT_EQ(manager.WireRuleSet()->Draws, 72);
    EXPECT_EQ(english->Draws, 71);

    Speak("de");
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("No manual metadata found for language \"de\"")));
    EXPECT_EQ(manager.GetManualVersion(), "1-fr");
}

TEST_F(RuleManagerTest, FaultyEditionsStopStartUpWithoutTellingALockCode) {
    const std::string valid = Edition("1", "666", "en", true);
    const std::pair<std::vector<std::string>, const char*> cases[] = {
        {{valid, Edition("2", "777", "en", true)},
         "Found more than one manual metadata marked as valid for language \"en\""},
        {{Edition("1", "666", "en", false)}, "No manual metadata found for language \"en\""},
        {{valid, Edition("1", "777", "fr", false)}, "One or more manual versions have been reused."},
        {{valid, Edition("2", "666", "fr", false)}, "One or more lock codes have been reused."},
        {{R"({"LockCode": "666)"}, "not a JSON array"},
        {{"666"}, "not a JSON array"},
        {{R"({"LockCode": 666, "LanguageCode": "en"})"},
         "Manual/ManualMetaData.json: \"en\": LockCode: expected a text, found ###"},
        {{R"({"LockCode": "666", "LanguageCode": "en", "Seed": "666"})"},
         "Manual/ManualMetaData.json: \"en\": Seed: expected a whole number, found \"###\""},
    };
    for (const auto& [editions, message] : cases) {
        SetEditions(editions);
        EXPECT_THAT([&] { manager.Initialize(); },
                    ThrowsMessage<std::exception>(AllOf(HasSubstr(message), Not(HasSubstr("666")))));
        EXPECT_FALSE(manager.CurrentRules);
    }
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Manual version string \"1\" has been reused!"),
                                          AllOf(HasSubstr("lock code has been reused"), Not(HasSubstr("666")))));
}

TEST_F(RuleManagerTest, TheDebugLogHoldsAllRulesAndHowOneIsJudgedButNoLockCode) {
    struct Knob : INeedyKnobModule {
        LEDConfiguration Leds{};

        const IBombFacts& BombFacts() const override { throw std::logic_error("A knob asks nothing of its bomb"); }
        std::string ModuleName() const override { return "Knob"; }
        LEDConfiguration GetLEDConfiguration() const override { return Leds; }
    } knob;
    std::string log;
    engine::Console::OnMessage.Add(&log,
                                   [&](const std::string& text, const std::string&, engine::LogType) { log += text; });
    AddResource("debugLog.xml", R"(<configuration>
        <appender name="Console" class="EngineDebugAppender"/>
        <root><level value="debug"/><appender-ref ref="Console"/></root>
    </configuration>)");
    LogMan::ConfigureFromExternalFile(engine::Resources::Find("debugLog.xml").value());

    SetEditions({Edition("1", "a secret", "en", true)});
    manager.Initialize();
    knob.Leds = manager.NeedyKnobRuleSet()->LEDConfigurations[2];
    manager.NeedyKnobRuleSet()->GetSolution(knob);
    engine::Console::OnMessage.Remove(&log);

    EXPECT_THAT(log, HasSubstr("WireSet Rules:\n3 wires:\nIf there are no red wires, cut the second wire.\n"));
    EXPECT_THAT(log, HasSubstr("MorseComponent/rule_Option5 (\"spare\"): 3.535 MHz\n"));
    EXPECT_THAT(log,
                HasSubstr("Result: true.\nAll queries passed. Solution method: Down Position\nSolution index is 1"));
    EXPECT_THAT(log, Not(AnyOf(HasSubstr("a secret"), HasSubstr("Called ToString()"))));
}

TEST_F(RuleManagerTest, WordsThatCannotBePlayedStopGeneration) {
    const std::array<std::string, 3> cases[] = {
        {MORSE_1, " Sh ark", "Language: [en] Duplicate morse code words detected: shark"},
        {MORSE_1, "café", "\"café\" has character 'é' which has no corresponding Morse Code signal!"},
        {MorseCodeRuleSet::CHARACTER_LIST_TERM, "a #",
         "No morse code signal available for character: \"#\" (full list: a#)"},
        {MorseCodeRuleSet::CHARACTER_LIST_TERM, "a b a", "\"a\" is listed twice"},
        {PASSWORD_1, "café", "\"CAFÉ\" has 4 characters but MUST have 5"},
        {PASSWORD_1, "cafés", "has character 'É' which is not present in PasswordComponent/rule_characterList!"},
    };
    for (const auto& [term, word, message] : cases) {
        const std::string before = SetWord(term, word);
        EXPECT_THAT(Generate, ThrowsMessage<std::runtime_error>(HasSubstr(message)));
        SetWord(term, before);
    }
    SetWord(MORSE_1, "café");
    SetWord(PASSWORD_1, "café");
    EXPECT_THAT(Generate, ThrowsMessage<std::runtime_error>(HasSubstr("MUST have 5"))) << "the passwords come first";
}

TEST_F(RuleManagerTest, TheContentCheckFindsWhatGenerationLetsPass) {
    SetEditions({Edition("1", "66", "en", true)});
    SetWord(PASSWORD_2, "Aloud");
    SetWord("WhosOnFirst/rule_KEYPAD_group2_1", "TOP");
    SetWord("WhosOnFirst/rule_DISPLAY3", " ");
    SetWord(MorseCodeRuleSet::CHARACTER_LIST_TERM, "abcdefghijklmnopqrstuvwxyzî");
    SetWord(MORSE_1, "tîmer");
    SetWord(PasswordRuleSet::CHARACTER_LIST_TERM, "abcdefghijklmnopqrstuvwxyz\u0301");
    EXPECT_THAT(
        engine::ContentCheck::Run().Errors(),
        IsSupersetOf({HasSubstr("the lock code must be three digits"),
                      HasSubstr("rule_Option02: \"Aloud\" is in its list twice"),
                      HasSubstr("group2_1: \"TOP\" is in its list twice"), HasSubstr("DISPLAY3: there is no word"),
                      HasSubstr("\"timer\" blinks like \"tîmer\""), HasSubstr("a combining mark")}));
}

TEST_F(RuleManagerTest, SpinnersSpellExactlyOnePassword) {
    const PasswordRuleSet rules = Generate().PasswordRuleSet;
    EXPECT_TRUE(rules.TestRuleSet());

    engine::Random::Logic().Seed(3);
    PasswordRuleSet::Layout layout = rules.GetCharacterValues("STEEL", false);
    EXPECT_THAT(layout, Each(SizeIs(6)));
    EXPECT_THAT(rules.GetMatches(layout), ElementsAre("STEEL"));

    engine::Random::Logic().Seed(3);
    std::ranges::reverse(layout);
    EXPECT_TRUE(rules.GetCharacterValues("STEEL", /*isRightToLeft=*/true) == layout);
}

TEST_F(RuleManagerTest, APasswordThatIsListedTwiceStillGetsItsSpinners) {
    SetWord(PASSWORD_2, "aloud");
    const PasswordRuleSet rules = Generate().PasswordRuleSet;
    EXPECT_THAT(rules.GetMatches(rules.GetCharacterValues("ALOUD", false)), ElementsAre("ALOUD", "ALOUD"));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Password and incorrect match were the same.")));
}

TEST_F(RuleManagerTest, LanguagesHaveTheirOwnCapitalsAndSignals) {
    using enum SignalEnum;
    Speak("tr");
    EXPECT_THAT(Generate().PasswordRuleSet.PossibleWords, Contains("QUİET"));

    Speak("uk");
    SetWord(MORSE_1, "ГИ");
    const MorseCodeRuleSet rules = Generate().MorseCodeRuleSet;
    EXPECT_THAT(rules.SignalDict.at(U'г'), ElementsAre(Dot, Dot, Dot, Dot));
    EXPECT_THAT(rules.SignalDict.at(U'q'), ElementsAre(Dash, Dash, Dot, Dash));
}

}  // namespace
}  // namespace game
