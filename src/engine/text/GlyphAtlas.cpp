#include "engine/text/GlyphAtlas.h"

#include <algorithm>
#include <map>

#include "engine/render/Texture.h"
#include "engine/text/DistanceField.h"

namespace engine {
namespace {

constexpr float TEXELS_PER_EM = 80;
constexpr int WIDTH = 2048;
constexpr int FIRST_HEIGHT = 128;
/// Thickenings are rounded to this many texels, so that nearly equal ones share their glyphs.
constexpr float THICKENING_STEP = 0.125f;

/// Fills a texture row by row, and makes it higher as needed.
struct Shelves {
    Texture Picture{WIDTH, FIRST_HEIGHT, Texture::Format::DistanceField};
    int X = 0, Top = 0, Bottom = 0;

    Rect Add(const DistanceField& field) {
        if (X + field.Width > WIDTH) {
            X = 0;
            Top = Bottom;
        }
        Bottom = std::max(Bottom, Top + field.Height);
        while (Bottom > Picture.Height()) Picture.Resize(WIDTH, Picture.Height() * 2);

        const std::span<std::uint8_t> bytes = Picture.EditBytes();
        for (int row = 0; row < field.Height; ++row)
            std::copy_n(&field.Texels[row * field.Width], field.Width,
                        &bytes[(Top + field.Height - 1 - row) * WIDTH + X]);
        const Rect place{Vec2(X, Top + field.Height), Vec2(field.Width, -field.Height)};
        X += field.Width;
        return place;
    }
};

Shelves& TheShelves() {
    static Shelves shelves;
    return shelves;
}

GlyphAtlas::Entry MakeEntry(const Typeface& face, unsigned glyph, float thickeningInTexels) {
    std::vector<Typeface::Edge> outline = face.OutlineOf(glyph);
    if (outline.empty()) return {};
    for (Typeface::Edge& edge : outline) edge = {edge.From * TEXELS_PER_EM, edge.To * TEXELS_PER_EM};
    const DistanceField field = DistanceField::Of(outline, thickeningInTexels);
    if (field.Width > WIDTH) return {};
    return {{field.Corner / TEXELS_PER_EM, Vec2(field.Width, field.Height) / TEXELS_PER_EM}, TheShelves().Add(field)};
}

}  // namespace

const Texture& GlyphAtlas::Picture() {
    return TheShelves().Picture;
}

const GlyphAtlas::Entry& GlyphAtlas::Get(const Typeface& face, unsigned glyph, float thickening) {
    static std::map<std::tuple<const Typeface*, unsigned, long>, Entry> entries;
    const long steps = std::lround(thickening * TEXELS_PER_EM / THICKENING_STEP);
    const auto [entry, isNew] = entries.try_emplace({&face, glyph, steps});
    if (isNew) entry->second = MakeEntry(face, glyph, steps * THICKENING_STEP);
    return entry->second;
}

Vec2 GlyphAtlas::SolidTexel() {
    // A solid square in an empty frame, which keeps it from bleeding into its neighbours.
    static const Vec2 middle = [] {
        DistanceField square{4, 4, Vec2(0), std::vector<std::uint8_t>(16)};
        for (const int texel : {5, 6, 9, 10}) square.Texels[texel] = 255;
        return TheShelves().Add(square).Center();
    }();
    return middle;
}

}  // namespace engine
