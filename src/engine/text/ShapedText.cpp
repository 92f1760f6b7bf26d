#include "engine/text/ShapedText.h"

#include <hb.h>
#include <unicode/ubidi.h>
#include <unicode/unistr.h>

#include <algorithm>

namespace engine {
namespace {

/// Characters are shaped together for as long as they agree in this.
struct Run {
    const Typeface* Face;
    hb_script_t Script;
    int Level;

    bool operator==(const Run&) const = default;
};

std::vector<UBiDiLevel> LevelsOf(std::u32string_view text) {
    const auto units = icu::UnicodeString::fromUTF32(reinterpret_cast<const UChar32*>(text.data()), text.size());
    const icu::LocalUBiDiPointer paragraph(ubidi_open());
    UErrorCode status = U_ZERO_ERROR;
    ubidi_setPara(paragraph.getAlias(), units.getBuffer(), units.length(), UBIDI_DEFAULT_LTR, nullptr, &status);
    std::vector<UBiDiLevel> levels;
    for (int unit = 0; unit < units.length(); unit = units.moveIndex32(unit, 1))
        levels.push_back(ubidi_getLevelAt(paragraph.getAlias(), unit));
    return levels;
}

hb_script_t ScriptOf(char32_t code) {
    return hb_unicode_script(hb_unicode_funcs_get_default(), code);
}

/// Letters of one script with their marks, or any other character with its marks.
std::u32string_view FirstWordOf(std::u32string_view text) {
    const hb_script_t script = ScriptOf(text.front());
    const auto belongs = [script](char32_t code) {
        return ScriptOf(code) == HB_SCRIPT_INHERITED || (ScriptOf(code) == script && script != HB_SCRIPT_COMMON);
    };
    return {text.begin(), std::find_if_not(text.begin() + 1, text.end(), belongs)};
}

/// A word is set in one face, if there is one that has all of it.
void AddFacesOf(std::u32string_view word, const Font& font, const Locale& locale, std::vector<const Typeface*>& faces) {
    const Typeface* face = font.FaceFor(word, locale);
    if (!face) face = Typeface::OfSystem(word, locale.Code(), font.IsBold);
    if (face || word.size() == 1) {
        faces.insert(faces.end(), word.size(), face ? face : &font.FaceIn(locale));
        return;
    }
    for (std::size_t i = 0; i < word.size(); ++i) AddFacesOf(word.substr(i, 1), font, locale, faces);
}

std::vector<Run> RunOfEachCharacter(std::u32string_view text, const Font& font, const Locale& locale) {
    std::vector<const Typeface*> faces;
    while (faces.size() < text.size()) AddFacesOf(FirstWordOf(text.substr(faces.size())), font, locale, faces);

    const std::vector<UBiDiLevel> levels = LevelsOf(text);
    std::vector<Run> runs;
    hb_script_t script = HB_SCRIPT_COMMON;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // Marks, digits and punctuation stay with the script before them.
        if (const hb_script_t own = ScriptOf(text[i]); own != HB_SCRIPT_INHERITED && own != HB_SCRIPT_COMMON)
            script = own;
        runs.push_back({faces[i], script, levels[i]});
    }
    return runs;
}

Paragraph ShapeParagraph(const RichText& whole, int first, int length, const Font& font, const Locale& locale,
                         float spacing) {
    const std::u32string_view text = std::u32string_view(whole.Characters).substr(first, length);
    const std::vector<Run> runs = RunOfEachCharacter(text, font, locale);

    Paragraph paragraph;
    for (int begin = 0, end = 0; begin < length; begin = end) {
        const Run& run = runs[begin];
        while (end < length && runs[end] == run) ++end;
        // Joined letters would come apart, and what tightens the font's own face would crowd another.
        const bool isSpaced = run.Script != HB_SCRIPT_ARABIC && (spacing > 0 || run.Face == &font.Face());
        const float gap = isSpaced ? spacing : 0;
        for (const Typeface::Glyph& glyph : run.Face->Shape(text, begin, end, run.Level % 2 == 1)) {
            const Emphasis& emphasis = whole.Emphases[first + glyph.Character];
            const float em = emphasis.Scale / run.Face->CapitalHeight();
            const float around = glyph.Advance > 0 ? gap : 0;
            paragraph.push_back({run.Face, glyph.Id, first + glyph.Character, text[glyph.Character], run.Level, em,
                                 glyph.Advance * em + around, glyph.Offset * em + Vec2(around / 2, 0), emphasis});
        }
    }
    return paragraph;
}

}  // namespace

std::vector<Paragraph> ShapeText(const RichText& text, const Font& font, const Locale& locale, float characterSpacing) {
    std::vector<Paragraph> paragraphs;
    const std::u32string& all = text.Characters;
    for (std::size_t begin = 0; begin < all.size();) {
        const std::size_t end = std::min(all.find('\n', begin), all.size());
        const bool hasReturn = end > begin && all[end - 1] == '\r';
        paragraphs.push_back(ShapeParagraph(text, begin, end - begin - hasReturn, font, locale, characterSpacing));
        begin = end + 1;
    }
    return paragraphs;
}

void ReorderForDisplay(std::span<ShapedGlyph> line) {
    if (line.empty()) return;
    for (int level = std::ranges::max(line, {}, &ShapedGlyph::Level).Level; level > 0; --level) {
        const auto isInside = [level](const ShapedGlyph& glyph) { return glyph.Level >= level; };
        for (auto end = line.begin(); end != line.end();) {
            const auto begin = std::find_if(end, line.end(), isInside);
            end = std::find_if_not(begin, line.end(), isInside);
            std::reverse(begin, end);
        }
    }
}

}  // namespace engine
