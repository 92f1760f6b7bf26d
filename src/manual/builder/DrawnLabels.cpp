#include "manual/builder/DrawnLabels.h"

#include <fmt/format.h>

#include <algorithm>
#include <pugixml.hpp>
#include <sstream>

#include "engine/data/ContentError.h"
#include "engine/text/Font.h"
#include "engine/text/TextLayout.h"
#include "engine/text/Typeface.h"
#include "manual/builder/ManualFonts.h"

namespace game {
namespace {

constexpr float LARGEST_LETTER = 1.1f;  ///< times the height of a capital

/// Puts a single letter's ink where that of a capital would be, and makes it no larger than one: some hang below the
/// line or fill a whole square, across a drawing's strokes.
void CentreLetter(pugi::xml_node label) {
    const engine::Font& font = engine::Font::Get(ManualFonts::BOLD_TEXT_FONT);
    const engine::TextLayout layout = engine::TextLayout::Of(label.text().get(), {.Font = ManualFonts::BOLD_TEXT_FONT});
    if (layout.Letters.size() != 1) return;
    const engine::Rect ink = layout.Letters[0].Face->InkOf(layout.Letters[0].Glyph);
    const float capital = font.Face().CapitalHeight();
    const float share = std::min(LARGEST_LETTER * capital / std::max(ink.Size.x, ink.Size.y), 1.0f);
    const float rise = capital / 2 - ink.Center().y * share;
    pugi::xml_attribute baseline = label.attribute("y"), size = label.attribute("font-size");
    baseline = fmt::format("{:.1f}", baseline.as_float() - rise * size.as_float()).c_str();
    if (share < 1) size = fmt::format("{:.1f}", size.as_float() * share).c_str();
}

/// A label that says how much room it has (`data-room`) shrinks to that about its middle, as it does on the bomb.
void ShrinkToRoom(pugi::xml_node label) {
    pugi::xml_attribute size = label.attribute("font-size");
    const float room = label.attribute("data-room").as_float();
    if (room == 0) return;
    const float capital = size.as_float() * engine::Font::Get(ManualFonts::LABEL_FONT).Face().CapitalHeight();
    const engine::TextStyle style{.Font = ManualFonts::LABEL_FONT, .Size = capital};
    const float share = room / engine::TextLayout::Of(label.text().get(), style).Bounds.Size.x;
    if (share >= 1) return;
    pugi::xml_attribute baseline = label.attribute("y");
    baseline = fmt::format("{:.1f}", baseline.as_float() - capital * (1 - share) / 2).c_str();
    size = fmt::format("{:.1f}", size.as_float() * share).c_str();
}

void FitLabel(pugi::xml_node label) {
    pugi::xml_attribute family = label.attribute("font-family");
    if (family.value() == std::string_view("Text")) {
        family = ManualFonts::TextFamilies().c_str();
        CentreLetter(label);
    } else if (family.value() == std::string_view("Label")) {
        family = ManualFonts::LabelFamilies().c_str();
        ShrinkToRoom(label);
    }
}

}  // namespace

std::string FitLabels(std::string_view page) {
    constexpr std::string_view END = "</text>";
    std::ostringstream fitted;
    for (size_t start; (start = page.find("<text ")) != page.npos;) {
        const size_t length = page.find(END, start) + END.size() - start;
        pugi::xml_document element;
        if (!element.load_buffer(&page[start], length))
            throw engine::ContentError("handbook", "malformed: " + std::string(page.substr(start, length)));
        FitLabel(element.first_child());
        fitted << page.substr(0, start);
        element.print(fitted, "", pugi::format_raw | pugi::format_no_empty_element_tags);
        page.remove_prefix(start + length);
    }
    fitted << page;
    return fitted.str();
}

}  // namespace game
