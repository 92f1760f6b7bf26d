#include "platform/localization/Localization.h"

#include <algorithm>

#include "engine/data/Resources.h"
#include "engine/localization/LanguageSourceHolder.h"
#include "engine/localization/Localize.h"
#include "engine/localization/Localizer.h"
#include "engine/log/Console.h"
#include "engine/log/Logger.h"
#include "engine/text/Locale.h"
#include "engine/text/Unicode.h"
#include "platform/localization/LocalizationManager.h"
#include "progress/PlayerSettingsManager.h"
#include "rules/RuleLanguage.h"
#include "rules/RuleManager.h"

namespace game {

namespace {

using engine::Localizer;

const engine::Logger localizationLog("Localization");

bool IsInBeta(const std::string& code) {
    if (const ManualMetaData* edition = RuleManager::Instance().FindEdition(code)) return edition->IsBeta;
    localizationLog.Warn(
        "Tried to check if language code \"{0}\" was in beta, but language code does not have valid ManualMetaData!",
        code);
    return false;
}

std::string DisplayNameOf(const engine::Language& language) {
    const std::string name = Localizer::Translate("General/languageDisplayName", language.Code);
    if (language.Code != "en" && name == "English") return language.Name;
    return engine::Locale(language.Code).IsRightToLeft() ? Localization::ApplyRTLFix(name) : name;
}

engine::LanguageSource& ModLanguageSource() {
    constexpr const char* NAME = "Mods";
    LocalizationManager& manager = LocalizationManager::Create();
    if (const engine::GameObject* holder = manager.Owner().Find(NAME))
        return *holder->NeedComponent<engine::LanguageSourceHolder>().Source;
    engine::LanguageSource& source = manager.CreateAndAddLanguageSource(NAME);
    source.Languages = Localizer::Languages();
    return source;
}

}  // namespace

std::string Localization::GetLocalizedString(std::string_view term, bool fixForRTL) {
    std::string text = Localizer::Translate(term);
    return fixForRTL && engine::Locale::Current().IsRightToLeft() ? ApplyRTLFix(text) : text;
}

std::string Localization::GetDecimalSeparator() {
    return GetLocalizedString("BombBinder/decimal_separator", /*fixForRTL=*/false);
}

bool Localization::TermExists(std::string_view term) {
    return Localizer::HasTerm(term);
}

std::string Localization::ApplyRTLFix(std::string_view line) {
    return Localizer::MarkRightToLeft(line);
}

std::string Localization::ReverseWord(std::string_view word) {
    std::u32string letters = engine::DecodeUtf8(word);
    std::ranges::reverse(letters);
    return engine::EncodeUtf8(letters);
}

std::string Localization::GetUnicodeCodePoints(std::string_view input) {
    std::string text;
    for (const std::uint32_t code : engine::DecodeUtf8(input)) text += fmt::format("\\u{0:04X}", code);
    return text;
}

const std::string& Localization::MainTranslation() {
    return engine::Localize::MainTranslation;
}

void Localization::SetMainTranslation(std::string translation) {
    engine::Localize::MainTranslation = std::move(translation);
}

const std::string& Localization::CallBackTerm() {
    return engine::Localize::CallBackTerm;
}

void Localization::SetTerm(const std::string& term, engine::GameObject& object) {
    if (auto* localize = object.GetComponent<engine::Localize>())
        localize->SetTerm(term.empty() ? "General/EMPTY" : term);
}

std::optional<std::string> Localization::GetTerm(const engine::GameObject& object) {
    const auto* localize = object.GetComponent<engine::Localize>();
    return localize ? std::optional(localize->Term) : std::nullopt;
}

void Localization::SetParameter(const std::string& key, const std::string& value, engine::GameObject& object) {
    object.GetOrAddComponent<engine::LocalizeParameters>().Set(key, value);
}

std::string Localization::GetCurrentLanguage() {
    return Localizer::CurrentLanguage().Name;
}

std::string Localization::GetCurrentLanguageCode() {
    return Localizer::CurrentLanguage().Code;
}

std::string Localization::GetManualLanguageCode() {
    return RuleLanguage::EditionCodeOf(GetCurrentLanguageCode());
}

bool Localization::IsCurrentLanguageRTL() {
    return engine::Locale::Current().IsRightToLeft() || DebugForceRTLBehaviour;
}

bool Localization::IsManualRTL() {
    return IsCurrentLanguageRTL() && GetManualLanguageCode() == GetCurrentLanguageCode();
}

std::vector<std::string> Localization::GetAllLanguageCodes() {
    std::vector<std::string> codes;
    for (const engine::Language& language : Localizer::Languages()) codes.push_back(language.Code);
    return codes;
}

void Localization::PreviousLanguage() {
    ChangeLanguage(-1);
}

void Localization::NextLanguage() {
    ChangeLanguage(+1);
}

void Localization::ChangeLanguage(int offset) {
    const std::vector<std::string> codes = GetAllLanguageCodes();
    const auto current = std::ranges::find(codes, GetCurrentLanguageCode());
    auto position = (current == codes.end() ? -1 : current - codes.begin()) + offset;
    if (position >= std::ssize(codes)) position = 0;
    if (position < 0) position = std::ssize(codes) - 1;
    Localizer::SetLanguage(codes.at(position), /*remember=*/true);
}

void Localization::RefreshLanguage() {
    Localizer::LocalizeAll(/*force=*/true);
}

void Localization::ChangeLanguageByLanguageCode(const std::string& languageCode, bool savePlayerSettings) {
    const std::optional<engine::Language> language = Localizer::FindLanguage(languageCode);
    if (!language) return localizationLog.Warn("There is no language with the code \"{0}\"", languageCode);

    localizationLog.Debug("Changing language to {0} ({1})", languageCode, language->Name);
    Localizer::SetLanguage(languageCode, /*remember=*/false);
    engine::Console::Log("Localization: ChangeLanguageByLanguageCode " + languageCode);
    if (!savePlayerSettings) return;
    PlayerSettingsManager::Instance().PlayerSettings().LanguageCode = languageCode;
    PlayerSettingsManager::Instance().SavePlayerSettings();
}

std::vector<LanguageChoice> Localization::GetAllLanguageChoices() {
    std::vector<LanguageChoice> choices;
    for (const engine::Language& language : Localizer::Languages())
        choices.push_back({language.Code, DisplayNameOf(language), IsInBeta(language.Code)});
    std::ranges::stable_sort(choices, {}, [](const LanguageChoice& choice) {
        // In the same order whatever the current language, so that the list stands still while one is chosen.
        return std::pair(choice.IsBeta, engine::Locale("en").SortKey(choice.DisplayName));
    });
    return choices;
}

bool Localization::IsCurrentLanguageInBeta() {
    return IsInBeta(GetCurrentLanguageCode());
}

void Localization::AddModTermData(const std::string& term, const std::string& englishString) {
    engine::LanguageSource& source = ModLanguageSource();
    if (TermExists(term)) return;
    localizationLog.Debug("Adding mod term: {0}: \"{1}\"", term, englishString);
    source.Terms[term].Translations[source.Languages.front().Code] = englishString;
}

std::optional<std::string> Localization::TakeModTermData(const std::string& term) {
    const auto taken = ModLanguageSource().Terms.extract(term);
    return taken ? std::optional(taken.mapped().Translations.begin()->second) : std::nullopt;
}

void Localization::UpdateManualTextureAssets() {
    static std::vector<std::string> addedManualTextures;
    auto& assets = Localizer::Sources().front()->Assets;
    for (const std::string& name : addedManualTextures) assets.erase(name);
    addedManualTextures.clear();

    for (const std::string& resource : engine::Resources::List("Manual/" + GetManualLanguageCode(), ".png")) {
        const std::filesystem::path file = engine::Resources::Find(resource).value();
        if (assets.emplace(file.stem(), file).second) addedManualTextures.push_back(file.stem());
    }
}

}  // namespace game
