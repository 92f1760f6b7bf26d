/*
 * Finds a glyph's number by a linear search of the pool and builds its picture term from it; an
 * unlisted glyph gets the term ending in 0.
 */
#include "rules/sets/SymbolPool.h"

#include <algorithm>

namespace game {

int SymbolPool::NumberOf(std::string_view symbol) {
    const auto found = std::ranges::find(Symbols, symbol);
    return found == Symbols.end() ? 0 : static_cast<int>(found - Symbols.begin()) + 1;
}

std::string SymbolPool::GetTermForSymbol(std::string_view symbol) {
    return "KeypadComponent/texture_SYMBOL" + std::to_string(NumberOf(symbol));
}

}  // namespace game
