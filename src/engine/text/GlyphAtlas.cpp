#include "engine/text/GlyphAtlas.h"

#include <algorithm>
#include <map>

#include "engine/render/assets/Texture.h"
#include "engine/text/DistanceField.h"

namespace engine {
namespace {

constexpr float TEXELS_PER_EM = 80;
constexpr int WIDTH = 2048;
constexpr int FIRST_HEIGHT = 128;
/// Room for about four thousand ideographs.
constexpr int GREATEST_HEIGHT = 16384;
/// Thickenings are rounded to this many texels, so that nearly equal ones share their glyphs.
constexpr float THICKENING_STEP = 0.125f;

/// Fills a texture row by row, and makes it higher as needed.
struct Shelves {
    Texture Picture{WIDTH, FIRST_HEIGHT, Texture::Format::DistanceField};
    int X = 0, Top = 0, Bottom = 0;
    int Generation = 0;
    std::map<std::tuple<const Typeface*, unsigned, long>, GlyphAtlas::Entry> Entries;
    std::optional<Vec2> SolidTexel;

    static int GreatestHeight() { return std::min(Texture::LongestSide, GREATEST_HEIGHT); }

    Rect Add(const DistanceField& field) {
        if (X + field.Width > WIDTH) {
            X = 0;
            Top = Bottom;
        }
        if (Top + field.Height > GreatestHeight()) *this = {.Generation = Generation + 1};
        Bottom = std::max(Bottom, Top + field.Height);
        while (Bottom > Picture.Height()) Picture.Resize(WIDTH, std::min(Picture.Height() * 2, GreatestHeight()));

        const std::span<std::uint8_t> bytes = Picture.EditRows({Top, field.Height});
        for (int row = 0; row < field.Height; ++row)
            std::copy_n(&field.Texels[row * field.Width], field.Width, &bytes[(field.Height - 1 - row) * WIDTH + X]);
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
    for (Typeface::Edge& edge : outline) edge = {edge.From * TEXELS_PER_EM, edge.To * TEXELS_PER_EM};
    const DistanceField field = DistanceField::Of(outline, thickeningInTexels, {WIDTH, Shelves::GreatestHeight()});
    if (field.Texels.empty()) return {};
    return {{field.Corner / TEXELS_PER_EM, Vec2(field.Width, field.Height) / TEXELS_PER_EM}, TheShelves().Add(field)};
}

}  // namespace

const Texture& GlyphAtlas::Picture() {
    return TheShelves().Picture;
}

int GlyphAtlas::Generation() {
    return TheShelves().Generation;
}

GlyphAtlas::Entry GlyphAtlas::Get(const Typeface& face, unsigned glyph, float thickening) {
    auto& entries = TheShelves().Entries;
    const long steps = std::lround(thickening * TEXELS_PER_EM / THICKENING_STEP);
    const std::tuple key(&face, glyph, steps);
    if (const auto known = entries.find(key); known != entries.end()) return known->second;
    const Entry entry = MakeEntry(face, glyph, steps * THICKENING_STEP);
    entries.emplace(key, entry);
    return entry;
}

Vec2 GlyphAtlas::SolidTexel() {
    Shelves& shelves = TheShelves();
    if (shelves.SolidTexel) return *shelves.SolidTexel;
    // A solid square in an empty frame, which keeps it from bleeding into its neighbours.
    DistanceField square{4, 4, Vec2(0), std::vector<std::uint8_t>(16)};
    for (const int texel : {5, 6, 9, 10}) square.Texels[texel] = 255;
    return shelves.SolidTexel.emplace(shelves.Add(square).Center());
}

}  // namespace engine
