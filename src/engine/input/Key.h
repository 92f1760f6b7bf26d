#pragma once

namespace engine {

/// A key by what is printed on it; the number row, and letters that a keyboard lacks, go by place. Letters, digits,
/// keypad digits and function keys are each numbered in a row.
// clang-format off
enum class Key {
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    Keypad0, Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Escape,  ///< also a phone's back button
    Return, KeypadEnter, Space, Tab, Backspace, Delete, Insert, Home, End, PageUp, PageDown,
    LeftArrow, RightArrow, UpArrow, DownArrow,
    Minus, Equals, Plus, KeypadMinus, KeypadPlus, Comma, Period, Slash, LeftBracket, RightBracket, BackQuote,
    LeftShift, RightShift, LeftControl, RightControl, LeftAlt, RightAlt,
    Other,  ///< every key that has no name here
};
// clang-format on

enum class MouseButton { Left, Right, Middle };

/// The key that many places further in its row: `Key::Digit0 + 7`.
constexpr Key operator+(Key first, int places) {
    return static_cast<Key>(static_cast<int>(first) + places);
}

}  // namespace engine
