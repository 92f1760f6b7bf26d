#pragma once

namespace engine {

/// The real devices. Reads SDL's events and feeds `Input` and `Gamepads` with them, answers the window's own
/// (closing, full screen, losing the focus), and shows the `Cursor`. Does nothing unless a window has started SDL.
class SdlInput {
public:
    static void Pump();
};

}  // namespace engine
