#include "manual/builder/ManualFonts.h"

#include <fmt/format.h>
#include <hb-subset.h>
#include <unicode/normalizer2.h>
#include <unicode/uchar.h>

#include <algorithm>
#include <memory>
#include <set>

#include "engine/data/Base64.h"
#include "engine/data/ContentError.h"
#include "engine/data/Resources.h"
#include "engine/text/Font.h"
#include "engine/text/Locale.h"
#include "engine/text/Typeface.h"
#include "engine/text/Unicode.h"

namespace game {
namespace {

using Families = std::vector<std::pair<std::string, engine::FallbackFont>>;

/// The bomb's own lettering.
const engine::FallbackFont LABEL_FONT{"DejaVuSans-Bold.ttf", "", "LICENSE-DejaVu.txt"};

Families LanguageFamilies() {
    Families families;
    const engine::Locale locale = engine::Locale::Current();
    for (const engine::FallbackFont* font : engine::Font::Fallbacks(locale))
        if (font->Languages.empty() || font->IsMeantFor(locale))
            families.emplace_back(fmt::format("Text{}", families.size() + 1), *font);
    return families;
}

std::string NamesOf(const Families& families) {
    std::string names;
    for (const auto& [name, font] : families) names += name + ", ";
    return names + "sans-serif";
}

/// Also what a style sheet or the shaping may make of them, and ASCII for what a reader types into the notes.
std::set<char32_t> LettersOf(std::string_view page) {
    UErrorCode status = U_ZERO_ERROR;
    const icu::Normalizer2& normalizer = *icu::Normalizer2::getNFKDInstance(status);
    std::set<char32_t> letters{U'\u00A0', U'\u2010'};  // the typesetter's own blank and hyphen
    for (char32_t letter = ' '; letter <= '~'; ++letter) letters.insert(letter);
    for (const char32_t letter : engine::DecodeUtf8(page)) {
        if (letter <= '~') continue;
        letters.insert({letter, char32_t(u_toupper(letter)), char32_t(u_charMirror(letter))});
        if (icu::UnicodeString parts; normalizer.getDecomposition(letter, parts))
            for (int i = 0; i < parts.length(); ++i) letters.insert(parts.char32At(i));
    }
    return letters;
}

void CheckEachHasAGlyph(std::string_view page, const Families& families) {
    for (const char32_t letter : engine::DecodeUtf8(page)) {
        if (letter <= '~' || engine::IsInvisible(letter)) continue;
        const auto hasIt = [&](const auto& family) { return engine::Typeface::Get(family.second.Regular).Has(letter); };
        if (std::ranges::any_of(families, hasIt)) continue;
        throw engine::ContentError(
            "fonts", fmt::format("the manual in \"{}\" has no glyph for \"{}\"", engine::Locale::Current().Code(),
                                 engine::EncodeUtf8({&letter, 1})));
    }
}

/// Takes out those of the letters that the font has.
std::set<char32_t> TakeFrom(std::set<char32_t>& letters, const std::string& font) {
    std::set<char32_t> taken;
    std::ranges::copy_if(letters, std::inserter(taken, taken.end()),
                         [&](char32_t letter) { return engine::Typeface::Get(font).Has(letter); });
    for (const char32_t letter : taken) letters.erase(letter);
    return taken;
}

std::string CutDown(const std::string& file, const std::set<char32_t>& letters) {
    const std::shared_ptr<hb_subset_input_t> wanted(hb_subset_input_create_or_fail(), hb_subset_input_destroy);
    hb_set_t* characters = hb_subset_input_unicode_set(wanted.get());
    for (const char32_t blank : {U' ', U'\u00A0'}) hb_set_add(characters, blank);  // set in the font of the word before
    for (const char32_t letter : letters) hb_set_add(characters, letter);
    hb_subset_input_set_flags(wanted.get(), HB_SUBSET_FLAGS_NO_HINTING | HB_SUBSET_FLAGS_DESUBROUTINIZE);

    const std::string bytes = engine::Resources::Read(file);
    const std::shared_ptr<hb_blob_t> blob(
        hb_blob_create(bytes.data(), bytes.size(), HB_MEMORY_MODE_READONLY, nullptr, nullptr), hb_blob_destroy);
    const std::shared_ptr<hb_face_t> whole(hb_face_create(blob.get(), 0), hb_face_destroy);
    const std::shared_ptr<hb_face_t> part(hb_subset_or_fail(whole.get(), wanted.get()), hb_face_destroy);
    if (!part) throw engine::ContentError(file, "could not be cut down");

    const std::shared_ptr<hb_blob_t> result(hb_face_reference_blob(part.get()), hb_blob_destroy);
    return {hb_blob_get_data(result.get(), nullptr), hb_blob_get_length(result.get())};
}

}  // namespace

std::string ManualFonts::StyleFor(std::string_view page) {
    const Families families = LanguageFamilies();
    CheckEachHasAGlyph(page, families);
    const std::set<char32_t> letters = LettersOf(page);

    std::string style = fmt::format("html {{ --text: {0}; --label: Label, {0}; }}\n", NamesOf(families));
    std::set<std::string> licences;
    const auto add = [&](const std::string& name, const engine::FallbackFont& font, bool isBold,
                         const std::set<char32_t>& part) {
        style += fmt::format("@font-face {{ font-family: {}; font-weight: {}; src: url(data:font/sfnt;base64,{}); }}\n",
                             name, isBold ? "bold" : "normal",
                             engine::EncodeBase64(CutDown("fonts/" + font.File(isBold), part)));
        licences.insert(font.Licence);
    };
    for (const bool isBold : {false, true}) {
        std::set<char32_t> missing = letters;
        for (const auto& [name, font] : families)
            if (const std::set<char32_t> part = TakeFrom(missing, font.File(isBold)); !part.empty())
                add(name, font, isBold, part);
    }
    std::set<char32_t> labelLetters = letters;
    for (const auto& [name, font] : families)
        if (!font.Languages.empty()) TakeFrom(labelLetters, font.File(true));  // which draws them on the bomb
    add("Label", LABEL_FONT, true, labelLetters);
    for (const std::string& licence : licences) style += "/*\n" + engine::Resources::Read("fonts/" + licence) + "*/\n";
    return style;
}

}  // namespace game
