#include "engine/localization/Localizer.h"

#include <algorithm>
#include <charconv>
#include <cstdlib>
#include <sstream>

#include "engine/localization/Localize.h"
#include "engine/scene/World.h"
#include "engine/text/Locale.h"

namespace engine {
namespace {

constexpr std::string_view RIGHT_TO_LEFT_MARK = "\xE2\x80\x8F";
/// In bytes: far more than a page holds. A text can name a long value thousands of times.
constexpr std::size_t LONGEST_FILLED = 10'000;

std::unique_ptr<LanguageStorage> storage = std::make_unique<LanguageStorage>();
std::optional<Language> current;

/// What the readers of a language or region without words of its own are used to; empty for any other.
std::string ReadInPlaceOf(const std::string& code) {
    static const std::map<std::string, std::string> READ_IN_PLACE_OF = {
        {"no", "nb"}, {"nn", "nb"}, {"pt", "pt-PT"}, {"zh-HK", "zh-TW"}, {"zh-MO", "zh-TW"}};
    const auto found = READ_IN_PLACE_OF.find(code);
    return found == READ_IN_PLACE_OF.end() ? "" : found->second;
}

/// The game's language that is nearest to a locale such as "pt_BR.UTF-8": that of its region, else of its tongue.
std::optional<Language> LanguageOfLocale(std::string_view locale) {
    std::string code(locale.substr(0, locale.find_first_of(".@")));
    std::ranges::replace(code, '_', '-');
    const auto tongueOf = [](const std::string& full) { return full.substr(0, full.find('-')); };
    const std::string tongue = tongueOf(code);
    for (const std::string& name : {code, ReadInPlaceOf(code), tongue, ReadInPlaceOf(tongue)})
        if (const auto language = Localizer::FindLanguage(name)) return language;
    for (const Language& language : Localizer::Languages())
        if (tongueOf(language.Code) == tongue) return language;
    return std::nullopt;
}

/// What the player reads, the best first, with colons between. As for other programs, LANGUAGE has the first word, but
/// none where the locale is plain "C".
std::string SystemLocales() {
    std::string locale = "C";
    for (const char* variable : {"LANG", "LC_MESSAGES", "LC_ALL"})
        if (const char* value = std::getenv(variable); value && *value) locale = value;
    const bool isPlain = locale == "C" || locale.starts_with("C.") || locale == "POSIX";
    const char* preferred = std::getenv("LANGUAGE");
    return preferred && *preferred && !isPlain ? preferred : locale;
}

Language StartUpLanguage() {
    if (storage->HasSetting(LanguageStorage::LANGUAGE_KEY)) {
        const std::string name = storage->GetSetting_String(LanguageStorage::LANGUAGE_KEY, "");
        for (const Language& language : Localizer::Languages())
            if (language.Name == name) return language;
    }
    return Localizer::SystemLanguage();
}

std::optional<std::string> ValueOf(const std::string& name, const TermParameters& own) {
    if (own.contains(name)) return own.at(name);
    for (const ParameterProvider* provider : Localizer::ParameterProviders)
        if (auto value = provider->GetParameterValue(name)) return value;
    return std::nullopt;
}

/// The words of that name among forms such as "|one:a wire|other:# wires".
std::optional<std::string> FormNamed(const std::string& name, std::string_view forms) {
    const std::size_t head = forms.find("|" + name + ":");
    if (head == forms.npos) return std::nullopt;
    forms.remove_prefix(head + name.size() + 2);
    return std::string(forms.substr(0, forms.find('|')));
}

std::string FormFor(const std::string& value, std::string_view forms, const Locale& locale) {
    double count = 0;
    const bool isNumber = std::from_chars(value.data(), value.data() + value.size(), count).ec == std::errc();
    std::optional<std::string> form = FormNamed("=" + value, forms);
    if (!form && isNumber) form = FormNamed(locale.PluralFormOf(count), forms);
    if (!form) form = FormNamed("other", forms);

    std::string words;
    for (const char letter : form.value_or("#"))
        if (words.size() < LONGEST_FILLED) words += letter == '#' ? value : std::string(1, letter);
    return words;
}

/// What stands for the inside of a parameter's brackets.
std::optional<std::string> Filled(std::string_view parameter, const TermParameters& own, const Locale& locale) {
    const std::string name(parameter.substr(0, parameter.find('|')));
    const std::optional<std::string> value = ValueOf(name, own);
    if (!value) return std::nullopt;
    if (name != parameter) return FormFor(*value, parameter.substr(name.size()), locale);
    // Among words that run from the right, a value such as "1-he" would be taken apart and turned round.
    const auto isLatin = [](unsigned char letter) { return letter < 0x80 && std::isalpha(letter); };
    if (std::ranges::none_of(*value, isLatin) || value->find('\n') != value->npos) return value;
    return locale.IsRightToLeft() ? "\u2068" + *value + "\u2069" : value;
}

}  // namespace

std::vector<std::shared_ptr<LanguageSource>>& Localizer::Sources() {
    static std::vector sources{std::make_shared<LanguageSource>(LanguageSource::Load())};
    return sources;
}

void Localizer::SetStorage(std::unique_ptr<LanguageStorage> newStorage) {
    storage = std::move(newStorage);
}

std::vector<Language> Localizer::Languages() {
    LanguageSource all;
    for (const auto& source : Sources())
        for (const Language& language : source->Languages)
            if (language.IsEnabled) all.AddLanguage(language);
    return all.Languages;
}

std::optional<Language> Localizer::FindLanguage(std::string_view code) {
    for (const Language& language : Languages())
        if (language.Code == code) return language;
    return std::nullopt;
}

Language Localizer::SystemLanguage() {
    std::istringstream locales(SystemLocales());
    for (std::string locale; std::getline(locales, locale, ':');)
        if (const auto language = LanguageOfLocale(locale)) return *language;
    return Languages().at(0);
}

const Language& Localizer::CurrentLanguage() {
    if (!current) current = StartUpLanguage();
    return *current;
}

bool Localizer::SetLanguage(std::string_view code, bool remember) {
    const std::optional<Language> language = FindLanguage(code);
    if (!language) return false;

    const bool isChange = language->Code != CurrentLanguage().Code;
    if (remember) storage->SetSetting_String(LanguageStorage::LANGUAGE_KEY, language->Name);
    current = language;
    if (isChange) LocalizeAll(/*force=*/false);
    return true;
}

void Localizer::LocalizeAll(bool force) {
    OnBeforeLocalize();
    for (Localize* component : World::FindComponents<Localize>(Search::WithInactive))
        if (force || !component->IsInCurrentLanguage()) component->Refresh();
    OnLocalize();
}

bool Localizer::HasTerm(std::string_view term) {
    Sources().front()->Read(CurrentLanguage().Code);
    return std::ranges::any_of(Sources(), [&](const auto& source) { return source->Terms.contains(term); });
}

std::string Localizer::Translate(std::string_view term, std::string_view code) {
    for (const auto& source : Sources())
        if (const std::string* text = source->Find(term, code)) return *text;
    for (const auto& source : Sources())
        if (const std::string* text =
                source->Languages.empty() ? nullptr : source->Find(term, source->Languages[0].Code))
            return *text;
    return {};
}

std::optional<std::filesystem::path> Localizer::FindTexture(std::string_view term) {
    const std::string name = Translate(term);
    for (const auto& source : Sources())
        if (source->Assets.contains(name)) return source->Assets.at(name);
    return std::nullopt;
}

std::string Localizer::FillParameters(std::string_view text, const TermParameters& own, const std::string& code) {
    std::string filled;
    while (filled.size() < LONGEST_FILLED) {
        const std::size_t open = text.find("{[");
        const std::size_t close = text.find("]}", open);
        if (close == std::string_view::npos) {
            filled += text;
            break;
        }

        const auto value = Filled(text.substr(open + 2, close - open - 2), own, Locale(code));
        filled += text.substr(0, value ? open : close + 2);
        if (value) filled += *value;
        text.remove_prefix(close + 2);
    }
    return filled.substr(0, LONGEST_FILLED);
}

std::string Localizer::MarkRightToLeft(std::string_view text) {
    std::string marked;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const bool beginsLine = i == 0 || text[i - 1] == '\n';
        if (beginsLine && !text.substr(i).starts_with(RIGHT_TO_LEFT_MARK)) marked += RIGHT_TO_LEFT_MARK;
        marked += text[i];
    }
    return marked;
}

}  // namespace engine
