#include "manual/builder/DrawnLabels.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <pugixml.hpp>
#include <sstream>

#include "engine/data/ContentError.h"
#include "engine/text/Font.h"
#include "engine/text/TextLayout.h"
#include "engine/text/Typeface.h"

namespace game {
namespace {

/// The game's names for the fonts of the drawings.
const std::map<std::string, std::string> DRAWN_FONTS = {
    {"Label", "sans"}, {"Narrow", "narrow"}, {"Text", "print bold"}, {"Digits", "digits"}};
constexpr float LARGEST_LETTER = 1.1f;  ///< times the height of a capital
constexpr float SMALLEST_LABEL = 1;
constexpr float STEPS = 10;  ///< of an outline, to a drawing's unit: whole numbers take the least room

/// Puts a single letter's ink where that of a capital would be, and shrinks one that is much larger: some hang below
/// the line or fill a whole square, across a drawing's strokes.
void CentreLetter(engine::TextLayout& layout) {
    if (layout.Letters.size() != 1) return;
    engine::TextLayout::Letter& letter = layout.Letters[0];
    const engine::Rect ink = letter.Face->InkOf(letter.Glyph);
    const float largest = std::max(ink.Size.x, ink.Size.y) * letter.Em;
    const float share = std::min(LARGEST_LETTER * layout.Size / largest, 1.0f);
    letter.Em *= share;
    letter.Origin = {letter.Origin.x * share, -ink.Center().y * letter.Em};
}

/// The SVG path of a label. One that says how wide it may be (`data-room`), or how high with all its marks
/// (`data-ink`), shrinks to that about its middle, as it does on the bomb.
std::string OutlineOf(const pugi::xml_node label) {
    const std::string family = label.attribute("font-family").value();
    if (!DRAWN_FONTS.contains(family))
        throw engine::ContentError("handbook", fmt::format("\"{}\" is drawn in \"{}\", which is not among the fonts",
                                                           label.text().get(), family));
    const std::string& font = DRAWN_FONTS.at(family);
    const float capital = label.attribute("font-size").as_float() * engine::Font::Get(font).Face().CapitalHeight();
    engine::TextLayout layout =
        engine::TextLayout::Of(label.text().get(), {.Font = font,
                                                    .Size = capital,
                                                    .MinSize = SMALLEST_LABEL,
                                                    .Box = {label.attribute("data-room").as_float(), 0},
                                                    .InkRoom = label.attribute("data-ink").as_float()});
    if (family == "Text") CentreLetter(layout);

    const engine::Vec2 middle{label.attribute("x").as_float(), label.attribute("y").as_float() - capital / 2};
    std::string outline;
    for (const engine::TextLayout::Letter& letter : layout.Letters)
        outline += letter.Face->PathOf(letter.Glyph, (middle + letter.Origin * engine::Vec2(1, -1)) * STEPS,
                                       engine::Vec2(layout.Narrowing, 1) * letter.Em * STEPS);
    return outline;
}

void Draw(pugi::xml_node label) {
    const std::string outline = OutlineOf(label), words = label.text().get();
    const std::string transform = fmt::format("{} scale({})", label.attribute("transform").value(), 1 / STEPS);
    label.set_name("path");
    label.remove_children();
    for (const char* name : {"x", "y", "font-family", "font-size", "text-anchor", "data-room", "data-ink", "transform"})
        label.remove_attribute(name);
    label.append_attribute("transform") = transform.c_str();
    label.append_attribute("role") = "img";
    label.append_attribute("aria-label") = words.c_str();
    label.append_attribute("d") = outline.c_str();
}

}  // namespace

std::string DrawLabels(std::string_view page) {
    constexpr std::string_view END = "</text>";
    std::ostringstream drawn;
    for (size_t start; (start = page.find("<text ")) != page.npos;) {
        const size_t length = page.find(END, start) + END.size() - start;
        pugi::xml_document element;
        if (!element.load_buffer(&page[start], length))
            throw engine::ContentError("handbook", "malformed: " + std::string(page.substr(start, length)));
        Draw(element.first_child());
        drawn << page.substr(0, start);
        element.print(drawn, "", pugi::format_raw);
        page.remove_prefix(start + length);
    }
    drawn << page;
    return drawn.str();
}

}  // namespace game
