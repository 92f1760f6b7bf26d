#include "engine/text/Locale.h"

#include "engine/localization/Localizer.h"
#include "engine/text/Unicode.h"
#include "support/GameTest.h"

using namespace engine;

TEST(Locale, KnowsWhereALineMayBegin) {
    const std::pair<std::string, std::u32string> cases[] = {
        {"ja", U"ワイヤーを、|「切って」。"}, {"ja", U"当直室で|右クリック"},
        {"zh-CN", U"模块，|别抖。"},          {"th", U"ให้|ผู้เชี่ยวชาญ"},
        {"ko", U"전선을 |자르세요."},         {"fr", U"😀 |Coupez ! |10\u00A0s"},
        {"no such code", U"a b\n|c d"}};
    for (const auto& [code, marked] : cases) {
        std::u32string text = marked, found;
        std::erase(text, U'|');
        const std::vector<bool> starts = Locale(code).LineStarts(text);
        for (std::size_t i = 0; i < text.size(); ++i) found += (starts[i] ? U"|" : U"") + text.substr(i, 1);
        EXPECT_EQ(EncodeUtf8(found), EncodeUtf8(marked));
    }
}

TEST(Locale, SortsAndChangesCaseAsEachLanguageDoes) {
    EXPECT_LT(Locale("de").SortKey("Ärger"), Locale("de").SortKey("bombe"));
    EXPECT_GT(Locale("sv").SortKey("ärlig"), Locale("sv").SortKey("Zon"));
    EXPECT_GT(Locale("cs").SortKey("chyba"), Locale("cs").SortKey("hodiny"));
    EXPECT_EQ(Locale("de").ToUpper("weiß"), "WEISS");
    EXPECT_EQ(Locale("tr").ToLower("KIRMIZI İ"), "kırmızı i");
}

using PluralTest = GameTest;

TEST_F(PluralTest, ACountTakesTheFormOfTheCurrentLanguage) {
    Localizer::Sources().front()->AddLanguage({"Polish", "pl"});
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {"en", "0", "none"},    {"en", "1", "1 one"},     {"en", "22", "22 other"},
        {"pl", "22", "22 few"}, {"pl", "12", "12 other"}, {"pl", "?", "? other"}};
    for (const auto& [language, count, words] : cases) {
        Localizer::SetLanguage(language, /*remember=*/false);
        EXPECT_EQ(Localizer::FillParameters("{[N|=0:none|one:# one|few:# few|other:# other]}", {{"N", count}}), words);
    }
    EXPECT_EQ(Localizer::FillParameters("{[UNKNOWN|other:#]}"), "{[UNKNOWN|other:#]}");
}

TEST_F(PluralTest, ATextDoesNotSwellHoweverOftenItNamesALongValue) {
    const TermParameters values{{"N", std::string(5000, 'n')}};
    EXPECT_EQ(Localizer::FillParameters("{[N]}{[N]}{[N]}", values).size(), 10'000);
    EXPECT_EQ(Localizer::FillParameters("{[N|other:###]}", values).size(), 10'000);
}
