#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/math/Shapes.h"

struct FT_FaceRec_;
struct hb_blob_t;
struct hb_font_t;

namespace engine {

class Bundle;

/// One font file: which letters it has, how they join, and their outlines. Lengths are in ems.
class Typeface {
public:
    struct Glyph {
        unsigned Id;
        int Character;  ///< index of the first character that it stands for
        float Advance;
        Vec2 Offset;
    };
    /// A straight piece of an outline.
    struct Edge {
        Vec2 From, To;
    };

    /// The file of this name in "fonts/", opened on first use. Throws a `ContentError` when it is missing or broken.
    static const Typeface& Get(const std::string& file);
    static const Typeface& Get(const std::string& file, Bundle& bundle);
    /// One of this machine's own fonts that has all these characters; none when there is none. Slow the first time.
    static const Typeface* OfSystem(std::u32string_view word, const std::string& language, bool isBold);

    bool Has(char32_t character) const;
    /// Characters that are never drawn, such as marks of direction, need no glyph.
    bool HasAll(std::u32string_view characters) const;
    /// For a face without Latin letters: that of the sans that it was drawn to stand beside.
    float CapitalHeight() const { return capitalHeight; }
    /// The glyphs of a stretch of the text that has one script and direction, in reading order.
    std::vector<Glyph> Shape(std::u32string_view text, int begin, int end, bool isRightToLeft) const;
    Rect InkOf(unsigned glyph) const;
    std::vector<Edge> OutlineOf(unsigned glyph) const;
    /// The same with its curves, as an SVG path of whole numbers, where y goes down. A narrowed letter's em is less
    /// wide.
    std::string PathOf(unsigned glyph, Vec2 origin, Vec2 em) const;

private:
    /// Takes the bytes over. A collection holds several faces.
    Typeface(const std::string& file, hb_blob_t* blob, int index = 0);
    void RemoveSkinTones(std::u32string_view text, std::vector<Glyph>& glyphs) const;

    std::shared_ptr<hb_blob_t> bytes;
    std::shared_ptr<hb_font_t> shaper;
    std::shared_ptr<FT_FaceRec_> outlines;
    float emsPerUnit = 0;
    float capitalHeight = 0.714f;
};

}  // namespace engine
