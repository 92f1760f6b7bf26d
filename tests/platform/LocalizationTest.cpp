#include "platform/localization/Localization.h"

#include "engine/data/ContentCheck.h"
#include "engine/localization/Localize.h"
#include "engine/localization/Localizer.h"
#include "engine/text/Text.h"
#include "engine/ui/Label.h"
#include "platform/localization/LocalizationManager.h"
#include "progress/PlayerSettingsManager.h"
#include "rules/RuleManager.h"
#include "support/GameTest.h"

using namespace engine;
using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class LocalizationTest : public GameTest {
protected:
    LocalizationTest() {
        AddResource("languages/languages.json", R"([
            { "Name": "English", "Code": "en" }, { "Name": "German", "Code": "de" },
            { "Name": "Dutch", "Code": "nl", "IsEnabled": false },
            { "Name": "Hebrew", "Code": "he" }])");
        for (const std::string code : {"de", "he"}) AddResource("languages/" + code + "/General.json", "{}");
        AddResource("languages/en/Test.json", R"({ "Test/Left": "{[N]} left {[WHO]}", "Test/Stop": "Stop" })");
        AddResource("languages/de/Test.json",
                    R"({ "Test/Left": "noch {[N]}", "General/languageDisplayName": "deutsch" })");
    }

    static void Speak(const std::string& code) { Localization::ChangeLanguageByLanguageCode(code, false); }
    static std::optional<std::string>& SavedCode() {
        return PlayerSettingsManager::Instance().PlayerSettings().LanguageCode;
    }
};

}  // namespace

TEST_F(LocalizationTest, ATextFollowsItsTermItsParametersAndTheLanguage) {
    GameObject& object = Make(R"({ "text": {}, "term": "Test/Left" })");
    const std::string& shown = object.GetComponent<Text>()->Content;
    Localization::SetParameter("N", "{[N]}3", object);
    EXPECT_EQ(shown, "{[N]}3 left {[WHO]}");

    object.SetActive(false);
    Localization::SetParameter("N", "2", object);
    Speak("de");
    object.SetActive(true);
    EXPECT_EQ(shown, "noch 2");

    Localization::SetTerm("Test/Stop", object);
    EXPECT_EQ(shown, "Stop") << "English stands in";
    Speak("he");
    EXPECT_EQ(shown, "\u200FStop");
    EXPECT_EQ(Localizer::FillParameters("{[V]} {[N]}", {{"V", "1-he"}, {"N", "2"}}), "\u20681-he\u2069 2");
    Localization::SetTerm("", object);
    EXPECT_EQ(shown, "");
}

TEST_F(LocalizationTest, ACallbackMayChangeTheTranslationEvenWhileItLocalizesOtherObjects) {
    GameObject& outer = Make(R"({ "text": {}, "term": "Test/Stop" })");
    GameObject& inner = Make(R"({ "text": {}, "term": "Test/Left" })");
    outer.GetComponent<Localize>()->OnLocalize.Add([&] {
        Localization::SetParameter("N", "1", inner);
        Localization::SetMainTranslation(Localization::CallBackTerm() + Localization::MainTranslation() +
                                         " {[MANUAL_VERSION]}");
    });
    RunFrames();
    EXPECT_EQ(outer.GetComponent<Text>()->Content, "Test/StopStop {[MANUAL_VERSION]}");
    LocalizationManager::Create();
    EXPECT_EQ(outer.GetComponent<Text>()->Content, "Test/StopStop none");
}

TEST_F(LocalizationTest, TheSystemsLanguageIsTheOneThatOtherProgramsSpeak) {
    const struct {
        const char *All, *Messages, *Lang, *Preferred, *Expected;
    } cases[] = {
        {"", "", "de_AT.UTF-8", "", "de"},
        {"", "he_IL", "de_DE", "", "he"},
        {"de_DE@euro", "he_IL", "en_GB", "", "de"},
        {"", "", "de_DE.UTF-8", "en_US", "en"},
        {"", "", "en_US.UTF-8", "nl:sr:de_CH:he", "de"},
        {"", "", "de_DE.UTF-8", "sr", "en"},
        {"", "", "", "de", "en"},
        {"C.UTF-8", "", "he_IL", "de", "en"},
    };
    for (const auto& [all, messages, lang, preferred, expected] : cases) {
        setenv("LC_ALL", all, /*overwrite=*/1);
        setenv("LC_MESSAGES", messages, /*overwrite=*/1);
        setenv("LANG", lang, /*overwrite=*/1);
        setenv("LANGUAGE", preferred, /*overwrite=*/1);
        EXPECT_EQ(Localizer::SystemLanguage().Code, expected) << all << messages << lang << " " << preferred;
    }
}

using LanguagesOfTheGame = GameTest;

TEST_F(LanguagesOfTheGame, AreFoundUnderTheNamesThatSystemsGiveThem) {
    const std::pair<const char*, const char*> cases[] = {
        {"pt:pt_BR:en", "pt-PT"}, {"pt_BR:pt:en", "pt-BR"},       {"pt_AO.UTF-8", "pt-PT"}, {"nn:en_US", "nb"},
        {"se_NO:no_NO:en", "nb"}, {"zh_HK:zh_TW:zh", "zh-TW"},    {"zh_MO", "zh-TW"},       {"zh_SG:zh", "zh-CN"},
        {"gl_ES:gl:es:pt", "es"}, {"sr_RS@latin:sr@latin", "en"}, {"fil_PH:fi", "fi"},
    };
    setenv("LC_ALL", "en_US.UTF-8", /*overwrite=*/1);
    for (const auto& [preferred, expected] : cases) {
        setenv("LANGUAGE", preferred, /*overwrite=*/1);
        EXPECT_EQ(Localizer::SystemLanguage().Code, expected) << preferred;
    }
}

TEST_F(LocalizationTest, LanguagesWrapRoundAndAreRememberedOnlyWhenAsked) {
    SavedCode() = "de";
    LocalizationManager::Create();
    EXPECT_EQ(Localization::GetCurrentLanguage(), "German");
    int passes = 0;
    Localization::OnLocalizeEvent.Add([&] { ++passes; });

    Speak("he");
    Localization::ChangeLanguageByLanguageCode("xx", true);
    EXPECT_EQ(SavedCode(), "de");
    EXPECT_EQ(passes, 1);
    Localization::NextLanguage();
    EXPECT_EQ(SavedCode(), "en");
    Localization::PreviousLanguage();
    EXPECT_EQ(SavedCode(), "he");
}

TEST_F(LocalizationTest, ChoicesGoByTheirOwnNamesWithBetasLast) {
    AddResource("Manual/ManualMetaData.json", R"([
        { "ManualVersion": "1", "LockCode": "111", "LanguageCode": "en", "Seed": 1, "IsValid": true, "Revision": "1" },
        { "ManualVersion": "2", "LockCode": "222", "LanguageCode": "de", "Seed": 1, "IsValid": true, "Revision": "1",
          "IsBeta": false },
        { "ManualVersion": "3", "LockCode": "333", "LanguageCode": "he", "Seed": 1, "IsValid": true, "Revision": "1",
          "IsBeta": false }])");
    RuleManager::Instance().LoadValidManualMetaData();
    std::vector<std::string> names;
    for (const LanguageChoice& choice : Localization::GetAllLanguageChoices()) names.push_back(choice.DisplayName);
    EXPECT_THAT(names, ElementsAre("deutsch", "Hebrew", "English"));
    for (const auto& [code, isBeta] : {std::pair("he", false), std::pair("en", true)}) {
        Speak(code);
        EXPECT_EQ(Localization::IsCurrentLanguageInBeta(), isBeta) << code;
    }
}

TEST_F(LocalizationTest, AModAddsTermsButReplacesNone) {
    Localization::AddModTermData("Test/Stop", "Go");
    Localization::AddModTermData("Mod/Name", "first");
    Localization::AddModTermData("Mod/Name", "second");
    Speak("de");
    EXPECT_EQ(Localization::GetLocalizedString("Test/Stop"), "Stop");
    EXPECT_EQ(Localization::GetLocalizedString("Mod/Name"), "first");
}

TEST_F(LocalizationTest, ALanguageFromFilesBringsWordsAndPicturesAndABrokenOneIsLeftOut) {
    AddResource("language/broken/Localization.csv", "Key,Polish [pl]\nTest/Stop,\"never closed");
    AddResource("language/fr/Localization.csv",
                "\xEF\xBB\xBFKey,Type,Desc,French [fr]\r\nTest/Stop,Text,,\"Non, \"\"stop\"\"\n!\"\r\n"
                "Test/Page,Texture,,page\r\nTest/Short\r\n");
    AddResource("language/fr/page.png", "");
    std::string crowd = "Key";
    for (int i = 0; i < 3000; ++i) crowd += fmt::format(",L [l{}]", i);
    AddResource("language/crowd/Localization.csv", crowd);
    AddResource("language/unplayable/Localization.csv", "Key,Latin [la]\nPasswordComponent/rule_Option01,lux");
    AddResource("languages/en/Pages.json", R"({ "Test/Cover": "test cover" })");
    AddResource("Manual/en/test cover.png", "");
    LocalizationManager::Create().LoadLanguagesFrom(Folder / "resources/language");
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("broken: row 2"), HasSubstr("3000 languages"),
                                          HasSubstr("\"LUX\" has 3 characters")));
    EXPECT_THAT(Localization::GetAllLanguageCodes(), ElementsAre("en", "de", "he", "fr"));
    Speak("fr");
    EXPECT_EQ(Localization::GetLocalizedString("Test/Stop"), "Non, \"stop\"\n!");
    EXPECT_EQ(Localizer::FindTexture("Test/Page"), Folder / "resources/language/fr/page.png");

    RuleManager::Instance().Initialize();
    EXPECT_EQ(RuleManager::Instance().CurrentManualMetaData().LanguageCode, "en");
    EXPECT_EQ(Localizer::FindTexture("Test/Cover"), Folder / "resources/Manual/en/test cover.png");
}

TEST_F(LocalizationTest, TheManualsPicturesAreThoseOfTheCurrentLanguage) {
    AddResource("languages/en/Pages.json", R"({ "Test/Page": "test page" })");
    AddResource("Manual/en/test page.png", "");
    AddResource("Manual/de/test page.png", "");
    LocalizationManager::Create();
    Speak("de");
    EXPECT_EQ(Localizer::FindTexture("Test/Page"), Folder / "resources/Manual/de/test page.png");
    Speak("he");
    EXPECT_EQ(Localizer::FindTexture("Test/Page"), std::nullopt);
}

TEST_F(LocalizationTest, AdjustersFitATextToEachLanguage) {
    GameObject& object = Make(R"({ "position": [2, 0, 0], "text": {}, "term": "Test/Stop", "components": [
        { "type": "LocalizedCharacterSpacing", "DefaultCharacterSpacing": 1, "PerLanguageConfigs": [
            { "LanguageCodes": ["de", "he"], "CharacterSpacing": 2 },
            { "LanguageCodes": ["he"], "CharacterSpacing": 3 }] },
        { "type": "LocalizedWordWrap", "PerLanguageConfigs": [{ "LanguageCodes": ["de"], "WordWrapEnabled": true }] },
        { "type": "LocalizedTextAlignment" },
        { "type": "RTLTransformX" }] })");
    const Text& text = *object.GetComponent<Text>();
    const auto lookIn = [&](const std::string& code) {
        Speak(code);
        RunFrames();
        return std::tuple(text.CharacterSpacing, text.WordWrap, text.Alignment, object.LocalPosition().x);
    };
    EXPECT_EQ(lookIn("de"), std::tuple(2, true, TextAlignment::Left, 2));
    EXPECT_EQ(lookIn("he"), std::tuple(3, false, TextAlignment::Right, -2));
    EXPECT_EQ(lookIn("en"), std::tuple(1, false, TextAlignment::Left, 2));
}

TEST_F(LocalizationTest, WhatIsTypedIsCopiedOnlyInARightToLeftLanguage) {
    for (const std::string code : {"en", "he"}) {
        Speak(code);
        const GameObject& field = Make(R"({ "children": [
            { "name": "Typed", "components": [{ "type": "Label", "Content": "שלום 12" }] },
            { "name": "Copy", "components": [{ "type": "Label" },
                                             { "type": "RTLInputTextFlipper", "SourceTextField": "../Typed" }] }] })");
        RunFrames(2);
        const auto shown = field.GetComponentsInChildren<Label>();
        ASSERT_EQ(shown.size(), 1u);
        EXPECT_EQ(shown[0]->Name(), code == "he" ? "Copy" : "Typed");
        EXPECT_THAT(shown[0]->Content, HasSubstr("שלום 12"));
    }
}

TEST_F(LocalizationTest, TheContentCheckNamesUnknownTermsAndFonts) {
    AddResource("templates/Sign.json",
                R"({ "children": [{ "name": "Words", "text": { "Font": "gothic" }, "term": "Test/Gone" }] })");
    const std::vector<std::string> errors = ContentCheck::Run().Errors();
    EXPECT_THAT(errors, testing::Contains(R"(templates/Sign.json: Sign/Words: there is no term "Test/Gone")"));
    EXPECT_THAT(errors, testing::Contains(HasSubstr(R"(no font "gothic")")));
}

TEST_F(LocalizationTest, ALanguageIsReadOnlyAsFarAsItIsWanted) {
    AddResource("languages/de/General.json", R"({ "General/menu_back": "Zurück" })");
    const auto isRead = [] { return Localizer::Sources()[0]->Terms.at("Test/Left").Translations.contains("de"); };
    EXPECT_EQ(Localizer::Translate("General/menu_back", "de"), "Zurück");
    EXPECT_FALSE(isRead());
    EXPECT_EQ(Localizer::Translate("Test/Stop", "de"), "Stop");
    EXPECT_TRUE(isRead());
}

TEST_F(LocalizationTest, TheContentCheckHoldsEachLanguageAgainstTheEnglish) {
    AddResource("languages/languages.json", R"([{ "Name": "English", "Code": "en" }, { "Name": "P", "Code": "pl" },
        { "Name": "F", "Code": "fr" }])");
    AddResource("languages/en/Test.json", R"({ "Test/A": "{[N]} <b>a</b>", "Test/B": "{0}", "Test/C": "c",
        "Test/D": "{[N|one:#|other:#]}", "Test/E": "e", "Test/F": "<b>{[N|one:#|other:#]}</b>", "Test/texture_g": "g" })");
    AddResource("languages/pl/Test.json",
                R"({ "Test/A": "{[N]} a", "Test/B": "{1}", "Test/D": "{[N|=1:#|few:#|other:#]}",
        "Test/E": "\u200Fあ", "Test/F": "<b>{[N]}</b>", "Test/H": "h" })");
    AddResource("languages/fr/Test.json",
                R"({ "Test/A": "{[N]} <b>a</b>", "Test/B": "{0}", "Test/D": "{[N|one:#|other:#]}",
        "Test/E": "e", "Test/F": "<b>{[N|one:#|other:#]}</b>" })");
    AddResource("languages/pl/Sentences.json", R"({ "Manual/wires.3wiresrule_1": "a, b", "Test/H": "h" })");
    std::vector<std::string> errors = ContentCheck::Run().Errors();
    EXPECT_THAT(errors,
                testing::IsSupersetOf({HasSubstr("pl: its fonts have no glyph for \"あ\""),
                                       HasSubstr("3wiresrule_1: a rule needs exactly one line feed"),
                                       HasSubstr("pl/Sentences.json: Manual/bigbutton.holdrulecolor1: the term")}));
    std::erase_if(errors, [](const std::string& error) { return error.find(": Test/") == error.npos; });
    EXPECT_THAT(errors, testing::UnorderedElementsAre(
                            HasSubstr("A: has the parameters and tags [{[N]}], but the English has [</b> <b> {[N]}]"),
                            HasSubstr("B: has the parameters and tags [{1}]"),
                            "languages/{pl,fr}/Test.json: Test/C: the term is missing",
                            testing::EndsWith("D: plural forms are missing: many"),
                            HasSubstr("H: there is no such term"), HasSubstr("H: another file gives this term too")));
}

TEST(Localization, TakesTextsApartByCodePoint) {
    EXPECT_EQ(Localization::GetUnicodeCodePoints("A😀"), R"(\u0041\u1F600)");
    EXPECT_EQ(Localization::ReverseWord("añ😀"), "😀ña");
}
