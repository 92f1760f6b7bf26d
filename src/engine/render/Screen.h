#pragma once

#include "engine/math/Math.h"

namespace engine {

/// What the player looks at: the window, or without one a nominal screen. Places on it are pixels from the lower
/// left corner.
class Screen {
public:
    static int Width() { return width; }
    static int Height() { return height; }
    static Vec2 Size() { return {width, height}; }
    static bool IsLandscape() { return width >= height; }
    /// Lays a screen that stands upright on its side, as a phone does for a game that allows nothing else.
    static void TurnToLandscape() {
        if (!IsLandscape()) RequestSize(height, width);
    }
    /// A window takes this size if the desktop lets it, and fills the screen no more.
    static void RequestSize(int newWidth, int newHeight) {
        SetSize(newWidth, newHeight);
        IsResizePending = true;
    }

    // For the window.
    static inline bool IsFullScreen = false;
    static inline bool HasKeyboard = true;       ///< what is typed goes to the game, not to another window
    static inline bool IsResizePending = false;  ///< it has yet to take the size that was requested
    /// Also for runs without a window.
    static void SetSize(int newWidth, int newHeight) {
        width = newWidth > 0 ? newWidth : 1;
        height = newHeight > 0 ? newHeight : 1;
    }

private:
    static inline int width = 1280;
    static inline int height = 720;
};

}  // namespace engine
