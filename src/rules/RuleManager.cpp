/*
 * Loads the editions of the manual, keeps the valid one for each language and holds the rules
 * generated for the current language. Initialize runs the whole path: read and check the metadata,
 * find the edition, build its rules. A change of language runs it again through FollowLanguage.
 * Faults in the metadata end in an exception, and CurrentRules is assigned only after the checks
 * and the generation, so a failed attempt leaves the former rules in place.
 */
#include "rules/RuleManager.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/data/ContentError.h"
#include "engine/data/Json.h"
#include "engine/localization/Localizer.h"
#include "engine/log/Console.h"
#include "engine/log/Logger.h"
#include "rules/BombRules.h"
#include "rules/RuleLanguage.h"

namespace game {
namespace {

const engine::Logger ruleLog("Rules");

ManualMetaData ReadEdition(const engine::Json& record) {
    try {
        return engine::FromJson<ManualMetaData>(record);
    } catch (const std::exception& fault) {
        // The reader quotes what it stumbled over, which may be a lock code, so no digit is told.
        std::string message =
            fmt::format("{0}: {1}", record.value("LanguageCode", engine::Json()).dump(), fault.what());
        // This covers every digit, also those of a position: "column 12" becomes "column ##".
        std::ranges::replace_if(message, [](char sign) { return sign >= '0' && sign <= '9'; }, '#');
        // Always throws, so no return is needed after it.
        RuleManager::LogRulesError(message);
    }
}

std::vector<ManualMetaData> ReadEditions() {
    const std::string text = engine::Resources::Read(std::string(RuleManager::META_DATA_RESOURCE) + ".json");
    // With exceptions off, a syntax error gives a discarded value. That is no array, so it ends in
    // the same message as a wrong shape.
    const auto json = engine::Json::parse(text, nullptr, /*allow_exceptions=*/false, /*ignore_comments=*/true);
    if (!json.is_array() || !std::all_of(json.begin(), json.end(), [](const auto& each) { return each.is_object(); }))
        RuleManager::LogRulesError("not a JSON array of manual metadata records");
    std::vector<ManualMetaData> editions;
    for (const engine::Json& record : json) editions.push_back(ReadEdition(record));
    return editions;
}

/// The values of a field that more than one edition has, in the order in which they first appear.
std::vector<std::string> Reused(const std::vector<ManualMetaData>& editions, std::string ManualMetaData::* field) {
    std::vector<std::string> reused;
    for (const ManualMetaData& edition : editions) {
        const std::string& value = edition.*field;
        // The second count keeps each value to one entry: A, B, A, A gives just A.
        if (std::ranges::count(editions, value, field) > 1 && std::ranges::count(reused, value) == 0)
            reused.push_back(value);
    }
    return reused;
}

void CheckNothingIsReused(const std::vector<ManualMetaData>& editions) {
    const std::vector<std::string> versions = Reused(editions, &ManualMetaData::ManualVersion);
    // All reused versions are logged before the throw below, which can carry only one message. It
    // also means that lock codes are not looked at until the versions are unique.
    for (const std::string& version : versions)
        ruleLog.Error("Manual version string \"{0}\" has been reused!", version);
    if (!versions.empty()) {
        RuleManager::LogRulesError(
            "One or more manual versions have been reused. Manual version string reuse must be addressed.");
    }

    // Only the number of reused codes is kept, so that the log tells none of them.
    const std::size_t codes = Reused(editions, &ManualMetaData::LockCode).size();
    for (std::size_t i = 0; i < codes; ++i) ruleLog.Error("A lock code has been reused!");
    if (codes > 0)
        RuleManager::LogRulesError("One or more lock codes have been reused. Lock code reuse must be addressed.");
}

}  // namespace

RuleManager& RuleManager::Instance() {
    static RuleManager instance;
    return instance;
}

void RuleManager::Initialize() {
    // Set before anything can throw, so a language whose rules fail is not tried again at each
    // event, only after another change.
    followedLanguage = RuleLanguage::Code();
    LoadValidManualMetaData();
    GenerateAndSetRulesForLanguageCode(followedLanguage);

    // Removed first because Initialize runs again with each new language and must not subscribe
    // twice. A first run that throws does not get this far and leaves no subscription.
    engine::Localizer::OnBeforeLocalize.Remove(this);
    engine::Localizer::OnBeforeLocalize.Add(this, &RuleManager::FollowLanguage);
}

void RuleManager::LoadValidManualMetaData() {
    ruleLog.Info("Loading all manual meta data...");
    validManualMetaDatas.clear();
    allManualMetaDatas = ReadEditions();

    for (const ManualMetaData& edition : allManualMetaDatas) {
        // Editions that are no longer valid stay in the full list, where IsLockCodeOutdated and
        // the check for reuse still find them.
        if (!edition.IsValid) continue;
        if (!validManualMetaDatas.emplace(edition.LanguageCode, edition).second) {
            LogRulesError(fmt::format("Found more than one manual metadata marked as valid for language \"{0}\"",
                                      edition.LanguageCode));
        }
        ruleLog.Info("Found valid manual metadata: {0}", edition.ToString());
    }
    // FindEdition goes through EditionCodeOf, so an added language passes when English has an
    // edition.
    for (const std::string& code : RuleLanguage::AllCodes()) {
        if (FindEdition(code)) continue;
        LogRulesError(fmt::format("No manual metadata found for language \"{0}\"", code));
    }
    CheckNothingIsReused(allManualMetaDatas);
    ruleLog.Info("{0} valid manual meta data loaded.", validManualMetaDatas.size());
}

void RuleManager::GenerateAndSetRulesForLanguageCode(const std::string& languageCode) {
    ruleLog.Info("Generating rules for language code \"{0}\"", languageCode);
    const ManualMetaData* edition = FindEdition(languageCode);
    if (!edition) {
        LogRulesError(fmt::format("Could not find valid manual meta data to generate rules for \"{0}\"", languageCode));
    }
    // Drops only the manager's share of the former rules; they live on while somebody holds one of
    // their sets.
    CurrentRules = GenerateBombRules(*edition);
}

std::shared_ptr<const BombRules> RuleManager::GenerateBombRules(const ManualMetaData& metaData) {
    ruleLog.Debug("Generating BombRules...");
    // The rules get their own copy of the edition, so reloading the metadata does not touch it.
    auto rules = std::make_shared<const BombRules>(metaData);
    rules->PrintRules();
    ruleLog.Debug("BombRules generation complete.");
    return rules;
}

// The pointer leads to one member but shares ownership of the whole BombRules, so a holder can go
// on using its set after a change of language. Before Initialize it throws through Rules instead
// of returning null. The getters of the other sets work the same way.
std::shared_ptr<const WireRuleSet> RuleManager::WireRuleSet() const {
    return {CurrentRules, &Rules().WireRuleSet};
}

std::shared_ptr<const WhosOnFirstRuleSet> RuleManager::WhosOnFirstRuleSet() const {
    return {CurrentRules, &Rules().WhosOnFirstRuleSet};
}

std::shared_ptr<const KeypadRuleSet> RuleManager::KeypadRuleSet() const {
    return {CurrentRules, &Rules().KeypadRuleSet};
}

std::shared_ptr<const MemoryRuleSet> RuleManager::MemoryRuleSet() const {
    return {CurrentRules, &Rules().MemoryRuleSet};
}

std::shared_ptr<const NeedyKnobRuleSet> RuleManager::NeedyKnobRuleSet() const {
    return {CurrentRules, &Rules().NeedyKnobRuleSet};
}

std::shared_ptr<const ButtonRuleSet> RuleManager::ButtonRuleSet() const {
    return {CurrentRules, &Rules().ButtonRuleSet};
}

std::shared_ptr<const WireSequenceRuleSet> RuleManager::WireSequenceRuleSet() const {
    return {CurrentRules, &Rules().WireSequenceRuleSet};
}

std::shared_ptr<const PasswordRuleSet> RuleManager::PasswordRuleSet() const {
    return {CurrentRules, &Rules().PasswordRuleSet};
}

std::shared_ptr<const MorseCodeRuleSet> RuleManager::MorseCodeRuleSet() const {
    return {CurrentRules, &Rules().MorseCodeRuleSet};
}

std::shared_ptr<const VennWireRuleSet> RuleManager::VennWireRuleSet() const {
    return {CurrentRules, &Rules().VennWireRuleSet};
}

std::shared_ptr<const MazeRuleSet> RuleManager::MazeRuleSet() const {
    return {CurrentRules, &Rules().MazeRuleSet};
}

std::shared_ptr<const SimonRuleSet> RuleManager::SimonRuleSet() const {
    return {CurrentRules, &Rules().SimonRuleSet};
}

// Unlike the sets, this is a plain reference that keeps nothing alive, so don't hold it across a
// change of language.
const ManualMetaData& RuleManager::CurrentManualMetaData() const {
    return Rules().ManualMetaData;
}

// May be called before Initialize, when CurrentManualMetaData would throw.
std::string RuleManager::GetManualVersion() const {
    return CurrentRules ? CurrentRules->ManualMetaData.ManualVersion : "none";
}

// The pointer leads into the map of valid editions, so it is good only until the next load clears
// that map. Null means that there is no edition.
const ManualMetaData* RuleManager::FindEdition(const std::string& languageCode) const {
    const auto edition = validManualMetaDatas.find(RuleLanguage::EditionCodeOf(languageCode));
    return edition == validManualMetaDatas.end() ? nullptr : &edition->second;
}

// Searches the valid editions of all languages, not just the current one.
bool RuleManager::IsLockCodeValidInSomeLanguage(const std::string& lockCode) const {
    return std::ranges::any_of(validManualMetaDatas,
                               [&](const auto& entry) { return entry.second.LockCode == lockCode; });
}

// True only for a former edition of the language whose manual is in use; a former code of another
// language gives false.
bool RuleManager::IsLockCodeOutdated(const std::string& lockCode) const {
    const std::string language = RuleLanguage::EditionCodeOf(RuleLanguage::Code());
    return std::ranges::any_of(allManualMetaDatas, [&](const ManualMetaData& edition) {
        return !edition.IsValid && edition.LockCode == lockCode && edition.LanguageCode == language;
    });
}

// Throws rather than logs, and callers count on it not returning:
// GenerateAndSetRulesForLanguageCode dereferences its edition right after the check.
void RuleManager::LogRulesError(const std::string& message) {
    throw engine::ContentError(std::string(META_DATA_RESOURCE) + ".json", message);
}

void RuleManager::FollowLanguage() {
    if (followedLanguage == RuleLanguage::Code()) return;
    // A faulty language must not stop the texts half way through their change.
    engine::Console::Guard([this] { Initialize(); }, [] { return std::string("RuleManager"); });
}

// The getters leave the test for null to this method. It throws a logic_error, as calling too
// early is a mistake in the program and not in its content.
const BombRules& RuleManager::Rules() const {
    if (!CurrentRules) throw std::logic_error("There are no rules before RuleManager::Initialize has run.");
    return *CurrentRules;
}

}  // namespace game
