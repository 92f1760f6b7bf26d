#include <fmt/ranges.h>

#include <set>

#include "engine/data/ContentCheck.h"
#include "engine/data/Json.h"
#include "engine/localization/LanguageSource.h"
#include "engine/text/Font.h"
#include "engine/text/Unicode.h"
#include "rules/BombRules.h"
#include "rules/RuleManager.h"

// Holds the files of each language against the English ones. The word lists have their check among the rules.

namespace game {
namespace {

using engine::ContentCheck;
using Pieces = std::set<std::string>;

/// By this count every language has used all its forms for whole numbers below a million.
constexpr int HIGHEST_COUNT = 120;

const std::string SENTENCES_FILE = "Sentences.json";

struct Translation {
    std::string File, Text;
};
using Translations = std::map<std::string, Translation>;

Translations ReadTranslations(const std::string& code, ContentCheck& check) {
    Translations all;
    for (const std::string& file : engine::Resources::List("languages/" + code, ".json")) {
        check.Try([&] {
            for (auto& [term, text] :
                 engine::LoadJson<std::map<std::string, std::string>>(file.substr(0, file.rfind('.'))))
                if (!all.emplace(term, Translation{std::filesystem::path(file).filename(), std::move(text)}).second)
                    check.Fail(fmt::format("{0}: {1}: another file gives this term too", file, term));
        });
    }
    return all;
}

/// Each stretch from an opening sign up to its closing one, without the latter.
Pieces PiecesOf(const std::string& text, char open, char close) {
    Pieces pieces;
    for (std::size_t at = text.find(open); at != text.npos; at = text.find(open, at + 1))
        pieces.insert(text.substr(at, text.find(close, at) - at));
    return pieces;
}

/// "{[NAME]}" with or without plural forms, "{0}", and tags.
Pieces MarkupOf(const std::string& text) {
    Pieces markup;
    for (const std::string& parameter : PiecesOf(text, '{', '}')) {
        const std::size_t forms = parameter.ends_with(']') ? parameter.find('|') : text.npos;
        markup.insert(forms == text.npos ? parameter + "}" : parameter.substr(0, forms) + "]}");
    }
    for (const std::string& tag : PiecesOf(text, '<', '>')) markup.insert(tag + ">");
    return markup;
}

Pieces MissingPluralForms(const std::string& text, const engine::Locale& locale) {
    Pieces missing;
    for (const std::string& parameter : PiecesOf(text, '{', '}')) {
        if (parameter.find('|') == parameter.npos) continue;
        const auto has = [&](const std::string& form) { return parameter.find("|" + form + ":") != parameter.npos; };
        if (!has("other")) missing.insert("other");
        for (int count = 0; count <= HIGHEST_COUNT; ++count)
            if (const std::string form = locale.PluralFormOf(count); !has(form) && !has(fmt::format("={0}", count)))
                missing.insert(form);
    }
    return missing;
}

/// The sentences of an edition's rules. English has no terms for them, since the rules put it together themselves.
struct Sentences {
    Pieces Whole;                            ///< a condition and an action, with a line feed between
    Pieces Halves{"Manual/sentences.seed"};  ///< and the seed that all of them are for

    explicit Sentences(const ManualMetaData& edition) {
        const WireRuleSet wires = WireRuleSetGenerator().GenerateRuleSet(edition.Seed);
        for (const auto& [count, rules] : wires.RulesDictionary)
            for (const Rule& rule : rules) Whole.insert(rule.Terms.at(0));
        const ButtonRuleSet button = ButtonRuleSetGenerator().GenerateRuleSet(edition.Seed);
        for (const Rule& rule : button.RuleList) Whole.insert(rule.Terms.at(0));
        for (const Rule& rule : button.HoldRuleList) Halves.insert(rule.Terms.begin(), rule.Terms.end());
    }
};

/// What is wrong with terms. A fault that many languages share, such as the lack of a new term, is told once.
class TermFaults {
public:
    void Add(const std::string& language, const std::string& file, const std::string& fault) {
        languagesByFault[{file, fault}].push_back(language);
    }

    void Tell(ContentCheck& check) const {
        for (const auto& [place, languages] : languagesByFault) {
            const std::string codes = fmt::format("{0}", fmt::join(languages, ","));
            check.FailInTranslation(fmt::format("languages/{0}/{1}: {2}",
                                                languages.size() == 1 ? codes : "{" + codes + "}", place.first,
                                                place.second));
        }
    }

private:
    std::map<std::pair<std::string, std::string>, std::vector<std::string>> languagesByFault;
};

/// What is wrong with one language.
class LanguageCheck {
public:
    LanguageCheck(ContentCheck& check, TermFaults& faults, const std::string& code)
        : check(check), faults(faults), locale(code), translations(ReadTranslations(code, check)) {}

    const Translations& All() const { return translations; }

    void CheckItself() {
        std::set<char32_t> seen;
        std::u32string lacking;
        for (const auto& [term, translation] : translations) {
            if (const Pieces missing = MissingPluralForms(translation.Text, locale); !missing.empty())
                Fail(term, fmt::format("plural forms are missing: {0}", fmt::join(missing, ", ")));
            for (const char32_t letter : engine::DecodeUtf8(translation.Text))
                if (seen.insert(letter).second && !engine::Font::HasGlyph(letter, locale)) lacking += letter;
        }
        if (lacking.empty()) return;
        check.Fail(fmt::format("languages/{0}: its fonts have no glyph for \"{1}\"; see fonts/cut.sh", locale.Code(),
                               engine::EncodeUtf8(lacking)));
    }

    void CheckAgainst(const Translations& english, const Sentences& sentences) {
        for (const auto& [term, original] : english) {
            // A picture's name is the same in all languages, and not all need what English leaves empty.
            if (term.find("/texture_") != term.npos || original.Text.empty()) continue;
            if (!Demand(term, original.File)) continue;
            const Pieces wanted = MarkupOf(original.Text), given = MarkupOf(translations.at(term).Text);
            if (given != wanted)
                Fail(term, fmt::format("has the parameters and tags [{0}], but the English has [{1}]",
                                       fmt::join(given, " "), fmt::join(wanted, " ")));
            if (term.starts_with("Manual/memory.rule")) CheckCut(term);
        }
        for (const std::string& term : sentences.Whole)
            if (Demand(term, SENTENCES_FILE)) CheckCut(term);
        for (const std::string& term : sentences.Halves) Demand(term, SENTENCES_FILE);
        for (const auto& [term, translation] : translations)
            if (!english.contains(term) && !sentences.Whole.contains(term) && !sentences.Halves.contains(term))
                Fail(term, "there is no such term");
    }

private:
    /// The file is the one where it belongs.
    bool Demand(const std::string& term, const std::string& file) {
        const bool isThere = translations.contains(term) && !translations.at(term).Text.empty();
        if (!isThere) faults.Add(locale.Code(), file, term + ": the term is missing");
        return isThere;
    }

    void CheckCut(const std::string& term) {
        if (std::ranges::count(translations.at(term).Text, '\n') != 1)
            Fail(term, "a rule needs exactly one line feed, where its action begins");
    }

    void Fail(const std::string& term, const std::string& fault) {
        faults.Add(locale.Code(), translations.at(term).File, term + ": " + fault);
    }

    ContentCheck& check;
    TermFaults& faults;
    const engine::Locale locale;
    const Translations translations;
};

void CheckTranslations(ContentCheck& check, TermFaults& faults) {
    const auto languages = engine::LoadJson<std::vector<engine::Language>>("languages/languages");
    LanguageCheck english(check, faults, languages.at(0).Code);
    english.CheckItself();

    RuleManager rules;
    try {
        rules.LoadValidManualMetaData();
    } catch (const std::exception&) {
        return;  // the check of the editions says why
    }
    std::map<int, Sentences> sentencesBySeed;
    for (const engine::Language& language : std::span(languages).subspan(1)) {
        const ManualMetaData* edition = rules.FindEdition(language.Code);
        if (!language.IsEnabled || !edition) continue;
        LanguageCheck translation(check, faults, language.Code);
        translation.CheckItself();
        translation.CheckAgainst(english.All(), sentencesBySeed.try_emplace(edition->Seed, *edition).first->second);
    }
}

const bool CHECKS_TRANSLATIONS = ContentCheck::Register([](ContentCheck& check) {
    TermFaults faults;
    check.Try([&] { CheckTranslations(check, faults); });
    faults.Tell(check);
});

}  // namespace
}  // namespace game
