#include "manual/builder/ManualBuilder.h"

#include <freetype/freetype.h>
#include <freetype/ftcid.h>

#include <nlohmann/json.hpp>

#include "engine/data/Resources.h"
#include "engine/localization/Localizer.h"
#include "manual/builder/ExternalProgram.h"
#include "manual/builder/ManualText.h"
#include "manual/builder/RuleSentences.h"
#include "manual/export/ManualRuleSets.h"
#include "platform/localization/Localization.h"
#include "rules/BombRules.h"
#include "rules/RuleManager.h"
#include "support/GameTest.h"
#include "support/RunProgram.h"

using namespace game;
using testing::AllOf;
using testing::Each;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;
using testing::ThrowsMessage;

namespace {

std::vector<std::string> AllBetween(const std::string& text, const std::string& before, const std::string& after) {
    std::vector<std::string> found;
    for (size_t at = 0; (at = text.find(before, at)) != text.npos;) {
        at += before.size();
        found.push_back(text.substr(at, text.find(after, at) - at));
    }
    return found;
}

std::string Chapter(const std::string& page, const std::string& id) {
    return AllBetween(page, "<section id=\"" + id + "\">", "</section>").at(0);
}

/// What a reader sees: no tags, and one blank between words.
std::string Words(std::string html) {
    for (const std::string tag : {"<b>", "</b>"})
        for (size_t at = 0; (at = html.find(tag, at)) != html.npos;) html.erase(at, tag.size());
    std::string words;
    for (const std::string& piece : AllBetween(html, ">", "<")) {
        std::istringstream stream(piece);
        for (std::string word; stream >> word;) words += word + " ";
    }
    return words;
}

/// Of an outline as the builder draws it.
float WidthOf(const std::string& path) {
    std::istringstream stream(path);
    std::set<float> places;
    float x = 0, next, y;
    for (char command; stream >> command; places.insert(x)) {
        for (int points = command == 'c' ? 3 : command == 'q' ? 2 : 1; points > 0; --points) stream >> next >> y;
        x = command == 'M' ? next : x + next;
    }
    return places.empty() ? 0 : *places.rbegin() - *places.begin();
}

std::string OutputOf(const std::string& command) {
    const std::shared_ptr<FILE> pipe(popen(command.c_str(), "r"), pclose);
    std::string output;
    for (int byte; (byte = fgetc(pipe.get())) != EOF;) output += static_cast<char>(byte);
    return output;
}

class ManualBuilderTest : public GameTest {
protected:
    std::string WebPage(int seed, const std::string& language = "en") const {
        const ManualMetaData edition{.LockCode = "CODE!", .LanguageCode = language, .Seed = seed, .IsValid = true};
        ManualBuilder::WriteWebPage(*RuleManager::GenerateBombRules(edition), Folder / "web");
        return engine::ReadFile(Folder / "web/index.html").value();
    }

    const int PageCount = ManualText().PageCount();
};

TEST_F(ManualBuilderTest, ThePageHasEachChapterOnceAndNeedsNoFileBesideIt) {
    const std::string page = WebPage(1);

    std::vector<std::string> chapters;
    for (const ManualChapter& chapter : ManualChapter::All()) chapters.push_back(chapter.Id);
    EXPECT_EQ(AllBetween(page, "<section id=\"", "\""), chapters);
    EXPECT_EQ(AllBetween(AllBetween(page, "<nav", "</nav>").at(0), "href=\"#", "\""), chapters);
    EXPECT_THAT(page, HasSubstr("<meta name=\"viewport\""));
    EXPECT_THAT(Chapter(page, "TheButton"), HasSubstr("<h2>Releasing a Held Button</h2>"));
    EXPECT_THAT(Chapter(page, "TitlePage"), HasSubstr("CODE!"));
    EXPECT_EQ(AllBetween(page, "CODE", "!").size(), 1u);
    for (const char* unfilled : {"[[", "{{", "data-localize"}) EXPECT_THAT(page, Not(HasSubstr(unfilled)));

    EXPECT_THAT(AllBetween(page, "url(", ":"), AllOf(Not(IsEmpty()), Each(testing::AnyOf("data", "'data"))));
    for (const std::string& link : AllBetween(page, "href=\"", "\""))
        EXPECT_THAT(page, HasSubstr(" id=\"" + link.substr(1) + "\"")) << link;
    for (const char* reference : {" src=", "@import"}) EXPECT_THAT(page, Not(HasSubstr(reference)));
    for (const char* unknown : {":is(", " inset:", "??", "?.", "findLast"})
        EXPECT_THAT(page, Not(HasSubstr(unknown))) << "to a phone of 2019";
}

TEST_F(ManualBuilderTest, TheChaptersSayWhatTheRulesOfTheSeedSay) {
    const std::string first = WebPage(1), second = WebPage(2);
    for (const char* id : {"Wires", "TheButton", "Keypads", "SimonSays", "WhosOnFirst", "Memory", "MorseCode",
                           "ComplicatedWires", "WireSequences", "Mazes", "Knobs"})
        EXPECT_NE(Chapter(first, id), Chapter(second, id)) << id;

    EXPECT_THAT(Words(Chapter(first, "Wires")), HasSubstr("3 wires If there are no red wires, cut the second wire. "));
    EXPECT_THAT(Words(Chapter(first, "TheButton")), HasSubstr("no further. 1 If the button is blue and"));
    EXPECT_THAT(Words(Chapter(second, "TheButton")),
                HasSubstr("White strip: release when the countdown timer has a 3 in"));
    EXPECT_THAT(Words(Chapter(second, "SimonSays")),
                HasSubstr("with A, E, I, O or U If this flashes: "
                          "Red Blue Green Yellow No strikes press Yellow Red Yellow Blue 1"));
    EXPECT_EQ(AllBetween(Chapter(first, "Keypads"), "aria-label=\"", "\"").at(0), "Ϙ");
    // Its own word comes twelfth, and one of the first nine is always on a key.
    EXPECT_THAT(Words(Chapter(second, "WhosOnFirst")),
                HasSubstr("TOP bottom which stop again a gain this one which one pardon witch WARE"));
    EXPECT_THAT(Words(Chapter(first, "MorseCode")),
                HasSubstr("Short first E I S H V U F A R L W P J Long first T N D"));
    EXPECT_THAT(Words(Chapter(first, "MorseCode")), HasSubstr("the key that says SEND."));
    EXPECT_THAT(Words(Chapter(first, "MorseCode")), HasSubstr("CRANE 3.600 MHz CRANK 3.565 MHz"));
    EXPECT_THAT(Words(Chapter(first, "WhosOnFirst")), HasSubstr("A WORD AYE CENT CITE CUE EYE"));
    EXPECT_EQ(AllBetween(Chapter(first, "WhosOnFirst"), "scale(44 14) translate(", ")").at(1), "0 2") << "A WORD";
    EXPECT_THAT(Words(Chapter(first, "Memory")), HasSubstr("Stage 2 If the display is 1, press the button labeled"));
    EXPECT_THAT(Words(Chapter(second, "Memory")),
                HasSubstr("If the display is 2, press the button in the third position."));
    EXPECT_THAT(Words(Chapter(first, "ComplicatedWires")),
                HasSubstr("White only C N C B Red, no blue E B C B Blue, no red E P N P"));
    EXPECT_THAT(Words(Chapter(second, "WireSequences")),
                HasSubstr("Red wires Wire Cut if it goes to "
                          "1st A or C 2nd B 3rd A or C 4th A, B or C 5th B 6th Never cut"));
    EXPECT_THAT(Chapter(first, "Knobs"), HasSubstr("dark, dark, lit, dark, lit, lit. lit, lit, lit, lit, dark, lit."));
}

TEST_F(ManualBuilderTest, BrowsersLeaveTheWordsAndTheNotesAlone) {
    const std::string page = WebPage(1);
    EXPECT_THAT(page, HasSubstr("<meta name=\"google\" content=\"notranslate\">")) << "or Chrome offers a translation";
    EXPECT_THAT(page, HasSubstr("<body translate=\"no\">")) << "Firefox does not heed it on <html>";
    EXPECT_THAT(page, Not(HasSubstr("autocomplete=\"off\""))) << "notes would go with a page that is thrown away";
}

TEST_F(ManualBuilderTest, DrawnMarksAreToldToAScreenReader) {
    constexpr std::pair<const char*, const char*> MARKS[] = {{"Keypads", ".+"},
                                                             {"WhosOnFirst", "[1-6]/6"},
                                                             {"MorseCode", "((dot|dash) )+"},
                                                             {"Knobs", "((lit|dark)[,.] ){12}|UP"}};
    const std::string page = WebPage(1);
    for (const auto& [id, mark] : MARKS) {
        const std::string chapter = Chapter(page, id);
        const auto marks = AllBetween(chapter.substr(chapter.find("</header>")), "role=\"img\" aria-label=\"", "\"");
        EXPECT_THAT(marks, AllOf(Not(IsEmpty()), Each(testing::MatchesRegex(mark)))) << id;
    }
    EXPECT_THAT(Chapter(page, "Mazes"), HasSubstr("<caption>6 3, 1 2</caption>")) << "where the rings are";
    EXPECT_THAT(Words(Chapter(page, "Mazes")), HasSubstr("6 3, 1 2 right down left right"));
}

TEST_F(ManualBuilderTest, ThePausesInsideAMorseSignalAreAllAlike) {
    std::set<int> pauses;
    for (const std::string& signal : AllBetween(Chapter(WebPage(1), "MorseCode"), "<path d=\"M5 5h", "\" ")) {
        // "14M35 5h0.01" is a dash and a dot.
        std::istringstream parts(signal);
        float start = 5, length, next, height;
        for (char sign; parts >> length >> sign >> next >> height >> sign; start = next)
            pauses.insert(std::lround(next - start - length));
    }
    EXPECT_EQ(pauses.size(), 1u);
}

TEST_F(ManualBuilderTest, AnotherLanguageGetsItsOwnWordsAsTextAndNoEnglishRule) {
    auto source = std::make_shared<engine::LanguageSource>(*engine::Localizer::Sources().at(0));
    source->AddLanguage({.Name = "Yiddish", .Code = "yi"});
    engine::Localizer::Sources().at(0) = source;
    ASSERT_TRUE(engine::Localizer::SetLanguage("yi", false));
    EXPECT_THAT([&] { WebPage(2, "yi"); }, ThrowsMessage<std::exception>(HasSubstr("Manual/wires.3wiresrule_1")));

    const auto translate = [&](const std::string& term, const char* text) {
        source->Terms[term].Translations["yi"] = text;
    };
    const auto rules = RuleManager::GenerateBombRules({.Seed = 2});
    for (const auto& [term, _] : GetManualRuleSet(rules->WireRuleSet).EnglishStrings) translate(term, "A\nb, c.");
    for (const auto& [term, _] : GetManualRuleSet(rules->ButtonRuleSet).EnglishStrings) translate(term, "D\ne.");
    for (const auto& [stage, lines] : GetManualRuleSet(rules->MemoryRuleSet).RulesDictionary)
        for (const auto& line : lines) translate(line.Term, "At {0}\nf.");
    translate("Manual/wires.title", "<b>bold</b><script>");
    translate("MorseComponent/label_send", "SEND IT AT ONCE");
    translate("Manual/sentences.seed", "1");
    EXPECT_THAT([&] { WebPage(2, "yi"); }, ThrowsMessage<std::exception>(HasSubstr("those of seed 1, not 2")));
    translate("Manual/sentences.seed", "2");

    const std::string page = WebPage(2, "yi");
    EXPECT_THAT(page, HasSubstr(R"(<html lang="yi" dir="rtl">)"));
    EXPECT_THAT(page, HasSubstr("<h1><b>bold</b>&lt;script&gt;</h1>"));
    EXPECT_THAT(page, HasSubstr(R"(<td>A</td><td class="action">b, c.</td>)"));
    EXPECT_THAT(Words(page), HasSubstr("At 1 f. At 2 f."));
    const std::string outline = AllBetween(page, R"(aria-label="SEND IT AT ONCE" d=")", "\"").at(0);
    EXPECT_NEAR(WidthOf(outline), 680, 30) << "as its key, in tenths";
    EXPECT_THAT(page, HasSubstr(".module { float: left;"));

    translate("Manual/wires.title", "ཀ");
    EXPECT_THAT([&] { WebPage(2, "yi"); }, ThrowsMessage<std::exception>(HasSubstr("no glyph for \"ཀ\"")));
}

TEST_F(ManualBuilderTest, WordsThatSoundAlikeStandTogetherInJapaneseToo) {
    engine::Localizer::SetLanguage("ja", false);
    EXPECT_THAT(Words(Chapter(WebPage(1, "ja"), "WhosOnFirst")), HasSubstr(" はし 橋 箸 端 "));
}

TEST_F(ManualBuilderTest, TheTellingWordsAreBoldInEveryScript) {
    const std::array<const char*, 3> CASES[] = {
        {"no nothing, the last digit", "no|last|last digit", "[no] nothing, the [last digit]"},
        {"красный, красных", "красн|красных", "красный, [красных]"},
        {"אדום ואדום", "אדום", "[אדום] ואדום"},
        {"赤いワイヤが2本、12", "赤|2", "[赤]いワイヤが[2]本、12"},
        {"마지막 선을", "선", "마지막 [선]을"},
        {"สายสีแดงที่", "แดง|ท", "สายสี[แดง]ที่"},
        {"anything", "", "anything"}};
    for (const auto& [text, list, expected] : CASES) {
        std::string marked;
        for (const engine::Json& run : Stressed(text, list))
            marked += run.value("Plain", "") + (run.contains("Bold") ? "[" + run.value("Bold", "") + "]" : "");
        EXPECT_EQ(marked, expected);
    }
}

TEST_F(ManualBuilderTest, TheProgramWritesLetterPagesWhereTheGameFindsThemAndAgainOnlyAfterAChange) {
    const std::filesystem::path root = Folder / "a folder; $(odd)";
    for (const char* setting : {"PYTHONSAFEPATH", "PYTHONOPTIMIZE"}) setenv(setting, "2", true);  // as some profiles do
    const ProgramResult result = RunProgram("vantorel-manual --out '" + root.string() + "' --language en");
    ASSERT_EQ(result.ExitCode, 0) << result.Output;
    EXPECT_EQ(result.Output, "");
    EXPECT_TRUE(exists(root / "Codexa/en/web/index.html"));

    RuleManager::Instance().Initialize();
    const std::string pdf =
        root / ("Codexa/en/print/Vantorel-BombDefusalManual-v" + RuleManager::Instance().GetManualVersion() + ".pdf");
    ExternalProgram({"pdftotext", "-bbox", pdf, Folder / "pages.html"}).Finish();
    EXPECT_EQ(AllBetween(engine::ReadFile(Folder / "pages.html").value(), "<page ", ">"),
              std::vector<std::string>(PageCount, R"(width="612.000000" height="792.000000")"));

    engine::Resources::AddRoot(root);
    Localization::UpdateManualTextureAssets();
    for (int page = 1; page <= PageCount; ++page) {
        const auto picture = engine::Localizer::FindTexture("Manual/texture_page" + std::to_string(page));
        ASSERT_TRUE(picture) << page;
        EXPECT_EQ(picture->parent_path(), root / "Manual/en");
        EXPECT_GT(file_size(*picture), 20'000u) << "an empty page compresses to less";
    }

    // With a broken typesetter, a build fails exactly when it tries to typeset.
    engine::WriteFile(Folder / "weasyprint.py", "raise SystemExit(1)");
    setenv("PYTHONPATH", Folder.c_str(), true);
    auto& terms = engine::Localizer::Sources().at(0)->Terms;
    terms["Controls/defused"].Translations["en"] = "Another word of a menu";
    EXPECT_NO_THROW(ManualBuilder(root).BuildLanguage("en"));
    const std::filesystem::path kept = Folder / "kept";
    copy(root, kept, std::filesystem::copy_options::recursive);
    engine::WriteFile(root / "typeset/en-pictures.txt", "another edition's");
    EXPECT_ANY_THROW(ManualBuilder(root).BuildLanguage("en"));
    remove_all(root);
    rename(kept, root);
    terms["MorseComponent/label_send"].Translations["en"] = "GO";
    EXPECT_THAT([&] { ManualBuilder(root).BuildLanguage("en"); },
                ThrowsMessage<std::exception>(HasSubstr("python3 failed")));

    EXPECT_EQ(RunProgram("vantorel-manual --out '" + root.string() + "' --web").ExitCode, 0);
    EXPECT_TRUE(exists(root / "Codexa/ar/web/index.html"));
    EXPECT_FALSE(exists(std::filesystem::path(pdf)));
    EXPECT_FALSE(exists(root / "Manual/en"));
}

TEST_F(ManualBuilderTest, AFullPageIsSetSmallerWithAllItsRowsOrRefused) {
    const std::string page = WebPage(1);
    const auto typeset = [&](int rows, const std::string& title) {
        std::string body = "<header><h1>" + title + "</h1></header><table style='float: left'>";
        for (int row = 1; row <= rows; ++row) body += fmt::format("<tr><td>row{}</td></tr>", row);
        engine::WriteFile(Folder / "web/index.html",
                          page.substr(0, page.find("<section")) + "<section><div class='page'>" + body + "</table>");
        ManualBuilder::Print(Folder / "web/index.html", Folder / "page.pdf");
        return OutputOf("pdftotext -bbox '" + (Folder / "page.pdf").string() + "' -");
    };
    const std::string words = typeset(50, "A title that is somewhat too long");
    EXPECT_EQ(AllBetween(words, "<page ", ">").size(), 1u);
    EXPECT_THAT(words, testing::ContainsRegex(R"(yMax="[67][0-9.]+">row50<)"));
    EXPECT_THAT(words, testing::ContainsRegex(R"(xMax="4[0-2][0-9.]+" yMax="[0-9.]+">long<)")) << "beside the drawing";

    EXPECT_THROW(typeset(70, "Short"), std::runtime_error);
    EXPECT_THROW(typeset(1, std::string(40, 'W')), std::runtime_error);
}

TEST_F(ManualBuilderTest, EachPackagedEditionHasItsPagesInTheGamesOwnFonts) {
    RuleManager::Instance().Initialize();
    std::string missing;
    for (const auto& [code, edition] : RuleManager::Instance().ValidManualMetaDatas()) {
        const auto pdf = engine::Resources::Find(
            fmt::format("Codexa/{}/print/Vantorel-BombDefusalManual-v{}.pdf", code, edition.ManualVersion));
        if (!pdf) {
            missing += " " + code;
            continue;
        }
        EXPECT_EQ(engine::Resources::List("Manual/" + code, ".png").size(), 2u * PageCount) << code;
        // Some versions of the typesetter add a size.
        const auto fonts = AllBetween(OutputOf("pdffonts '" + pdf->string() + "'"), "+", " ");
        EXPECT_THAT(fonts, testing::Contains(StartsWith("Text1"))) << code;
        EXPECT_THAT(fonts, Each(testing::MatchesRegex("(Text[0-9]|Label)(-Bold)?(-[0-9.]+)?"))) << code;
    }
    if (!missing.empty()) GTEST_SKIP() << "This build has typeset no manual in" << missing;
}

TEST_F(ManualBuilderTest, EachFontNumbersItsGlyphsByTheirPlaceOrManyPrintsAreBlank) {
    FT_Library library;
    ASSERT_EQ(FT_Init_FreeType(&library), 0);
    for (const std::string& file : engine::Resources::List("fonts", "tf")) {
        FT_Face font;
        ASSERT_EQ(FT_New_Face(library, engine::Resources::Find(file)->c_str(), 0, &font), 0) << file;
        FT_Bool hasItsOwnNumbers = false;
        FT_Get_CID_Is_Internally_CID_Keyed(font, &hasItsOwnNumbers);
        EXPECT_FALSE(hasItsOwnNumbers) << file << ": see fonts/number_glyphs.py";
    }
    FT_Done_FreeType(library);
}

TEST_F(ManualBuilderTest, FailuresAreReportedAsFailures) {
    EXPECT_THAT([] { ExternalProgram({"false"}).Finish(); }, ThrowsMessage<std::exception>("false failed"));
    EXPECT_THAT([] { ExternalProgram({"no-such-program"}); },
                ThrowsMessage<std::exception>(HasSubstr("Could not start")));
    EXPECT_EQ(RunProgram("vantorel-manual --out /dev/null/manual").ExitCode, 1);
    EXPECT_EQ(RunProgram("vantorel-manual --out " + Folder.string() + " --language none").ExitCode, 1);
    EXPECT_EQ(RunProgram("vantorel-manual --rules 2147483648").ExitCode, 2);
    EXPECT_EQ(RunProgram("vantorel-manual --rules -2147483648").ExitCode, 0);

    AddResource("handbook/chapters/Mazes.html", "[[Manual/nothing]]");
    EXPECT_THAT([&] { WebPage(1); }, ThrowsMessage<std::exception>(HasSubstr("Manual/nothing")));
}

}  // namespace
