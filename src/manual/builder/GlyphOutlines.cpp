#include "manual/builder/GlyphOutlines.h"

#include <fmt/format.h>
#include <ft2build.h>
#include FT_BBOX_H
#include FT_OUTLINE_H

#include <algorithm>

#include "engine/data/ContentError.h"
#include "engine/data/Resources.h"
#include "engine/text/Unicode.h"

namespace game {
namespace {

constexpr const char* FONT = "fonts/DejaVuSans.ttf";
constexpr double SQUARE = 100, GLYPH_SIZE = 66;

struct Pen {
    double MiddleX, MiddleY, Scale;
    std::string Path;
};

template <char Command, class... Points>
int Draw(Points... points, void* user) {
    Pen& pen = *static_cast<Pen*>(user);
    pen.Path += Command;
    for (const FT_Vector* point : {points...})
        pen.Path += fmt::format(" {:.1f} {:.1f}", SQUARE / 2 + (point->x - pen.MiddleX) * pen.Scale,
                                SQUARE / 2 - (point->y - pen.MiddleY) * pen.Scale);
    return 0;
}

using Point = const FT_Vector*;
constexpr FT_Outline_Funcs STROKES = {Draw<'M', Point>, Draw<'L', Point>, Draw<'Q', Point, Point>,
                                      Draw<'C', Point, Point, Point>};

}  // namespace

GlyphOutlines::GlyphOutlines() : fontFile(engine::Resources::Read(FONT)) {
    FT_Library newLibrary;
    if (FT_Init_FreeType(&newLibrary)) throw std::runtime_error("Could not start FreeType");
    library.reset(newLibrary, FT_Done_FreeType);

    FT_Face newFace;
    if (FT_New_Memory_Face(newLibrary, reinterpret_cast<const FT_Byte*>(fontFile.data()), fontFile.size(), 0, &newFace))
        throw engine::ContentError(FONT, "not a font");
    face.reset(newFace, FT_Done_Face);
}

std::string GlyphOutlines::PathOf(const std::string& symbol) const {
    const FT_UInt glyph = FT_Get_Char_Index(face.get(), engine::DecodeUtf8(symbol).at(0));
    if (!glyph || FT_Load_Glyph(face.get(), glyph, FT_LOAD_NO_SCALE))
        throw engine::ContentError(FONT, "no glyph for " + symbol);

    FT_BBox box;
    FT_Outline_Get_BBox(&face->glyph->outline, &box);
    Pen pen{(box.xMin + box.xMax) / 2.0, (box.yMin + box.yMax) / 2.0,
            GLYPH_SIZE / std::max(box.xMax - box.xMin, box.yMax - box.yMin)};
    FT_Outline_Decompose(&face->glyph->outline, &STROKES, &pen);
    return pen.Path;
}

}  // namespace game
