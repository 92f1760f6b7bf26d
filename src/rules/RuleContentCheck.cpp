#include <fmt/format.h>

#include <set>

#include "engine/data/ContentCheck.h"
#include "engine/data/ContentError.h"
#include "engine/localization/Localizer.h"
#include "engine/text/Unicode.h"
#include "rules/BombRules.h"
#include "rules/RuleLanguage.h"
#include "rules/RuleManager.h"

// Checks the editions of the manual, and for each language the word lists that its rules are made of.

namespace game {
namespace {

using engine::ContentCheck;

const std::string META_DATA_FILE = std::string(RuleManager::META_DATA_RESOURCE) + ".json";

std::string LanguageFolder() {
    return "languages/" + RuleLanguage::Code();
}

void CheckRecord(ContentCheck& check, const ManualMetaData& edition) {
    const std::string& code = edition.LockCode;
    if (code.size() != 3 || code.find_first_not_of("0123456789") != std::string::npos) {
        check.Fail(fmt::format("{0}: {1}: the lock code must be three digits", META_DATA_FILE, edition.ToString()));
    }
}

/// Generation lets these pass, but two equal words cannot be told apart in play.
void CheckWordsDiffer(ContentCheck& check, const std::vector<std::string>& terms) {
    std::set<std::u32string> seen;
    for (const std::string& term : terms) {
        const std::u32string word = RuleLanguage::ToUpper(engine::DecodeUtf8(RuleLanguage::Text(term)));
        if (seen.insert(word).second) continue;
        check.Fail(
            fmt::format("{0}: {1}: \"{2}\" is in its list twice", LanguageFolder(), term, RuleLanguage::Text(term)));
    }
}

void CheckTermsExist(ContentCheck& check, const std::vector<std::string>& terms) {
    for (const std::string& term : terms) {
        if (!engine::Localizer::HasTerm(term))
            check.Fail(fmt::format("{0}: {1}: the term is missing", LanguageFolder(), term));
    }
}

void CheckLanguage(ContentCheck& check, const ManualMetaData& edition) {
    std::vector<std::string> buttonTerms;
    for (const auto& group : WhosOnFirstRuleSet::KeypadTerms) std::ranges::copy(group, std::back_inserter(buttonTerms));
    for (const auto& terms : {WhosOnFirstRuleSet::DisplayTerms, buttonTerms, MorseCodeRuleSet::PossibleTerms,
                              PasswordRuleSet::PossibleTerms}) {
        CheckTermsExist(check, terms);
        CheckWordsDiffer(check, terms);
    }

    const auto rules = engine::At(LanguageFolder(), [&] { return RuleManager::GenerateBombRules(edition); });
    const std::u32string& alphabet = rules->PasswordRuleSet.Alphabet;
    if (std::set(alphabet.begin(), alphabet.end()).size() < alphabet.size()) {
        check.Fail(
            fmt::format("{0}: {1}: a letter is listed twice", LanguageFolder(), PasswordRuleSet::CHARACTER_LIST_TERM));
    }
}

void CheckEditions(ContentCheck& check) {
    RuleManager manager;
    engine::At(META_DATA_FILE, [&] { manager.LoadValidManualMetaData(); });

    const std::string languageBefore = RuleLanguage::Code();
    for (const auto& entry : manager.ValidManualMetaDatas()) {
        const ManualMetaData& edition = entry.second;
        CheckRecord(check, edition);
        if (engine::Localizer::SetLanguage(edition.LanguageCode, /*remember=*/false)) {
            check.Try([&] { CheckLanguage(check, edition); });
        }
    }
    engine::Localizer::SetLanguage(languageBefore, /*remember=*/false);
}

const bool CHECKS_RULE_CONTENT_CHECK =
    ContentCheck::Register([](ContentCheck& check) { check.Try([&] { CheckEditions(check); }); });

}  // namespace

}  // namespace game
