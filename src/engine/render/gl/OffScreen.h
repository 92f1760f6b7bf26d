#pragma once

#include "engine/render/gl/Display.h"

namespace engine::gl {

/// A context without any display, through surfaceless EGL: OpenGL 3.3, or else OpenGL ES 3.0.
class OffScreen : public Display {
public:
    OffScreen();
    ~OffScreen() override;

    bool HasWindow() const override { return false; }
    bool BeginFrame() override { return true; }
    void EndFrame() override;

private:
    void* display = nullptr;
    void* context = nullptr;
};

}  // namespace engine::gl
