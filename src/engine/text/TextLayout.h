#pragma once

#include <memory>
#include <vector>

#include "engine/math/Shapes.h"
#include "engine/text/RichText.h"
#include "engine/text/TextStyle.h"

namespace engine {

class Typeface;

/// Where the letters of a text go, with x to the right and y up from the middle of its box. Needs no display.
struct TextLayout {
    struct Letter {
        const Typeface* Face;
        unsigned Glyph;
        int Character;  ///< index into the text without its tags
        Vec2 Origin;    ///< on the baseline
        float Em;
        float Advance;
        float Thickening;  ///< in ems
        engine::Emphasis Emphasis;
    };

    float Size = 0;       ///< the height of a capital, after shrinking
    float Narrowing = 1;  ///< the share of their width that the letters keep
    int LineCount = 0;
    int CharacterCount = 0;  ///< without tags
    /// From the top of the first line's capitals to the last baseline, and as wide as the widest line.
    Rect Bounds;
    std::vector<Letter> Letters;  ///< line by line, from left to right

    static TextLayout Of(std::string_view text, TextStyle style);
};

/// The layout that was last asked for, kept until the words, the style or the language change.
class CachedLayout {
public:
    const std::shared_ptr<const TextLayout>& Of(const std::string& newText, const TextStyle& newStyle);

private:
    std::string text;
    TextStyle style;
    std::string language;
    std::shared_ptr<const TextLayout> layout;
};

}  // namespace engine
