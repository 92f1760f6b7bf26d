#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "rules/ManualMetaData.h"

namespace game {

struct BombRules;
class ButtonRuleSet;
class KeypadRuleSet;
class MazeRuleSet;
class MemoryRuleSet;
class MorseCodeRuleSet;
class NeedyKnobRuleSet;
class PasswordRuleSet;
class SimonRuleSet;
class VennWireRuleSet;
class WhosOnFirstRuleSet;
class WireRuleSet;
class WireSequenceRuleSet;

/// Knows the editions of the manual, and holds the rules of the one that belongs to the current language. Modules
/// take their rule set from here.
class RuleManager {
public:
    static constexpr const char* META_DATA_RESOURCE = "Manual/ManualMetaData";

    /// Empty until the first generation. Replaced as a whole, so what was handed out stays as it was.
    std::shared_ptr<const BombRules> CurrentRules;

    static RuleManager& Instance();

    /// Loads the editions and makes the rules of the current language current. Runs at start-up, and by itself when the
    /// language changes. Throws when editions or words are faulty.
    void Initialize();
    void LoadValidManualMetaData();
    void GenerateAndSetRulesForLanguageCode(const std::string& languageCode);
    /// The rules of the record's seed, with the words of the current language.
    static std::shared_ptr<const BombRules> GenerateBombRules(const ManualMetaData& metaData);

    // These throw while there are no rules.
    std::shared_ptr<const game::WireRuleSet> WireRuleSet() const;
    std::shared_ptr<const game::WhosOnFirstRuleSet> WhosOnFirstRuleSet() const;
    std::shared_ptr<const game::KeypadRuleSet> KeypadRuleSet() const;
    std::shared_ptr<const game::MemoryRuleSet> MemoryRuleSet() const;
    std::shared_ptr<const game::NeedyKnobRuleSet> NeedyKnobRuleSet() const;
    std::shared_ptr<const game::ButtonRuleSet> ButtonRuleSet() const;
    std::shared_ptr<const game::WireSequenceRuleSet> WireSequenceRuleSet() const;
    std::shared_ptr<const game::PasswordRuleSet> PasswordRuleSet() const;
    std::shared_ptr<const game::MorseCodeRuleSet> MorseCodeRuleSet() const;
    std::shared_ptr<const game::VennWireRuleSet> VennWireRuleSet() const;
    std::shared_ptr<const game::MazeRuleSet> MazeRuleSet() const;
    std::shared_ptr<const game::SimonRuleSet> SimonRuleSet() const;
    /// The edition of the current rules.
    const ManualMetaData& CurrentManualMetaData() const;

    /// "none" while there are no rules.
    std::string GetManualVersion() const;
    /// The current edition of each language, by the language's code.
    const std::map<std::string, ManualMetaData>& ValidManualMetaDatas() const { return validManualMetaDatas; }
    /// The current edition for that language. One that is not the game's own has the English edition.
    const ManualMetaData* FindEdition(const std::string& languageCode) const;
    /// Outdated editions too.
    const std::vector<ManualMetaData>& AllManualMetaDatas() const { return allManualMetaDatas; }
    bool IsLockCodeValidInSomeLanguage(const std::string& lockCode) const;
    /// The code of an earlier edition in the current language.
    bool IsLockCodeOutdated(const std::string& lockCode) const;

    /// Throws the message.
    [[noreturn]] static void LogRulesError(const std::string& message);

private:
    void FollowLanguage();
    const BombRules& Rules() const;

    std::map<std::string, ManualMetaData> validManualMetaDatas;
    std::vector<ManualMetaData> allManualMetaDatas;
    std::string followedLanguage;
};

}  // namespace game
