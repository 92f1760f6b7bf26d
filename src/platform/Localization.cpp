#include "platform/Localization.h"

#include <algorithm>

#include "engine/localization/Localize.h"
#include "engine/localization/Localizer.h"
#include "engine/log/Logger.h"
#include "engine/text/Unicode.h"

namespace game {

using engine::Localizer;

std::string Localization::GetLocalizedString(std::string_view term, bool fixForRTL) {
    std::string text = Localizer::Translate(term);
    return fixForRTL && Localizer::CurrentLanguage().IsRightToLeft ? ApplyRTLFix(text) : text;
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

bool Localization::IsCurrentLanguageRTL() {
    return Localizer::CurrentLanguage().IsRightToLeft || DebugForceRTLBehaviour;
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

}  // namespace game
