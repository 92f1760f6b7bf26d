#include "engine/text/Typeface.h"

#include <freetype/freetype.h>
#include <freetype/ftoutln.h>
#include <hb.h>

#include <algorithm>
#include <map>

#include "engine/data/Bundle.h"
#include "engine/data/ContentError.h"
#include "engine/data/Resources.h"
#include "engine/log/Logger.h"
#include "engine/text/SystemFont.h"
#include "engine/text/Unicode.h"

namespace engine {
namespace {

const Logger typefaceLog("Fonts");

FT_Library Library() {
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

/// The game's files are mapped, not read: some are large, and few of their letters are ever needed.
hb_blob_t* BlobOf(const std::string& file, const Bundle& holder) {
    if (const auto path = holder.Parent() ? std::nullopt : Resources::Find(file))
        return hb_blob_create_from_file(path->c_str());
    using Bytes = std::shared_ptr<const std::string>;
    auto* bytes = new Bytes(holder.Share(file));
    return hb_blob_create((*bytes)->data(), (*bytes)->size(), HB_MEMORY_MODE_READONLY, bytes,
                          [](void* held) { delete static_cast<Bytes*>(held); });
}

/// Turns the curves of an outline into straight edges.
struct Pen {
    static constexpr int EDGES_PER_CURVE = 6;

    float Scale;
    Vec2 At{0};
    std::vector<Typeface::Edge> Edges;

    static Pen& Of(void* pen) { return *static_cast<Pen*>(pen); }
    Vec2 Point(const FT_Vector* point) const { return Vec2(point->x, point->y) * Scale; }

    int MoveTo(const FT_Vector* point) {
        At = Point(point);
        return 0;
    }

    /// A Bezier curve of any degree from where the pen is.
    template <class... Points>
    int CurveThrough(Points... points) {
        const std::array controls{At, Point(points)...};
        const int steps = controls.size() == 2 ? 1 : EDGES_PER_CURVE;
        for (int step = 1; step <= steps; ++step) {
            auto blend = controls;
            for (std::size_t left = blend.size() - 1; left > 0; --left)
                for (std::size_t i = 0; i < left; ++i) blend[i] = Lerp(blend[i], blend[i + 1], float(step) / steps);
            Edges.push_back({At, blend[0]});
            At = blend[0];
        }
        return 0;
    }
};

using Point = const FT_Vector*;
constexpr FT_Outline_Funcs DRAW_WITH_PEN{
    [](Point to, void* pen) { return Pen::Of(pen).MoveTo(to); },
    [](Point to, void* pen) { return Pen::Of(pen).CurveThrough(to); },
    [](Point control, Point to, void* pen) { return Pen::Of(pen).CurveThrough(control, to); },
    [](Point first, Point second, Point to, void* pen) { return Pen::Of(pen).CurveThrough(first, second, to); }};

/// In whole numbers, relative to the point before, which takes the fewest characters.
struct PathWriter {
    Vec2 Origin, Scale;
    glm::ivec2 At{0};
    std::string Path;
};

template <char Command, class... Points>
int Write(Points... points, void* user) {
    PathWriter& writer = *static_cast<PathWriter*>(user);
    const glm::ivec2 from = Command == 'M' ? glm::ivec2(0) : writer.At;
    writer.Path += Command;
    for (const FT_Vector* point : {points...}) {
        writer.At = glm::round(writer.Origin + Vec2(point->x, point->y) * writer.Scale);
        for (const int distance : {writer.At.x - from.x, writer.At.y - from.y}) {
            if (distance >= 0 && writer.Path.back() != Command) writer.Path += ' ';
            writer.Path += std::to_string(distance);
        }
    }
    return 0;
}

constexpr FT_Outline_Funcs WRITE_PATH = {Write<'M', Point>, Write<'l', Point>, Write<'q', Point, Point>,
                                         Write<'c', Point, Point, Point>};

}  // namespace

const Typeface& Typeface::Get(const std::string& file) {
    return Get(file, Bundle::Game());
}

const Typeface& Typeface::Get(const std::string& file, Bundle& bundle) {
    const std::string path = "fonts/" + file;
    Bundle& holder = bundle.HolderOf(path);
    auto& opened = holder.Cache<Typeface>();
    if (!opened.contains(path)) opened.emplace(path, Typeface(path, BlobOf(path, holder)));
    return opened.at(path);
}

const Typeface* Typeface::OfSystem(std::u32string_view word, const std::string& language, bool isBold) {
    static std::map<SystemFont, Typeface> opened;
    const std::optional<SystemFont> font = SystemFont::For(word, language, isBold);
    if (!font) return nullptr;
    try {
        if (!opened.contains(*font))
            opened.emplace(*font, Typeface(font->File, hb_blob_create_from_file(font->File.c_str()), font->Index));
    } catch (const ContentError& broken) {
        typefaceLog.Warn("{0}", broken.what());
        return nullptr;
    }
    return opened.at(*font).HasAll(word) ? &opened.at(*font) : nullptr;
}

Typeface::Typeface(const std::string& file, hb_blob_t* blob, int index) : bytes(blob, hb_blob_destroy) {
    unsigned size = 0;
    const auto* first = reinterpret_cast<const FT_Byte*>(hb_blob_get_data(bytes.get(), &size));
    FT_Face face = nullptr;
    // The shaper knows no compressed fonts, which the library would unpack to any size.
    if (hb_face_count(bytes.get()) > 0 && FT_New_Memory_Face(Library(), first, size, index, &face) == 0)
        outlines.reset(face, FT_Done_Face);
    if (!face || face->units_per_EM == 0) throw ContentError(file, "this is no font");
    emsPerUnit = 1.0f / face->units_per_EM;

    const std::shared_ptr<hb_face_t> tables(hb_face_create(bytes.get(), index), hb_face_destroy);
    shaper.reset(hb_font_create(tables.get()), hb_font_destroy);
    if (hb_codepoint_t glyph = 0; hb_font_get_nominal_glyph(shaper.get(), 'E', &glyph) && InkOf(glyph).Max().y > 0)
        capitalHeight = InkOf(glyph).Max().y;
}

bool Typeface::Has(char32_t character) const {
    hb_codepoint_t glyph = 0;
    return hb_font_get_nominal_glyph(shaper.get(), character, &glyph);
}

bool Typeface::HasAll(std::u32string_view characters) const {
    return std::ranges::all_of(characters, [this](char32_t code) { return Has(code) || IsInvisible(code); });
}

/// Letters have one colour, so behind an emoji the sign for a skin's tone would be a patch.
void Typeface::RemoveSkinTones(std::u32string_view text, std::vector<Glyph>& glyphs) const {
    constexpr std::u32string_view TONES = U"\U0001F3FB\U0001F3FC\U0001F3FD\U0001F3FE\U0001F3FF";
    if (glyphs.size() < 2 || text.find_first_of(TONES) == text.npos) return;
    for (const char32_t tone : TONES)
        if (hb_codepoint_t patch = 0; hb_font_get_nominal_glyph(shaper.get(), tone, &patch))
            std::erase_if(glyphs, [patch](const Glyph& glyph) { return glyph.Id == patch; });
}

std::vector<Typeface::Glyph> Typeface::Shape(std::u32string_view text, int begin, int end, bool isRightToLeft) const {
    static const std::shared_ptr<hb_buffer_t> reused(hb_buffer_create(), hb_buffer_destroy);
    hb_buffer_t* buffer = reused.get();
    hb_buffer_clear_contents(buffer);
    hb_buffer_add_utf32(buffer, reinterpret_cast<const std::uint32_t*>(text.data()), text.size(), begin, end - begin);
    hb_buffer_set_direction(buffer, isRightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_buffer_guess_segment_properties(buffer);
    // Without ornamental ligatures, letters can be spaced and shown one by one.
    constexpr hb_feature_t NO_LIGATURES{HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END};
    hb_shape(shaper.get(), buffer, &NO_LIGATURES, 1);
    if (isRightToLeft) hb_buffer_reverse(buffer);

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    std::vector<Glyph> glyphs(count);
    for (unsigned i = 0; i < count; ++i)
        glyphs[i] = {infos[i].codepoint, static_cast<int>(infos[i].cluster), places[i].x_advance * emsPerUnit,
                     Vec2(places[i].x_offset, places[i].y_offset) * emsPerUnit};
    RemoveSkinTones(text.substr(begin, end - begin), glyphs);
    return glyphs;
}

Rect Typeface::InkOf(unsigned glyph) const {
    hb_glyph_extents_t ink{};
    hb_font_get_glyph_extents(shaper.get(), glyph, &ink);
    return {Vec2(ink.x_bearing, ink.y_bearing + ink.height) * emsPerUnit, Vec2(ink.width, -ink.height) * emsPerUnit};
}

std::vector<Typeface::Edge> Typeface::OutlineOf(unsigned glyph) const {
    Pen pen{emsPerUnit};
    if (FT_Load_Glyph(outlines.get(), glyph, FT_LOAD_NO_SCALE) == 0)
        FT_Outline_Decompose(&outlines->glyph->outline, &DRAW_WITH_PEN, &pen);
    return pen.Edges;
}

std::string Typeface::PathOf(unsigned glyph, Vec2 origin, Vec2 em) const {
    PathWriter writer{.Origin = origin, .Scale = em * Vec2(1, -1) * emsPerUnit};
    if (FT_Load_Glyph(outlines.get(), glyph, FT_LOAD_NO_SCALE) == 0)
        FT_Outline_Decompose(&outlines->glyph->outline, &WRITE_PATH, &writer);
    return writer.Path;
}

}  // namespace engine
