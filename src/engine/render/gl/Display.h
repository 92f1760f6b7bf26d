#pragma once

namespace engine::gl {

/// An OpenGL context, current for as long as it lives, and the place where its frames go.
class Display {
public:
    Display() = default;
    Display(const Display&) = delete;
    Display& operator=(const Display&) = delete;
    virtual ~Display() = default;

    /// Whether framebuffer 0 is there to be drawn into.
    virtual bool HasWindow() const = 0;
    /// Brings `Screen` up to date. False while nobody could see a frame.
    virtual bool BeginFrame() = 0;
    virtual void EndFrame() = 0;
};

}  // namespace engine::gl
