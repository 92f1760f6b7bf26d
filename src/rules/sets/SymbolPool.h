#pragma once

#include <array>
#include <string>
#include <string_view>

namespace game {

/// The glyphs of the keypad. Their order fixes the columns of every edition and the terms of their pictures.
struct SymbolPool {
    static constexpr std::array<std::string_view, 31> Symbols = {
        "\u00A9", "\u2605", "\u2606", "\u067C", "\u0496", "\u03A9", "\u046C", "\u047C", "\u03D7", "\u03EB", "\u03EC",
        "\u03DE", "\u0466", "\u04D5", "\u0506", "\u04EC", "\u0488", "\u048A", "\u046F", "\u00BF", "\u00B6", "\u03FE",
        "\u03FF", "\u03A8", "\u046A", "\u04A8", "\u0482", "\u03D8", "\u03B6", "\u019B", "\u0463"};

    /// The glyph's place in the pool, from 1; 0 for one that is not in it.
    static int NumberOf(std::string_view symbol);
    static std::string GetTermForSymbol(std::string_view symbol);
};

}  // namespace game
