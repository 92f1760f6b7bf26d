#include "manual/builder/RuleTables.h"

#include <fmt/format.h>

#include <nlohmann/json.hpp>
#include <pugixml.hpp>
#include <sstream>

#include "engine/data/ContentError.h"
#include "engine/data/Enums.h"
#include "engine/data/Resources.h"
#include "engine/localization/Localizer.h"
#include "engine/text/Locale.h"
#include "engine/text/Typeface.h"
#include "engine/text/Unicode.h"
#include "manual/builder/RuleSentences.h"
#include "manual/diagrams/MazePicture.h"
#include "manual/diagrams/VennDiagramGenerator.h"
#include "manual/export/ManualRuleSets.h"
#include "platform/localization/Localization.h"
#include "rules/BombRules.h"
#include "rules/RuleLanguage.h"
#include "rules/logic/WidgetRules.h"

namespace game {
namespace {

using engine::Json;

std::string Word(const std::string& term) {
    return Localization::GetLocalizedString(term, false);
}

/// Never taken from another language, whose sentences may be those of another seed.
std::string TranslationInto(const std::string& language, const std::string& term) {
    for (const auto& source : engine::Localizer::Sources())
        if (const std::string* translation = source->Find(term, language)) return *translation;
    throw engine::ContentError("languages/" + language, "no term \"" + term + "\"");
}

/// English is always what the rule itself says. Another language's words for a term were written for one seed, and
/// would be wrong rules with any other.
std::string SentenceOf(const std::string& term, const std::string& english, const ManualMetaData& edition) {
    if (edition.LanguageCode == "en" || !edition.IsValid) return english;
    const std::string sentence = TranslationInto(edition.LanguageCode, term);
    if (const std::string seed = TranslationInto(edition.LanguageCode, "Manual/sentences.seed");
        seed != std::to_string(edition.Seed))
        throw engine::ContentError(fmt::format("languages/{0}/Sentences.json", edition.LanguageCode),
                                   fmt::format("its rules are those of seed {0}, not {1}", seed, edition.Seed));
    return sentence;
}

/// Letter for letter, as on the bomb.
std::string Capitals(std::u32string letters) {
    return engine::EncodeUtf8(RuleLanguage::ToUpper(std::move(letters)));
}

/// In the order of the language's dictionaries, but the words that `order` lists come first, as they stand there.
Json SortedByWord(Json rows, const std::string& order = "") {
    const std::string places = "||" + order + "|";  // a display can also be empty
    std::ranges::sort(rows.get_ref<Json::array_t&>(), {}, [&](const Json& row) {
        const auto word = row["Word"].get<std::string>();
        return std::pair(places.find("|" + word + "|"), engine::Locale::Current().SortKey(word));
    });
    return rows;
}

Json Wires(const ManualWireRuleSet& record, const ManualMetaData& edition) {
    Json tables;
    for (const auto& [count, terms] : record.RuleTerms) {
        Json rows;
        for (const std::string& term : terms)
            rows.push_back(
                RuleSentence(SentenceOf(term, record.EnglishStrings.at(term), edition), Word("Manual/wires.stress")));
        tables.push_back({{"Count", count}, {"Rules", rows}});
    }
    return tables;
}

Json Button(const ManualButtonRuleSet& record, const ManualMetaData& edition) {
    const auto textOf = [&](const std::string& term) {
        return SentenceOf(term, record.EnglishStrings.at(term), edition);
    };
    constexpr const char* DIGITS = "0|1|2|3|4|5|6|7|8|9";
    Json press, hold;
    for (const std::string& term : record.InitialRuleTerms) {
        press.push_back(RuleSentence(textOf(term), Word("Manual/bigbutton.stress")));
        press.back()["Number"] = press.size();
    }
    for (size_t i = 0; i < record.HoldRuleQueryTerms.size(); ++i)
        hold.push_back({{"Strip", textOf(record.HoldRuleQueryTerms[i])},
                        {"Release", Stressed(textOf(record.HoldRuleSolutionTerms[i]), DIGITS)}});
    return {{"Press", press}, {"Hold", hold}};
}

/// The SVG path of a keypad's symbol, in the middle of a square of 1000. Set as text it would be at the mercy of the
/// reader's browser: one is a combining mark, one runs from right to left, and their heights differ.
std::string DrawnSymbol(const std::string& symbol) {
    constexpr float SQUARE = 1000, SYMBOL_SIZE = 660;
    const engine::Typeface& face = engine::Typeface::Get("DejaVuSans.ttf");
    const unsigned glyph = face.Shape(engine::DecodeUtf8(symbol), 0, 1, /*isRightToLeft=*/false).at(0).Id;
    if (glyph == 0) throw engine::ContentError("fonts/DejaVuSans.ttf", "no glyph for " + symbol);
    const engine::Rect ink = face.InkOf(glyph);
    const float em = SYMBOL_SIZE / std::max(ink.Size.x, ink.Size.y);
    return face.PathOf(glyph, SQUARE / 2 - ink.Center() * engine::Vec2(em, -em), engine::Vec2(em));
}

Json Keypad(const KeypadRuleSet& rules) {
    Json columns;
    for (const auto& column : rules.PrecedenceLists) {
        Json glyphs;
        for (const std::string& symbol : column)
            glyphs.push_back({{"Symbol", symbol}, {"Outline", DrawnSymbol(symbol)}});
        columns.push_back({{"Glyphs", glyphs}});
    }
    return columns;
}

/// Four keys that a bomb could show: all of one column, and of no other.
Json KeypadExample(const KeypadRuleSet& rules) {
    std::vector<std::string> column(rules.PrecedenceLists.front().begin(), rules.PrecedenceLists.front().end());
    const auto columnsWith = [&](const std::string& symbol) {
        return std::ranges::count_if(rules.PrecedenceLists,
                                     [&](const auto& other) { return std::ranges::count(other, symbol) > 0; });
    };
    std::ranges::stable_sort(column, {}, columnsWith);

    Json keys;
    for (int key = 0; key < 4; ++key)
        keys.push_back({{"X", 57 + 86 * (key % 2)}, {"Y", 67 + 86 * (key / 2)}, {"Outline", DrawnSymbol(column[key])}});
    return keys;
}

Json Simon(const ManualSimonRuleSet& record) {
    const auto pad = [](const std::string& term) -> Json {
        const std::string color = term.substr(term.find('.') + 1);
        return {{"Name", Word(term)}, {"Pad", engine::Resources::Read("handbook/drawings/pad-" + color + ".svg")}};
    };
    Json flashes, tables;
    for (const SimonColor color : engine::ValuesOf<SimonColor>())
        flashes.push_back(pad(SimonRuleSet::GetTermForColor(color)));
    for (const auto& [key, maps] : record.RuleList) {
        Json rows;
        for (const TermList& map : maps) {
            Json presses;
            for (const std::string& term : map) presses.push_back(pad(term));
            rows.push_back({{"Strikes", rows.size()}, {"Presses", presses}});
        }
        tables.push_back({{"HasVowel", key == SimonRuleSet::HAS_VOWEL_STRING}, {"Flashes", flashes}, {"Rows", rows}});
    }
    return tables;
}

Json WhosOnFirst(const LocalizedWhosOnFirstRuleSet& record) {
    Json displays, lists;
    for (const auto& [term, button] : record.RuleSet.DisplayTermToButtonIndexMap) {
        const auto [row, column] = Positions::WHOS_ON_FIRST_BUTTONS.PositionOf(button);
        displays.push_back({{"Word", record.EnglishStrings.at(term)},
                            {"Row", row},
                            {"Column", column},
                            {"Place", fmt::format("{}/{}", button + 1, WhosOnFirstRuleSet::NUM_BUTTONS)}});
    }
    // Small letters can be set larger.
    const auto small = [&](const std::string& term) {
        return engine::Locale::Current().ToLower(record.EnglishStrings.at(term));
    };
    for (const auto& [term, precedence] : record.RuleSet.TermsPrecedenceMap) {
        // Nobody gets past the word that was read, nor past more words than the keys leave out of the group.
        const auto limit = precedence.end() - WhosOnFirstRuleSet::NUM_BUTTONS;
        const auto last = std::find(precedence.begin(), limit, term);
        Json before = Json::array();
        for (auto word = precedence.begin(); word != last; ++word) before.push_back(small(*word));
        lists.push_back({{"Word", record.EnglishStrings.at(term)}, {"Before", before}, {"Last", small(*last)}});
    }
    // The expert hears the words, and some dictionaries tear apart what sounds alike.
    const std::string order = Word("Manual/whosonfirst.order");
    return {{"Displays", SortedByWord(displays, order)}, {"Lists", SortedByWord(lists, order)}};
}

Json Memory(const ManualMemoryRuleSet& record, const ManualMetaData& edition) {
    Json stages;
    auto english = record.EnglishStrings.begin();
    for (const auto& [stage, rules] : record.RulesDictionary) {
        Json rows;
        for (const auto& [term, args] : rules) {
            RuleArgs numbered;
            for (size_t i = 0; i < args.size(); ++i) numbered.Add(std::to_string(i), args[i]);
            const std::string text = SubArgs(SentenceOf(term, *english++, edition), numbered);
            rows.push_back(RuleSentence(text, Word("Manual/memory.stress")));
        }
        stages.push_back({{"Stage", stage + 1}, {"Rules", rows}});
    }
    return stages;
}

/// The expert hears a signal and wants its letter, so the signals are sorted: short before long, blink by blink.
Json Morse(const MorseCodeRuleSet& rules) {
    constexpr int MARGIN = 5, DASH = 14, GAP = 16;  // between the middles of their round ends
    constexpr double TABLE_HEIGHT = 38;             // in the page's type size
    const auto isEarlier = [](const std::string& a, const std::string& b) {
        return std::ranges::lexicographical_compare(a, b, std::greater());
    };
    std::map<std::string, std::vector<std::string>, decltype(isEarlier)> lettersByCode;
    for (const auto& [letter, signal] : rules.SignalDict) {
        std::string code;
        for (const SignalEnum part : signal) code += part == SignalEnum::Dot ? '.' : '-';
        lettersByCode[code].push_back(Capitals({letter}));
    }

    Json dotFirst, dashFirst, words;
    int width = 0;
    for (const auto& [code, letters] : lettersByCode) {
        // Lines with round ends: a dot has next to no length.
        std::string path;
        Json blinks;
        int x = MARGIN;
        for (const char part : code) {
            blinks.push_back(part == '.' ? "dot" : "dash");
            path += fmt::format("M{} 5h{}", x, part == '.' ? 0.01 : DASH);
            x += GAP + (part == '.' ? 0 : DASH);
        }
        width = std::max(width, x - GAP + MARGIN);
        (code[0] == '.' ? dotFirst : dashFirst)
            .push_back({{"Letters", fmt::format("{}", fmt::join(letters, " "))}, {"Blinks", blinks}, {"Path", path}});
    }
    for (const auto& [frequency, term] : rules.FrequencyTermMap)
        words.push_back({{"Word", Capitals(MorseCodeRuleSet::WordOf(term))}, {"Frequency", frequency}});
    return {{"Groups", {{{"Key", "dotfirst"}, {"Signals", dotFirst}}, {{"Key", "dashfirst"}, {"Signals", dashFirst}}}},
            {"RowHeight", fmt::format("{:.2f}", TABLE_HEIGHT / std::max(dotFirst.size(), dashFirst.size()))},
            {"Width", width},
            {"Words", SortedByWord(words)}};
}

Json Venn(const VennWireRuleSet& rules) {
    struct Colors {
        const char* Name;
        bool Red, Blue;
    };
    Json rows;
    for (const auto [name, red, blue] :
         {Colors{"white", false, false}, {"redonly", true, false}, {"blueonly", false, true}, {"both", true, true}}) {
        Json letters;
        for (const bool star : {false, true})
            for (const bool lamp : {false, true})
                letters.push_back(VennDiagramGenerator::GetTerm(rules, {red, blue, star, lamp}));
        rows.push_back({{"Colors", name}, {"Letters", letters}});
    }
    return rows;
}

Json WireSequence(const WireSequenceRuleSet& rules) {
    const auto table = [](const char* color, const TermList& terms) -> Json {
        Json rows;
        for (const std::string& term : terms) rows.push_back({{"Number", rows.size() + 1}, {"Term", term}});
        return {{"Color", color}, {"Rows", rows}};
    };
    return {table("red", rules.RedTerms), table("blue", rules.BlueTerms), table("black", rules.BlackTerms)};
}

/// What is inside a maze's picture. At a third of a page's width, its walls and rings need a heavier pen.
std::string DrawnForPrint(const Maze& maze) {
    constexpr float WALL = 7, RING = 5;
    pugi::xml_document picture;
    picture.load_string(ToSVG(maze).c_str());
    std::ostringstream drawing;
    for (pugi::xml_node shape : picture.document_element()) {
        pugi::xml_attribute pen = shape.attribute("stroke-width");
        if (shape.name() == std::string_view("line"))
            pen = std::max(pen.as_float(), WALL);
        else if (shape.attribute("fill").value() == std::string_view("none"))
            pen = RING;
        shape.print(drawing, "", pugi::format_raw);
    }
    return drawing.str();
}

/// The ways out of each cell, row by row, for those who cannot see the walls.
Json OpenWays(const Maze& maze) {
    Json rows;
    for (int y = 0; y < maze.Size; ++y) {
        Json cells;
        for (int x = 0; x < maze.Size; ++x) {
            const MazeCell& cell = maze.GetCell(x, y);
            Json ways;
            if (!cell.WallLeft) ways.push_back("left");
            if (!cell.WallAbove) ways.push_back("up");
            if (!cell.WallRight) ways.push_back("right");
            if (!cell.WallBelow) ways.push_back("down");
            cells.push_back(ways);
        }
        rows.push_back(cells);
    }
    return rows;
}

Json Mazes(const MazeRuleSet& rules) {
    constexpr int CELL = 50;
    Json mazes;
    for (const Maze& maze : rules.GetMazes()) {
        Json numbers;
        for (int i = 0; i < maze.Size; ++i) numbers.push_back({{"Number", i + 1}, {"At", CELL * i + CELL / 2}});
        std::vector<std::string> rings;
        for (const MazePoint ring : maze.Identifiers()) rings.push_back(fmt::format("{} {}", ring.X + 1, ring.Y + 1));
        mazes.push_back({{"Drawing", DrawnForPrint(maze)},
                         {"Numbers", numbers},
                         {"Rings", fmt::format("{}", fmt::join(rings, ", "))},
                         {"Rows", OpenWays(maze)}});
    }
    return mazes;
}

Json Passwords(const ManualPasswordRuleSet& record) {
    std::vector<std::u32string> words;
    for (const auto& [term, word] : record.EnglishStrings) words.push_back(engine::DecodeUtf8(word));
    // The expert hears one drum after the other, so no two letters count as one and none changes places.
    std::ranges::sort(words, {}, [](const std::u32string& word) {
        std::vector<std::string> keys;
        for (const char32_t letter : word)
            keys.push_back(engine::Locale::Current().SortKey(engine::EncodeUtf8({&letter, 1})));
        return keys;
    });

    constexpr size_t COLUMNS = 3;
    const size_t height = (words.size() + COLUMNS - 1) / COLUMNS;
    Json columns;
    char32_t initial = 0;
    for (size_t count = 0; const std::u32string& word : words) {
        Json letters;
        for (const char32_t letter : word) letters.push_back(engine::EncodeUtf8({&letter, 1}));
        columns[count++ / height]["Words"].push_back({{"Letters", letters}, {"StartsGroup", word[0] != initial}});
        initial = word[0];
    }
    return columns;
}

/// Drums that spell nothing, in the language's own letters.
Json PasswordExample(const PasswordRuleSet& rules) {
    Json drums;
    for (const size_t place : {16, 23, 0, 9, 21})
        drums[fmt::format("Drum{}", drums.size() + 1)] = Capitals({rules.Alphabet.at(place % rules.Alphabet.size())});
    return drums;
}

/// The lamps sit in two groups of three columns.
Json Lamps(const LEDConfiguration& pattern) {
    Json lamps;
    for (size_t i = 0; i < pattern.size(); ++i) {
        const auto [row, column] = Positions::KNOB_LEDS.PositionOf(i);
        lamps.push_back({{"X", 15 + 22 * column + 11 * (column / 3)},
                         {"Y", 17 + 22 * row},
                         {"IsLit", pattern[i]},
                         {"EndsRow", column == Positions::KNOB_LEDS.Columns - 1}});
    }
    return lamps;
}

Json Knob(const NeedyKnobRuleSet& rules) {
    using Solutions = NeedyKnobSolutions;
    Json rows;
    for (const auto& [solution, angle] : {std::pair{&Solutions::UpPosition, 0},
                                          {&Solutions::DownPosition, 180},
                                          {&Solutions::LeftPosition, -90},
                                          {&Solutions::RightPosition, 90}}) {
        Json patterns;
        for (size_t i = 0; i < rules.Rules.size(); ++i)
            if (rules.Rules[i].Solution == solution) patterns.push_back({{"Lamps", Lamps(rules.LEDConfigurations[i])}});
        rows.push_back({{"Term", solution->Term}, {"Angle", angle}, {"Patterns", patterns}});
    }
    return rows;
}

Json Indicators() {
    std::vector<std::string> labels;
    for (size_t i = 1; i <= INDICATOR_LABELS.size(); ++i)
        labels.push_back(Word(fmt::format("IndicatorWidget/LABEL{}", i)));
    std::ranges::sort(labels, {}, [](const auto& label) { return engine::Locale::Current().SortKey(label); });
    return labels;
}

}  // namespace

Json RuleTables(const BombRules& rules) {
    const ManualMetaData& edition = rules.ManualMetaData;
    const Json knob = Knob(rules.NeedyKnobRuleSet);
    return {{"Wires", Wires(GetManualRuleSet(rules.WireRuleSet), edition)},
            {"Button", Button(GetManualRuleSet(rules.ButtonRuleSet), edition)},
            {"Keypad", Keypad(rules.KeypadRuleSet)},
            {"KeypadExample", KeypadExample(rules.KeypadRuleSet)},
            {"Simon", Simon(GetManualRuleSet(rules.SimonRuleSet))},
            {"WhosOnFirst", WhosOnFirst(GetLocalizedRuleset(rules.WhosOnFirstRuleSet))},
            {"Memory", Memory(GetManualRuleSet(rules.MemoryRuleSet), edition)},
            {"Morse", Morse(rules.MorseCodeRuleSet)},
            {"Venn", Venn(rules.VennWireRuleSet)},
            {"WireSequence", WireSequence(rules.WireSequenceRuleSet)},
            {"Mazes", Mazes(rules.MazeRuleSet)},
            {"Passwords", Passwords(GetManualRuleSet(rules.PasswordRuleSet))},
            {"PasswordExample", PasswordExample(rules.PasswordRuleSet)},
            {"Knob", knob},
            {"KnobExample", knob[0]["Patterns"][0]},  // the drawing's pointer is up
            {"Indicators", Indicators()}};
}

}  // namespace game
