#pragma once

#include <memory>
#include <string>

struct FT_LibraryRec_;
struct FT_FaceRec_;

namespace game {

/// Turns the keypad's symbols into drawings. Set as text they would be at the mercy of the reader's browser: one is
/// a combining mark, one runs from right to left, and no two have the same height.
class GlyphOutlines {
public:
    GlyphOutlines();

    /// The SVG path of one character, in the middle of a square of 100. Throws when the font lacks it.
    std::string PathOf(const std::string& symbol) const;

private:
    std::string fontFile;
    std::shared_ptr<FT_LibraryRec_> library;
    std::shared_ptr<FT_FaceRec_> face;
};

}  // namespace game
