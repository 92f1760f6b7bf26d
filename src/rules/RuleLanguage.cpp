#include "rules/RuleLanguage.h"

#include <fmt/format.h>

#include <algorithm>
#include <locale>

#include "engine/localization/Localizer.h"
#include "engine/text/Unicode.h"

namespace game {
namespace {

using engine::Localizer;

const std::ctype<wchar_t>& Unicode() {
    static const std::locale locale("C.UTF-8");
    return std::use_facet<std::ctype<wchar_t>>(locale);
}

/// Turkish and Azerbaijani have two letters, i with a dot and without, and each keeps its shape in both cases.
bool HasDotlessI() {
    const std::string code = RuleLanguage::Code();
    const std::string language = code.substr(0, code.find('-'));
    return language == "tr" || language == "az";
}

}  // namespace

std::string RuleLanguage::Code() {
    return Localizer::CurrentLanguage().Code;
}

std::vector<std::string> RuleLanguage::AllCodes() {
    std::vector<std::string> codes;
    for (const engine::Language& language : Localizer::Languages()) codes.push_back(language.Code);
    return codes;
}

std::string RuleLanguage::Text(const std::string& term) {
    return Localizer::Translate(term);
}

std::u32string RuleLanguage::Letters(const std::string& term) {
    std::u32string letters = engine::DecodeUtf8(Text(term));
    std::erase_if(letters, [](char32_t letter) { return Unicode().is(std::ctype_base::space, letter); });
    return letters;
}

std::u32string RuleLanguage::ToUpper(std::u32string text) {
    if (HasDotlessI()) std::ranges::replace(text, U'i', U'İ');
    for (char32_t& letter : text) letter = Unicode().toupper(letter);
    return text;
}

std::u32string RuleLanguage::ToLower(std::u32string text) {
    if (HasDotlessI()) std::ranges::replace(text, U'I', U'ı');
    for (char32_t& letter : text) letter = Unicode().tolower(letter);
    return text;
}

std::vector<std::string> NumberedTerms(const std::string& stem, int count, int digits) {
    std::vector<std::string> terms;
    for (int number = 1; number <= count; ++number) terms.push_back(fmt::format("{0}{1:0{2}}", stem, number, digits));
    return terms;
}

}  // namespace game
