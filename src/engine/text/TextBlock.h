#pragma once

#include "engine/math/Color.h"
#include "engine/text/TextLayout.h"

namespace engine {

/// How letters that have their places are shown.
struct TextPaint {
    Color Colour = WHITE;
    /// Shows only the first so many characters, each where it stands in the whole text; all when negative.
    int MaxVisibleCharacters = -1;
    Vec2 Offset{0};  ///< moves the letters but not the box, to scroll them
    bool ClipsToBox = false;
    float ClipSoftness = 0;  ///< over this height inside the top and the bottom of the box, clipped letters fade away

    bool operator==(const TextPaint&) const = default;
};
BOOST_DESCRIBE_STRUCT(TextPaint, (), (Colour, MaxVisibleCharacters, Offset, ClipsToBox, ClipSoftness))

/// What a `Text` in the world and a `Label` on the screen have in common. Every field can simply be assigned, as
/// often as one likes: the letters are only laid out when they are drawn or measured, and only after a change.
class TextBlock : public TextStyle, public TextPaint {
public:
    std::string Content;  ///< UTF-8 in the order in which it is read, with the tags of `RichText`

    /// Its size after shrinking, its bounds, its line count. Good until the words or the style change.
    const TextLayout& Layout() const { return *SharedLayout(); }
    /// How other words would come out in its style.
    TextLayout LayoutOf(std::string_view text) const { return TextLayout::Of(text, *this); }

protected:
    /// Another pointer after every change.
    const std::shared_ptr<const TextLayout>& SharedLayout() const { return layout.Of(Content, *this); }

private:
    mutable CachedLayout layout;

    BOOST_DESCRIBE_CLASS(TextBlock, (TextStyle, TextPaint), (Content), (), ())
};

}  // namespace engine
