#pragma once

#include "engine/math/Color.h"
#include "engine/scene/Component.h"
#include "engine/text/TextStyle.h"

namespace engine {

/// What texts in the world and on the screen have in common. Every field can simply be assigned, as often as one
/// likes: the letters are only laid out when they are drawn or measured, and only after a change.
class TextBlock : public Component, public TextStyle {
public:
    std::string Content;  ///< UTF-8, in the order in which it is read
    Color Colour = WHITE;
    /// Shows only the first so many characters, each where it stands in the whole text; all when negative.
    int MaxVisibleCharacters = -1;

private:
    BOOST_DESCRIBE_CLASS(TextBlock, (Component, TextStyle), (Content, Colour, MaxVisibleCharacters), (), ())
};

}  // namespace engine
