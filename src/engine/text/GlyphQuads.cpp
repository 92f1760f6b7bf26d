#include "engine/text/GlyphQuads.h"

#include <algorithm>

#include "engine/text/GlyphAtlas.h"

namespace engine {
namespace {

constexpr float ITALIC_SLANT = 0.2f;
// In ems.
constexpr float UNDERLINE_DEPTH = 0.16f;
constexpr float UNDERLINE_WIDTH = 0.07f;

/// A rectangle of the atlas at its place in the text.
struct Patch {
    Rect Place;
    Rect Texels;
    Color Colour;
    float Slant = 0;
    float Baseline = 0;
};

/// A page that does not scroll ends with a whole line. Cut at the box, its first one would lose the accents.
bool ShowsWholeLines(const TextBlock& text) {
    return text.ClipsToBox && text.WordWrap && text.Box.y > 0 && text.ClipSoftness == 0 && text.Offset == Vec2(0);
}

void AddClipped(const Patch& patch, const TextBlock& text, std::vector<GlyphQuad>& quads) {
    constexpr float FAR_AWAY = 1e9f;
    Vec2 reach(FAR_AWAY);
    for (const int axis : {0, 1})
        if (text.ClipsToBox && text.Box[axis] > 0 && !ShowsWholeLines(text)) reach[axis] = text.Box[axis] / 2;
    const Vec2 low = glm::max(patch.Place.Position, -reach), high = glm::min(patch.Place.Max(), reach);
    if (low.x >= high.x || low.y >= high.y) return;

    const float softness = std::min(text.ClipSoftness, reach.y);
    const auto corner = [&](float x, float y) {
        const Vec2 share = (Vec2(x, y) - patch.Place.Position) / patch.Place.Size;
        const float fade = softness > 0 ? Clamp01((reach.y - std::abs(y)) / softness) : 1;
        return GlyphCorner{{x + (y - patch.Baseline) * patch.Slant, y},
                           patch.Texels.Position + patch.Texels.Size * share,
                           patch.Colour.WithAlpha(patch.Colour.A * fade)};
    };
    // The patch is cut where the fading begins, so that each piece fades evenly.
    float bottom = low.y;
    for (const float cut : {softness - reach.y, reach.y - softness, high.y}) {
        const float top = std::clamp(cut, bottom, high.y);
        if (top > bottom)
            quads.push_back({corner(low.x, bottom), corner(low.x, top), corner(high.x, top), corner(high.x, bottom)});
        bottom = top;
    }
}

}  // namespace

std::vector<GlyphQuad> GlyphQuadsOf(const TextBlock& text) {
    std::vector<GlyphQuad> quads;
    const TextLayout& layout = text.Layout();
    for (const TextLayout::Letter& letter : layout.Letters) {
        if (text.MaxVisibleCharacters >= 0 && letter.Character >= text.MaxVisibleCharacters) continue;
        const Emphasis& emphasis = letter.Emphasis;
        const Color colour = emphasis.Colour ? *emphasis.Colour * WHITE.WithAlpha(text.Colour.A) : text.Colour;
        const Vec2 origin = letter.Origin + text.Offset;
        // Most of a long text that rolls is far from its window, and one that was shrunk to fit ends a hair below it.
        const float reach = text.Box.y / 2 + (ShowsWholeLines(text) ? 0.25f : 2) * letter.Em;
        if (text.ClipsToBox && text.Box.y > 0 && std::abs(origin.y) > reach) continue;

        const GlyphAtlas::Entry entry = GlyphAtlas::Get(*letter.Face, letter.Glyph, letter.Thickening);
        const Vec2 em = Vec2(layout.Narrowing, 1) * letter.Em;
        const Rect place{origin + entry.Shape.Position * em, entry.Shape.Size * em};
        AddClipped({place, entry.Texels, colour, emphasis.IsItalic ? ITALIC_SLANT : 0, origin.y}, text, quads);
        if (!emphasis.IsUnderlined) continue;
        const Rect line{origin - Vec2(0, UNDERLINE_DEPTH * letter.Em), {letter.Advance, UNDERLINE_WIDTH * letter.Em}};
        AddClipped({line, {GlyphAtlas::SolidTexel(), Vec2(0)}, colour}, text, quads);
    }
    return quads;
}

}  // namespace engine
