#pragma once

#include <vector>

#include "engine/input/Key.h"
#include "engine/math/Math.h"

namespace engine {

enum class TouchPhase { Began, Moved, Stationary, Ended };

/// A finger on the screen. It is listed from the frame of its press up to and including the frame of its release.
struct Touch {
    int FingerId = 0;
    Vec2 Position{0};
    Vec2 Delta{0};  ///< since the last frame
    TouchPhase Phase = TouchPhase::Began;
};

/// Keys, pointer and fingers as they are in this frame. Places are pixels from the lower left corner of the picture.
///
/// Real devices and code feed the same queue, which is read once a frame. A key, button or finger changes at most
/// once in a frame, and what comes after that waits: a press and a release that arrive together are seen in two
/// frames, each with the pointer where it happened.
class Input {
public:
    /// The pointer with its left button stands in for a finger, and there is no mouse.
    static inline bool PointerIsFinger = false;

    static bool IsHeld(Key key);
    static bool WentDown(Key key);
    static bool WentUp(Key key);
    static bool IsAnyKeyHeld();
    static bool AnyKeyWentDown();

    /// The first finger that is put down also moves the pointer and holds its left button.
    static bool IsHeld(MouseButton button);
    static bool WentDown(MouseButton button);
    static bool WentUp(MouseButton button);
    static Vec2 PointerPosition();
    static Vec2 PointerDelta();
    /// False before the pointer has first moved, and while it is outside the window.
    static bool IsPointerInside();
    /// Notches of the wheel in this frame; y is positive away from the player.
    static Vec2 ScrollDelta();

    /// In the order in which they were put down.
    static const std::vector<Touch>& Touches();

    // What is fed shows from the next frame on.
    static void FeedKey(Key key, bool down);
    static void FeedButton(MouseButton button, bool down);
    static void FeedPointer(Vec2 position);
    static void FeedPointerLeft();
    static void FeedScroll(Vec2 notches);
    /// Puts a finger down, moves it, or lifts it.
    static void FeedTouch(int fingerId, Vec2 position, bool down);

private:
    friend class Application;

    /// Begins a frame for all devices, gamepads included.
    static void Poll();
};

}  // namespace engine
