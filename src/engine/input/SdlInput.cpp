#include "engine/input/SdlInput.h"

#include <SDL.h>
#include <fmt/format.h>

#include <limits>
#include <map>
#include <optional>

#include "engine/Application.h"
#include "engine/headset/SimulatedHeadset.h"
#include "engine/input/Cursor.h"
#include "engine/input/Gamepads.h"
#include "engine/input/Input.h"
#include "engine/input/SdlGamepad.h"
#include "engine/log/Console.h"
#include "engine/render/Screen.h"
#include "engine/time/Time.h"

// Its macros would spoil the others.
#include <SDL_syswm.h>

namespace engine {
namespace {

// clang-format off
constexpr std::pair<SDL_Keycode, Key> NAMED_KEYS[] = {
    {SDLK_ESCAPE, Key::Escape}, {SDLK_AC_BACK, Key::Escape}, {SDLK_RETURN, Key::Return},
    {SDLK_KP_ENTER, Key::KeypadEnter}, {SDLK_SPACE, Key::Space}, {SDLK_TAB, Key::Tab},
    {SDLK_BACKSPACE, Key::Backspace}, {SDLK_DELETE, Key::Delete}, {SDLK_INSERT, Key::Insert}, {SDLK_HOME, Key::Home},
    {SDLK_END, Key::End}, {SDLK_PAGEUP, Key::PageUp}, {SDLK_PAGEDOWN, Key::PageDown}, {SDLK_LEFT, Key::LeftArrow},
    {SDLK_RIGHT, Key::RightArrow}, {SDLK_UP, Key::UpArrow}, {SDLK_DOWN, Key::DownArrow}, {SDLK_MINUS, Key::Minus},
    {SDLK_EQUALS, Key::Equals}, {SDLK_PLUS, Key::Plus}, {SDLK_KP_MINUS, Key::KeypadMinus},
    {SDLK_KP_PLUS, Key::KeypadPlus}, {SDLK_KP_0, Key::Keypad0}, {SDLK_COMMA, Key::Comma}, {SDLK_PERIOD, Key::Period},
    {SDLK_SLASH, Key::Slash}, {SDLK_LEFTBRACKET, Key::LeftBracket}, {SDLK_RIGHTBRACKET, Key::RightBracket},
    {SDLK_BACKQUOTE, Key::BackQuote}, {SDLK_LSHIFT, Key::LeftShift}, {SDLK_RSHIFT, Key::RightShift},
    {SDLK_LCTRL, Key::LeftControl}, {SDLK_RCTRL, Key::RightControl}, {SDLK_LALT, Key::LeftAlt},
    {SDLK_RALT, Key::RightAlt},
};
// clang-format on

Key KeyOf(const SDL_Keysym& key) {
    // The number row goes by place, since some layouts have its digits only with shift.
    if (key.scancode >= SDL_SCANCODE_1 && key.scancode <= SDL_SCANCODE_0)
        return Key::Digit0 + (key.scancode - SDL_SCANCODE_1 + 1) % 10;
    if (key.sym >= SDLK_a && key.sym <= SDLK_z) return Key::A + (key.sym - SDLK_a);
    // So do letters that the keyboard lacks, such as all of them on a Greek one.
    const int place = key.scancode - SDL_SCANCODE_A;
    if (place >= 0 && place < 26 && SDL_GetKeyFromScancode(SDL_GetScancodeFromKey(SDLK_a + place)) != SDLK_a + place)
        return Key::A + place;
    if (key.sym >= SDLK_KP_1 && key.sym <= SDLK_KP_9) return Key::Keypad1 + (key.sym - SDLK_KP_1);
    if (key.sym >= SDLK_F1 && key.sym <= SDLK_F12) return Key::F1 + (key.sym - SDLK_F1);
    for (const auto& [code, named] : NAMED_KEYS)
        if (code == key.sym) return named;
    return Key::Other;
}

/// From parts of the window's size, counted from its upper left corner, to pixels of the screen.
Vec2 PixelsAt(Vec2 part) {
    return Vec2(part.x, 1 - part.y) * Screen::Size();
}

void MovePointer(Uint32 windowId, int x, int y) {
    SDL_Window* window = SDL_GetWindowFromID(windowId);
    if (!window) return;
    glm::ivec2 size(1);
    SDL_GetWindowSize(window, &size.x, &size.y);
    Input::FeedPointer(PixelsAt((Vec2(x, y) + 0.5f) / Vec2(size)));
}

struct PointerPlace {
    glm::ivec2 OnDesktop{0}, InWindow{0};
};

/// By the X server, if there is one. SDL only listens for motion, and doesn't notice when the window changes below a
/// resting pointer.
std::optional<PointerPlace> AskForPointer() {
    SDL_Window* window = SDL_GetMouseFocus();
    SDL_SysWMinfo system{};
    SDL_VERSION(&system.version);
    if (!window || !SDL_GetWindowWMInfo(window, &system) || system.subsystem != SDL_SYSWM_X11) return {};
    PointerPlace place;
    ::Window root = 0, child = 0;
    unsigned buttons = 0;
    XQueryPointer(system.info.x11.display, system.info.x11.window, &root, &child, &place.OnDesktop.x,
                  &place.OnDesktop.y, &place.InWindow.x, &place.InWindow.y, &buttons);
    return place;
}

bool hasWindowChanged = false;

/// Puts the pointer where it is, which tells SDL.
void FollowChangedWindow() {
    hasWindowChanged = false;
    if (const std::optional<PointerPlace> place = AskForPointer())
        SDL_WarpMouseInWindow(SDL_GetMouseFocus(), place->InWindow.x, place->InWindow.y);
}

void ToggleFullScreen(SDL_Window* window) {
    if (!window) return;
    const std::optional<PointerPlace> pointer = AskForPointer();
    const bool isFullScreen = SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN;
    SDL_ShowCursor(SDL_ENABLE);  // else Xwayland would lock the pointer in as SDL moves it; `Pump` hides it again
    if (SDL_SetWindowFullscreen(window, isFullScreen ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP) != 0)
        Console::Warning(fmt::format("The window cannot change to or from full screen: {}", SDL_GetError()));
    // SDL has taken the pointer along with the window. On Wayland, only the X server believes that.
    if (pointer) SDL_WarpMouseGlobal(pointer->OnDesktop.x, pointer->OnDesktop.y);
}

void SetPaused(bool paused) {
    static bool isPaused = false;
    if (Headset::Current() && Headset::Current()->HasDisplay()) return;
    if (std::exchange(isPaused, paused) == paused) return;
    Console::Guard([paused] { Application::OnPause(paused); }, [] { return "pausing"; });
}

/// The press that brings the window back does no more than that. Desktops send it shortly before the keyboard, or up to
/// so many seconds after it; SDL 3.4 does both where the window manager takes longer than the click.
constexpr double LATEST_RETURNING_PRESS = 0.03;
/// In real seconds. The keyboard may also come back without a press.
double pressesCountFrom = 0;

/// To be asked once for each press, since only the first can be the one.
bool BringsWindowBack() {
    const double lastFrame = Time::RealNow() - Time::RealDelta();  // the press has come since then
    return lastFrame < std::exchange(pressesCountFrom, 0);
}

/// With a press on a pad, Steam also sends the key or click that its desktop layout has for it, such as Escape for B.
/// That comes up to so many seconds later, and must not act as well.
constexpr double LATEST_ECHO = 0.1;
double padPressedAt = -LATEST_ECHO;

bool IsEchoOfPad() {
    const double lastFrame = Time::RealNow() - Time::RealDelta();  // the key has come since then
    return lastFrame < padPressedAt + LATEST_ECHO;
}

/// A worn trigger may rest anywhere, and trembles there.
void HandleTrigger(const SDL_ControllerAxisEvent& event) {
    static bool isPulled[SDL_CONTROLLER_AXIS_MAX]{};
    if (event.axis < SDL_CONTROLLER_AXIS_TRIGGERLEFT) return;
    if (event.value < SDL_JOYSTICK_AXIS_MAX / 8) isPulled[event.axis] = false;
    if (event.value > SDL_JOYSTICK_AXIS_MAX / 4 && !std::exchange(isPulled[event.axis], true))
        padPressedAt = Time::RealNow();
}

/// As SDL counts them, from 1 on.
constexpr MouseButton MOUSE_BUTTONS[] = {MouseButton::Left, MouseButton::Middle, MouseButton::Right};
/// In SDL's masks: those that count as held, and those that only SDL still believes held.
Uint32 heldButtons = 0, staleButtons = 0;

void HandleWindow(const SDL_WindowEvent& event) {
    switch (event.event) {
        case SDL_WINDOWEVENT_LEAVE: return Input::FeedPointerLeft();
        case SDL_WINDOWEVENT_MOVED:
        case SDL_WINDOWEVENT_SIZE_CHANGED: hasWindowChanged = true; return;
        case SDL_WINDOWEVENT_FOCUS_LOST: pressesCountFrom = std::numeric_limits<double>::infinity(); [[fallthrough]];
        case SDL_WINDOWEVENT_MINIMIZED: return SetPaused(true);
        case SDL_WINDOWEVENT_FOCUS_GAINED: pressesCountFrom = Time::RealNow() + LATEST_RETURNING_PRESS; [[fallthrough]];
        case SDL_WINDOWEVENT_RESTORED: return SetPaused(false);
    }
}

void HandleKey(const SDL_KeyboardEvent& event) {
    if (event.repeat) return;
    const Key key = KeyOf(event.keysym);
    const bool isDown = event.state == SDL_PRESSED && !IsEchoOfPad();
    const bool isAltEnter = (key == Key::Return || key == Key::KeypadEnter) && (event.keysym.mod & KMOD_ALT);
    if (isDown && (key == Key::F11 || isAltEnter))
        ToggleFullScreen(SDL_GetWindowFromID(event.windowID));
    else
        Input::FeedKey(key, isDown);
}

void HandleButton(const SDL_MouseButtonEvent& event) {
    if (event.which == SDL_TOUCH_MOUSEID || event.button > std::size(MOUSE_BUTTONS)) return;
    MovePointer(event.windowID, event.x, event.y);
    const bool isDown = event.state == SDL_PRESSED && !BringsWindowBack() && !IsEchoOfPad();
    Input::FeedButton(MOUSE_BUTTONS[event.button - 1], isDown);
    const Uint32 mask = SDL_BUTTON(event.button);
    heldButtons = isDown ? heldButtons | mask : heldButtons & ~mask;
    staleButtons &= ~mask;
}

/// SDL lets go of the mouse when the focus goes. On X11 it then misses a release in another window, and takes the next
/// press for the old one, so what is really held counts.
void FollowUnseenButtons() {
    const bool isAway = !SDL_GetKeyboardFocus() || !SDL_GetMouseFocus();
    const Uint32 doubtful = isAway ? heldButtons : staleButtons;
    if (!doubtful) return;
    const Uint32 down = SDL_GetGlobalMouseState(nullptr, nullptr);
    const Uint32 changed = doubtful & (isAway ? ~down : down);
    staleButtons ^= changed;
    if (!changed || (!isAway && BringsWindowBack())) return;
    for (int i = 0; i < std::ssize(MOUSE_BUTTONS); ++i)
        if (changed & SDL_BUTTON(i + 1)) Input::FeedButton(MOUSE_BUTTONS[i], !isAway);
    heldButtons ^= changed;
}

void HandleFinger(const SDL_TouchFingerEvent& event) {
    // Fingers on a laptop's touchpad are the mouse's business.
    if (SDL_GetTouchDeviceType(event.touchId) != SDL_TOUCH_DEVICE_DIRECT) return;
    static std::optional<SDL_FingerID> returning;
    if (event.type == SDL_FINGERDOWN && BringsWindowBack()) returning = event.fingerId;
    const bool isReturning = event.fingerId == returning, isLifted = event.type == SDL_FINGERUP;
    Input::FeedTouch(static_cast<int>(event.fingerId), PixelsAt({event.x, event.y}), !isReturning && !isLifted);
    if (isReturning && isLifted) returning.reset();
}

void Handle(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT: return Application::Quit();
        case SDL_APP_WILLENTERBACKGROUND: return SetPaused(true);
        case SDL_APP_DIDENTERFOREGROUND: return SetPaused(false);
        case SDL_WINDOWEVENT: return HandleWindow(event.window);
        case SDL_KEYDOWN:
        case SDL_KEYUP: return HandleKey(event.key);
        case SDL_MOUSEMOTION:
            if (event.motion.which == SDL_TOUCH_MOUSEID) return;
            return MovePointer(event.motion.windowID, event.motion.x, event.motion.y);
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: return HandleButton(event.button);
        case SDL_MOUSEWHEEL: return Input::FeedScroll({event.wheel.preciseX, event.wheel.preciseY});
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: return HandleFinger(event.tfinger);
        case SDL_CONTROLLERAXISMOTION: return HandleTrigger(event.caxis);
        case SDL_CONTROLLERBUTTONDOWN: padPressedAt = Time::RealNow(); [[fallthrough]];
        default: return SdlGamepad::Handle(event);
    }
}

SDL_Cursor* CreateCursor(const Cursor::Image& image) {
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(image.Pixels.data()), image.Width, image.Height,
                                           32, image.Width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_Cursor* cursor = surface ? SDL_CreateColorCursor(surface, image.HotspotX, image.HotspotY) : nullptr;
    SDL_FreeSurface(surface);
    return cursor;
}

SDL_Cursor* CreateCursor(Cursor::SystemShape shape) {
    return SDL_CreateSystemCursor(shape == Cursor::SystemShape::Hand   ? SDL_SYSTEM_CURSOR_HAND
                                  : shape == Cursor::SystemShape::Move ? SDL_SYSTEM_CURSOR_SIZEALL
                                                                       : SDL_SYSTEM_CURSOR_ARROW);
}

void ShowCursor() {
    // SDL frees its cursors when it ends.
    static std::map<std::pair<std::shared_ptr<const Cursor::Image>, Cursor::SystemShape>, SDL_Cursor*> cursors;
    const auto [entry, isNew] = cursors.try_emplace({Cursor::Picture, Cursor::Shape});
    if (isNew) entry->second = Cursor::Picture ? CreateCursor(*Cursor::Picture) : CreateCursor(Cursor::Shape);
    if (entry->second && entry->second != SDL_GetCursor()) SDL_SetCursor(entry->second);
    // A pointer that stands in for a finger has to be seen.
    SDL_ShowCursor(Cursor::IsVisible || Input::PointerIsFinger ? SDL_ENABLE : SDL_DISABLE);
}

/// Looking for gamepads takes a while, so it waits until the first picture is up.
void StartGamepadsWhenDue() {
    static int pumps = 0;
    if (pumps > 1 || ++pumps == 1) return;
    SDL_SetHint(SDL_HINT_GAMECONTROLLER_USE_BUTTON_LABELS, "0");
    if (SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) != 0)
        Console::Warning(fmt::format("Gamepads cannot be used: {}", SDL_GetError()));
}

}  // namespace

void SdlInput::Pump() {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
    StartGamepadsWhenDue();
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // else it may keep the press that `BringsWindowBack` awaits
    SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, Gamepads::WorkInBackground ? "1" : "0");
    // A frame later, when `Screen` has taken the window's size, and not while the pointer drags the window. Nor while a
    // gamepad hides it: Xwayland would lock it in there. A simulated headset hides it too, but follows it.
    const bool isInUse = SDL_ShowCursor(SDL_QUERY) || SimulatedHeadset::Current();
    if (hasWindowChanged && isInUse && !SDL_GetGlobalMouseState(nullptr, nullptr)) FollowChangedWindow();
    SDL_PumpEvents();
    SDL_Event event;
    // SDL lists keys and clicks before the press that they echo.
    while (SDL_PeepEvents(&event, 1, SDL_GETEVENT, SDL_CONTROLLERAXISMOTION, SDL_CONTROLLERBUTTONUP) > 0) Handle(event);
    while (SDL_PollEvent(&event)) Handle(event);
    FollowUnseenButtons();
    ShowCursor();
}

}  // namespace engine
