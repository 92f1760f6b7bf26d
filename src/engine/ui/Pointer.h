#pragma once

#include "engine/scene/GameObject.h"

namespace engine {

/// A component that hears of the pointer, or the first finger, on the graphics of its object and of those below it.
class PointerHandler {
public:
    virtual void OnPointerEnter() {}
    virtual void OnPointerExit() {}
    virtual void OnPointerDown() {}
    /// After every press that it heard of, wherever the pointer is by then.
    virtual void OnPointerUp() {}
    /// After `OnPointerUp`, when the pointer is still over it. A finger that was dragged clicks nothing.
    virtual void OnPointerClick() {}

protected:
    ~PointerHandler() = default;
};

/// The pointer as the canvases see it. The topmost graphic under it stops it, and the nearest object with handlers
/// from there upwards gets its events.
class Pointer {
public:
    /// The object of the topmost graphic that stops the pointer at this pixel, if any.
    static GameObject* ObjectAt(Vec2 pixel);
    /// Whether a press in this frame is meant for the interface rather than for the world behind it.
    static bool IsOverInterface();
    /// Whether a press that has travelled so many pixels is a drag.
    static bool IsDrag(Vec2 travel);

private:
    friend class Application;

    static void RaiseEvents();
};

}  // namespace engine
