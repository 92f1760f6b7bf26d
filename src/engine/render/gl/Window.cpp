#include "engine/render/gl/Window.h"

#include <SDL.h>
#include <X11/Xlib.h>
#include <fmt/format.h>

#include <thread>
#include <utility>

#include "engine/Application.h"
#include "engine/headset/Headset.h"
#include "engine/log/Console.h"
#include "engine/render/Screen.h"

namespace engine::gl {
namespace {

constexpr int SMALLEST_WIDTH = 320, SMALLEST_HEIGHT = 240;
constexpr int USUAL_REFRESH_RATE = 60;
constexpr glm::ivec2 FRAME{10, 50};  ///< as large as the usual desktops draw it

/// SDL falls back to these when there is no display; nobody would ever see their windows.
bool IsBlindDriver() {
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    return !SDL_getenv("SDL_VIDEODRIVER") && (driver == "offscreen" || driver == "dummy");
}

/// The headset sets the pace then, and must never wait for the monitor.
bool IsBesideHeadset() {
    return Headset::Current() && Headset::Current()->HasDisplay();
}

/// When its server goes away or refuses something, Xlib ends the process through the exit handlers, which take the
/// mixer from under the sound thread. We save what there is to save, and end without them. A desktop that logs out may
/// take the window away before the server, and the next request about it is refused.
void EndQuietlyWithTheXServer() {
    XSetIOErrorHandler([](::Display*) -> int { Application::Abandon("The display has gone away."); });
    XSetErrorHandler([](::Display* display, XErrorEvent* error) -> int {
        if (!SDL_GL_GetCurrentContext()) return 0;  // the display may refuse OpenGL, of which SDL tells
        // Xlib lets the first pass, too. The others are extensions': SDL 3 may ask about a device that has gone.
        if (error->error_code >= BadImplementation) return 0;
        char reason[80]{};
        XGetErrorText(display, error->error_code, reason, sizeof reason);
        Application::Abandon(
            fmt::format("The display has refused request {}.{}: {}", error->request_code, error->minor_code, reason));
    });
}

/// SDL knows nothing of it when the window manager has made it so.
bool FillsItsDisplay(SDL_Window* window) {
    SDL_Rect display{}, own{};
    SDL_GetDisplayBounds(SDL_GetWindowDisplayIndex(window), &display);
    SDL_GetWindowSize(window, &own.w, &own.h);
    return (SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN) || (own.w == display.w && own.h == display.h);
}

struct Opening {
    glm::ivec2 Size;
    Uint32 Flags = 0;
};

/// A window that fills its desktop in one direction may count as maximised in that one, and then comes back from full
/// screen at a part of its size. So it leaves room for its frame, or is maximised in both.
Opening OpeningOnDesktop() {
    const glm::ivec2 wanted(Screen::Size());
    SDL_Rect display{}, usable{0, 0, wanted.x, wanted.y};
    SDL_GetDisplayBounds(0, &display);
    SDL_GetDisplayUsableBounds(0, &usable);
    const glm::ivec2 desktop(usable.w, usable.h);
    const bool fillsOneWay = (wanted.x >= desktop.x) != (wanted.y >= desktop.y);
    // Without panels, there may be no frames either.
    if (SDL_RectEquals(&display, &usable) && !fillsOneWay) return {glm::min(wanted, desktop)};
    const glm::ivec2 room = desktop - FRAME;
    Opening opening{glm::min(wanted, room)};
    if (wanted.x > room.x && wanted.y > room.y) opening.Flags = SDL_WINDOW_MAXIMIZED;
    return opening;
}

}  // namespace

Window::Window(const std::string& title) {
    SDL_SetHint(SDL_HINT_APP_NAME, title.c_str());  // by which the desktop tells who keeps the screen awake
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");  // else all of KDE loses its effects meanwhile
    // SDL 3 in the place of SDL 2 takes a window's size for pixels, which makes it tiny on a dense display.
    SDL_SetHintWithPriority("SDL_VIDEO_WAYLAND_SCALE_TO_DISPLAY", "0", SDL_HINT_OVERRIDE);
    unsetenv("LIBGL_ALWAYS_INDIRECT");  // guides to X servers on Windows ask for it, and it ends at OpenGL 1.4
    const std::string obstacle = Open(title);
    if (obstacle.empty()) return;
    // Old and virtual cards offer less than OpenGL 3.3, and some remote displays nothing. Mesa needs neither.
    setenv("LIBGL_ALWAYS_SOFTWARE", "1", /*overwrite=*/1);
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    if (IsBesideHeadset() || !Open(title).empty()) throw std::runtime_error("No window can be opened: " + obstacle);
    Console::Warning(fmt::format("The processor draws, which may be slow: {}.", obstacle));
}

Window::~Window() {
    Close();
}

std::string Window::Open(const std::string& title) {
    const auto fail = [this](const std::string& reason) {
        Close();
        return reason;
    };
    const auto start = [] { return SDL_InitSubSystem(SDL_INIT_VIDEO) == 0; };
    // Where no monitor is on, as on a PC that is played from afar, Debian 12's SDL has to be told not to look for one.
    if (!start() && !(SDL_SetHint(SDL_HINT_VIDEO_X11_XRANDR, "0") && start())) return fail(SDL_GetError());
    if (IsBlindDriver()) return fail("there is no display");
    EndQuietlyWithTheXServer();

    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
    for (const SDL_GLattr part : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE}) SDL_GL_SetAttribute(part, 8);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);

    const Opening opening = OpeningOnDesktop();
    window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, opening.Size.x, opening.Size.y,
                         SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | opening.Flags);
    if (window) context = SDL_GL_CreateContext(window);
    if (!context) return fail(fmt::format("there is no driver for OpenGL 3.3 ({})", SDL_GetError()));
    SDL_SetWindowMinimumSize(window, SMALLEST_WIDTH, SMALLEST_HEIGHT);
    ChooseSwapInterval();
    Window::BeginFrame();
    return {};
}

bool Window::BeginFrame() {
    const bool hadKeyboard = std::exchange(Screen::HasKeyboard, SDL_GetKeyboardFocus());
    if (Screen::HasKeyboard != hadKeyboard) ChooseSwapInterval();
    if (SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED) {
        KeepPace();
        return false;
    }
    if (std::exchange(Screen::IsResizePending, false)) {
        // On a dense display, a window is measured in units of several pixels.
        int units = 1, pixels = 1;
        SDL_SetWindowFullscreen(window, 0);
        SDL_GetWindowSize(window, &units, nullptr);
        SDL_GL_GetDrawableSize(window, &pixels, nullptr);
        SDL_SetWindowSize(window, Screen::Width() * units / pixels, Screen::Height() * units / pixels);
    }
    Screen::IsFullScreen = FillsItsDisplay(window);
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    Screen::SetSize(width, height);
    return true;
}

void Window::EndFrame() {
    SDL_GL_SwapWindow(window);
    KeepPace();
}

void Window::ChooseSwapInterval() {
    if (IsBesideHeadset() || !Screen::HasKeyboard)
        SDL_GL_SetSwapInterval(0);
    else if (SDL_GL_SetSwapInterval(-1) != 0)  // a late frame is shown at once, where the driver can do that
        SDL_GL_SetSwapInterval(1);
}

void Window::Close() {
    if (context) SDL_GL_DeleteContext(std::exchange(context, nullptr));
    if (window) SDL_DestroyWindow(std::exchange(window, nullptr));
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::KeepPace() {
    if (IsBesideHeadset()) return;
    SDL_DisplayMode mode{};
    SDL_GetDesktopDisplayMode(SDL_GetWindowDisplayIndex(window), &mode);
    // A little short of a whole frame, so that it never makes a driver that does wait miss its turn. Without the
    // keyboard hardly any waits, and each frame that comes early brings the next jump nearer.
    const int share = Screen::HasKeyboard ? 900'000 : 990'000;
    const std::chrono::microseconds shortest(share / std::max(mode.refresh_rate, USUAL_REFRESH_RATE));
    std::this_thread::sleep_until(lastFrame + shortest);
    lastFrame = std::chrono::steady_clock::now();
}

}  // namespace engine::gl
