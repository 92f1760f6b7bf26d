#pragma once

#include <chrono>
#include <string>

#include "engine/render/gl/Display.h"

struct SDL_Window;

namespace engine::gl {

/// The game's window. Its events, closing and full screen among them, are read with those of the input devices.
class Window : public Display {
public:
    explicit Window(const std::string& title);
    ~Window() override;

    bool HasWindow() const override { return true; }
    bool BeginFrame() override;
    void EndFrame() override;

private:
    /// Returns what stands in the way, if anything does.
    std::string Open(const std::string& title);
    void Close();
    /// 0 behind another window: some desktops show a covered one once a second, and the bomb's clock would lag.
    void ChooseSwapInterval();
    /// Where the driver does not wait for the display, the game would spin as fast as it can.
    void KeepPace();

    SDL_Window* window = nullptr;
    void* context = nullptr;
    std::chrono::steady_clock::time_point lastFrame;
};

}  // namespace engine::gl
