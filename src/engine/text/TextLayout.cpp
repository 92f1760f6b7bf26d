#include "engine/text/TextLayout.h"

#include <algorithm>
#include <limits>
#include <optional>

#include "engine/text/ShapedText.h"

namespace engine {
namespace {

// Until the letters are placed, lengths are shares of the text's size.
constexpr float GAP_BETWEEN_LINES = 0.6f;
constexpr float BOLD_THICKENING = 0.025f;
constexpr float UNLIMITED = std::numeric_limits<float>::infinity();
/// So that a text fits a box that was made from its own bounds.
constexpr float TOLERANCE = 1.0001f;

struct Line {
    std::span<ShapedGlyph> Glyphs;
    float Width = 0;
    float Baseline = 0;  ///< below the top of the text
};

struct Lines {
    std::vector<Line> All;
    Vec2 Extent{0};
    bool SplitsAWord = false;
};

bool IsBlank(const ShapedGlyph& glyph) {
    return glyph.Code == ' ' || glyph.Code == U'\u200B' || glyph.Code == U'\u3000';
}

void MarkLineStarts(std::vector<Paragraph>& paragraphs, std::vector<bool> starts) {
    for (Paragraph& paragraph : paragraphs) {
        for (ShapedGlyph& glyph : paragraph) {
            glyph.MayStartLine = starts[glyph.Character];
            starts[glyph.Character] = false;  // for its further glyphs
        }
    }
}

/// How many of the glyphs go on the next line: whole words, or else as much of the first word as there is room for.
std::size_t LengthOfLine(std::span<const ShapedGlyph> glyphs, float room) {
    std::size_t wholeWords = 0;
    float width = 0;
    for (std::size_t i = 0; i < glyphs.size(); ++i) {
        width += glyphs[i].Advance;
        if (glyphs[i].MayStartLine) wholeWords = i;
        const bool mayMoveDown = i > 0 && !IsBlank(glyphs[i]) && glyphs[i].Character != glyphs[i - 1].Character;
        if (width > room && mayMoveDown) return wholeWords > 0 ? wholeWords : i;
    }
    return glyphs.size();
}

void AddLine(Lines& lines, std::span<ShapedGlyph> glyphs, float lineSpacing) {
    Line line{glyphs};
    float height = glyphs.empty() ? 1 : 0;
    for (const ShapedGlyph& glyph : glyphs) {
        line.Width += glyph.Advance;
        height = std::max(height, glyph.Emphasis.Scale);
    }
    line.Baseline = lines.All.empty() ? height : lines.Extent.y + (height + GAP_BETWEEN_LINES) * lineSpacing;
    lines.Extent = {std::max(lines.Extent.x, line.Width), line.Baseline};
    lines.All.push_back(line);
}

Vec2 RoomIn(const TextStyle& style) {
    return {style.Box.x > 0 ? style.Box.x : UNLIMITED, style.Box.y > 0 ? style.Box.y : UNLIMITED};
}

Lines BreakIntoLines(std::vector<Paragraph>& paragraphs, const TextStyle& style, float size) {
    const float room = style.WordWrap ? RoomIn(style).x / size * TOLERANCE : UNLIMITED;
    Lines lines;
    for (std::span<ShapedGlyph> rest : paragraphs) {
        do {
            std::span<ShapedGlyph> line = rest.first(LengthOfLine(rest, room));
            rest = rest.subspan(line.size());
            if (!rest.empty() && !rest.front().MayStartLine) lines.SplitsAWord = true;
            while (!rest.empty() && !line.empty() && IsBlank(line.back())) line = line.first(line.size() - 1);
            AddLine(lines, line, style.LineSpacing);
        } while (!rest.empty());
    }
    return lines;
}

/// The largest size at which something of this extent stays inside the box.
float LargestSize(Vec2 extent, const TextStyle& style) {
    const Vec2 sizes = RoomIn(style) / extent;
    return std::min(sizes.x, sizes.y);
}

/// The style in which letters at their full width take the lines that narrowed ones take in this one.
TextStyle Widened(TextStyle style, float narrowing) {
    style.Box.x /= narrowing;
    return style;
}

bool Fits(std::vector<Paragraph>& paragraphs, const TextStyle& style, float size) {
    const Lines lines = BreakIntoLines(paragraphs, style, size);
    return !lines.SplitsAWord && size <= LargestSize(lines.Extent, style) * TOLERANCE;
}

/// The largest value in the range that passes; the smallest when none does.
template <class Test>
float LargestThat(const Test& passes, float small, float large) {
    if (passes(large)) return large;
    for (int halving = 0; halving < 10; ++halving) {
        const float between = (small + large) / 2;
        (passes(between) ? small : large) = between;
    }
    return small;
}

float FittedSize(std::vector<Paragraph>& paragraphs, const TextStyle& style) {
    if (!style.WordWrap)
        return std::clamp(LargestSize(BreakIntoLines(paragraphs, style, 1).Extent, style), style.MinSize, style.Size);
    return LargestThat([&](float size) { return Fits(paragraphs, style, size); }, style.MinSize, style.Size);
}

/// Narrow letters read better than small ones, so the size gives way last.
void Fit(std::vector<Paragraph>& paragraphs, const TextStyle& style, const Font& font, TextLayout& layout) {
    layout.Size = style.Size;
    if (style.MinSize <= 0 || style.MinSize >= style.Size) return;
    layout.Size = FittedSize(paragraphs, Widened(style, font.Narrowest));
    if (font.Narrowest >= 1) return;
    layout.Narrowing = LargestThat(
        [&](float narrowing) { return Fits(paragraphs, Widened(style, narrowing), layout.Size); }, font.Narrowest, 1);
}

/// The lower left corner of something of this extent.
Vec2 Align(Vec2 extent, const TextStyle& style) {
    return (style.Box - extent) * AnchorOf(style.Alignment) - style.Box / 2.0f;
}

void Place(const Line& line, const TextStyle& style, const Font& font, TextLayout& layout) {
    ReorderForDisplay(line.Glyphs);
    const Vec2 scale = Vec2(layout.Narrowing, 1) * layout.Size;
    Vec2 pen(Align({line.Width * scale.x, 0}, style).x, layout.Bounds.Max().y - line.Baseline * layout.Size);
    for (const ShapedGlyph& glyph : line.Glyphs) {
        const float thickening = font.Thickening + (glyph.Emphasis.IsBold ? BOLD_THICKENING : 0);
        layout.Letters.push_back({glyph.Face, glyph.Id, glyph.Character, pen + glyph.Offset * scale,
                                  glyph.Em * layout.Size, glyph.Advance * scale.x,
                                  thickening * glyph.Emphasis.Scale / glyph.Em, glyph.Emphasis});
        pen.x += glyph.Advance * scale.x;
    }
}

/// What the letters cover; nothing for blanks alone.
std::optional<Rect> InkOf(const TextLayout& layout) {
    Vec2 low(UNLIMITED), high(-UNLIMITED);
    for (const TextLayout::Letter& letter : layout.Letters) {
        const Rect ink = letter.Face->InkOf(letter.Glyph);
        if (ink.Size.y <= 0) continue;
        low = glm::min(low, letter.Origin + (ink.Position - letter.Thickening) * letter.Em);
        high = glm::max(high, letter.Origin + (ink.Max() + letter.Thickening) * letter.Em);
    }
    if (high.y <= low.y) return std::nullopt;
    return Rect{low, high - low};
}

/// Scales the text around one point, and takes that to another.
void ScaleAndMove(TextLayout& layout, float scale, Vec2 from, Vec2 to) {
    layout.Size *= scale;
    layout.Bounds = {to + (layout.Bounds.Position - from) * scale, layout.Bounds.Size * scale};
    for (TextLayout::Letter& letter : layout.Letters) {
        letter.Origin = to + (letter.Origin - from) * scale;
        letter.Em *= scale;
        letter.Advance *= scale;
    }
}

/// Scales and moves the letters so that their ink is as high as the style's size, or as large as fits the box.
void FitInk(const TextStyle& style, TextLayout& layout) {
    const std::optional<Rect> ink = InkOf(layout);
    if (!ink) return;
    const float scale = std::min(style.Size / ink->Size.y, LargestSize(ink->Size, style));
    layout.Bounds = *ink;
    ScaleAndMove(layout, scale, ink->Position, Align(ink->Size * scale, style));
}

void KeepInkWithin(float height, TextLayout& layout) {
    const std::optional<Rect> ink = InkOf(layout);
    if (!ink) return;
    const float play = std::max(height - ink->Size.y, 0.0f) / 2;
    const Vec2 middle = ink->Center();
    ScaleAndMove(layout, std::min(height / ink->Size.y, 1.0f), middle, {middle.x, std::clamp(middle.y, -play, play)});
}

}  // namespace

TextLayout TextLayout::Of(std::string_view text, TextStyle style) {
    const Font& font = Font::Get(style.Font);
    const RichText rich = RichText::Parse(text);
    const Locale locale = style.Language.empty() ? Locale::Current() : Locale(style.Language);
    style.LineSpacing = std::max(style.LineSpacing, Font::LeastLineSpacing(locale));
    std::vector<Paragraph> paragraphs = ShapeText(rich, font, locale, style.CharacterSpacing);
    if (style.WordWrap) MarkLineStarts(paragraphs, locale.LineStarts(rich.Characters));

    TextLayout layout;
    Fit(paragraphs, style, font, layout);
    const Lines lines = BreakIntoLines(paragraphs, Widened(style, layout.Narrowing), layout.Size);
    layout.LineCount = lines.All.size();
    layout.CharacterCount = rich.Characters.size();
    const Vec2 extent = lines.Extent * Vec2(layout.Narrowing, 1) * layout.Size;
    layout.Bounds = {Align(extent, style), extent};
    for (const Line& line : lines.All) Place(line, style, font, layout);
    if (font.FitsInk && layout.LineCount == 1) FitInk(style, layout);
    if (style.InkRoom > 0) KeepInkWithin(style.InkRoom, layout);
    return layout;
}

const std::shared_ptr<const TextLayout>& CachedLayout::Of(const std::string& newText, const TextStyle& newStyle) {
    const Locale current = Locale::Current();
    if (!layout || newText != text || newStyle != style || current.Code() != language) {
        layout = std::make_shared<TextLayout>(TextLayout::Of(newText, newStyle));
        text = newText;
        style = newStyle;
        language = current.Code();
    }
    return layout;
}

}  // namespace engine
