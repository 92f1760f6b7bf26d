#pragma once

namespace game {

/// Keeps the second press of a double click, or of a double tap, from working what the first one has brought: a module
/// that came to the front, or another page; and from opening a file or folder twice. Such a thing takes no press at
/// that place for a moment.
class DoubleClick {
public:
    static constexpr float LONGEST_SECONDS = 0.4f;

    /// A press of the pointer that works something.
    static void NotePress();
    /// Whether the pointer still rests where it has just pressed.
    static bool IsAtLastPress();
    /// The last press has brought something new under the pointer.
    static void Ignore();
    /// Whether a press now would be the second one.
    static bool IsIgnored();
};

}  // namespace game
