#include "engine/input/Input.h"

#include <SDL.h>

#include <map>
#include <sstream>

#include "engine/Application.h"
#include "engine/input/ActionSet.h"
#include "engine/input/Gamepads.h"
#include "engine/render/Graphics.h"
#include "support/GameTest.h"
#include "support/XServer.h"

// Its macros would spoil the others.
#include <SDL_syswm.h>

/// Only the sanitizers have it.
extern "C" [[gnu::weak]] void __lsan_disable();

using namespace engine;
using InputTest = GameTest;

namespace {

SDL_SysWMinfo SystemsOwn(SDL_Window* window) {
    SDL_SysWMinfo info{};
    SDL_VERSION(&info.version);
    if (!SDL_GetWindowWMInfo(window, &info)) throw std::runtime_error(SDL_GetError());
    return info;
}

/// As the X server does, for the middle of its screen in a window at 110, 70.
void Send(SDL_Window* window, int type) {
    const auto x = SystemsOwn(window).info.x11;
    XEvent event{.xbutton = {.type = type, .window = x.window, .x = 50, .y = 50, .button = Button1}};
    XSendEvent(x.display, x.window, False, NoEventMask, &event);
    XSync(x.display, False);
}

}  // namespace

TEST_F(InputTest, AClickWithinOneFrameIsSeenInTwoEachAtItsPlace) {
    Input::FeedPointer({10, 10});
    Input::FeedButton(MouseButton::Left, true);
    Input::FeedPointer({12, 10});
    Input::FeedButton(MouseButton::Left, false);
    Input::FeedPointer({500, 10});

    RunFrames();
    EXPECT_TRUE(Input::WentDown(MouseButton::Left) && Input::IsHeld(MouseButton::Left));
    EXPECT_EQ(Input::PointerPosition(), Vec2(10, 10));
    EXPECT_EQ(Input::PointerDelta(), Vec2(0));
    RunFrames();
    EXPECT_TRUE(Input::WentUp(MouseButton::Left));
    EXPECT_EQ(Input::PointerPosition(), Vec2(12, 10));
    RunFrames();
    EXPECT_FALSE(Input::WentUp(MouseButton::Left));
    EXPECT_EQ(Input::PointerDelta(), Vec2(488, 0));
}

TEST_F(InputTest, ThePointerStandsInForAFingerThatIsListedFromPressToRelease) {
    Input::PointerIsFinger = true;
    Input::FeedPointer({5, 5});
    for (int tap = 0; tap < 2; ++tap)
        for (const bool down : {true, false}) Input::FeedButton(MouseButton::Left, down);

    for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended, TouchPhase::Began, TouchPhase::Ended}) {
        RunFrames();
        ASSERT_EQ(Input::Touches().size(), 1u);
        EXPECT_EQ(Input::Touches()[0].Phase, phase);
        EXPECT_EQ(Input::Touches()[0].Position, Vec2(5, 5));
        EXPECT_EQ(Input::WentDown(MouseButton::Left), phase == TouchPhase::Began);
    }
    RunFrames();
    EXPECT_TRUE(Input::Touches().empty());
}

TEST_F(InputTest, OnlyTheFirstOfTwoFingersMovesThePointer) {
    Input::FeedTouch(7, {10, 0}, true);
    Input::FeedTouch(9, {90, 0}, true);
    RunFrames();
    Input::FeedTouch(9, {80, 0}, true);
    RunFrames();
    ASSERT_EQ(Input::Touches().size(), 2u);
    EXPECT_EQ(Input::Touches()[0].Phase, TouchPhase::Stationary);
    EXPECT_EQ(Input::Touches()[1].Delta, Vec2(-10, 0));
    EXPECT_EQ(Input::PointerPosition(), Vec2(10, 0));
}

TEST_F(InputTest, AWornStickThatTremblesHidesNoOtherPad) {
    const auto pad = std::make_shared<InputDevice>("Pad"), worn = std::make_shared<InputDevice>("Worn");
    for (const auto& device : {pad, worn}) Gamepads::Attach(device);
    for (const float lean : {0.2f, 0.3f}) {
        for (const float tremor : {0.01f, -0.01f, 0.01f}) {
            worn->FeedLeftStick({lean + tremor, tremor});
            pad->FeedButton(PadControl::Action1, tremor < 0);
            RunFrames();
        }
        EXPECT_EQ(Gamepads::ActiveDevice(), pad) << lean;
    }
}

TEST_F(InputTest, ActionsFollowTheirDeviceAndTheKeyboard) {
    struct Actions : ActionSet {
        Action Left{*this, "Left"}, Right{*this, "Right"}, Down{*this, "Down"}, Up{*this, "Up"};
        TwoAxisAction Move{Left, Right, Down, Up};
    } actions;
    actions.Up.Bindings = {PadControl::DPadUp, Key::W};
    actions.Left.Bindings = {PadControl::LeftStickLeft};
    const auto pad = std::make_shared<InputDevice>("Pad");
    Gamepads::Attach(pad);

    pad->FeedLeftStick({-0.15f, 0.1f});
    RunFrames();
    EXPECT_EQ(Gamepads::ActiveDevice(), Gamepads::NullDevice()) << "inside the dead zone";
    pad->FeedLeftStick({-0.55f, 0});
    RunFrames();
    EXPECT_NEAR(actions.Move.X(), -0.5f, 1e-5);

    pad->FeedButton(PadControl::DPadUp, true);
    pad->FeedButton(PadControl::DPadUp, false);
    RunFrames();
    EXPECT_TRUE(actions.Up.WasPressed());
    RunFrames();
    EXPECT_TRUE(actions.Up.WasReleased());

    actions.Device = pad;
    Gamepads::Detach(pad);
    Input::FeedKey(Key::W, true);
    RunFrames();
    EXPECT_EQ(actions.Move.Value(), Vec2(0, 1));
}

TEST_F(InputTest, RealDevicesComeInThroughTheSystemsEvents) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    ASSERT_EQ(SDL_Init(SDL_INIT_VIDEO), 0);
    RunFrames(3);
    const std::size_t padsOfThisMachine = Gamepads::Devices().size();

    const int index = SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX,
                                                SDL_CONTROLLER_BUTTON_MAX, 0);
    RunFrames();
    ASSERT_EQ(Gamepads::Devices().size(), padsOfThisMachine + 1);
    const SharedDevice pad = Gamepads::Devices().back();
    SDL_Joystick* joystick = SDL_JoystickFromInstanceID(SDL_JoystickGetDeviceInstanceID(index));
    SDL_JoystickSetVirtualButton(joystick, SDL_CONTROLLER_BUTTON_A, SDL_PRESSED);
    SDL_JoystickSetVirtualAxis(joystick, SDL_CONTROLLER_AXIS_RIGHTY, SDL_JOYSTICK_AXIS_MIN);
    RunFrames();
    EXPECT_TRUE(pad->Control(PadControl::Action1).WasPressed());
    EXPECT_NEAR(pad->RightStick().y, 1, 1e-5);

    RunSeconds(0.2f);  // a key that comes sooner is Steam's
    // The window has half as many units across as the screen has pixels.
    const Uint32 window = SDL_GetWindowID(SDL_CreateWindow("", 0, 0, 640, 360, SDL_WINDOW_HIDDEN));
    SDL_Event click{.button = {SDL_MOUSEBUTTONDOWN, 0, window, 0, SDL_BUTTON_RIGHT, SDL_PRESSED, 1, 0, 100, 10}};
    SDL_Event zero{.key = {SDL_KEYDOWN, 0, window, SDL_PRESSED, 0, 0, 0, {SDL_SCANCODE_0, SDLK_0}}};
    SDL_PushEvent(&click);
    SDL_PushEvent(&zero);
    RunFrames();
    EXPECT_TRUE(Input::WentDown(MouseButton::Right) && Input::WentDown(Key::Digit0));
    EXPECT_LT(glm::distance(Input::PointerPosition(), Vec2(201, 699)), 0.01f);

    // The window has no focus, and nobody really holds that button any more.
    Input::FeedButton(MouseButton::Left, true);
    for (const bool isHeard : {false, true}) {
        Gamepads::WorkInBackground = isHeard;
        SDL_JoystickSetVirtualButton(joystick, SDL_CONTROLLER_BUTTON_B, SDL_PRESSED);
        RunFrames(2);
        EXPECT_EQ(pad->Control(PadControl::Action2).IsPressed(), isHeard);
    }
    EXPECT_FALSE(Input::IsHeld(MouseButton::Right));
    EXPECT_TRUE(Input::IsHeld(MouseButton::Left)) << "code holds it";

    SDL_JoystickDetachVirtual(index);
    SDL_Event quit{.type = SDL_QUIT};
    SDL_PushEvent(&quit);
    RunFrames();
    EXPECT_EQ(Gamepads::Devices().size(), padsOfThisMachine);
    EXPECT_FALSE(pad->Control(PadControl::Action1).IsPressed());
    EXPECT_TRUE(Application::IsQuitting());
    SDL_Quit();
}

TEST_F(InputTest, TheKeyThatSteamSendsForAPressOnAPadDoesNothing) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    ASSERT_EQ(SDL_Init(SDL_INIT_VIDEO), 0);
    RunFrames(3);
    const int index = SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX,
                                                SDL_CONTROLLER_BUTTON_MAX, 0);
    RunFrames();
    SDL_Joystick* joystick = SDL_JoystickFromInstanceID(SDL_JoystickGetDeviceInstanceID(index));
    for (const int framesLater : {0, 1, 3, 20}) {
        SDL_JoystickSetVirtualButton(joystick, SDL_CONTROLLER_BUTTON_B, SDL_PRESSED);
        RunFrames(framesLater);
        for (const Uint8 state : {SDL_PRESSED, SDL_RELEASED}) {
            SDL_Event escape{.key = {.type = SDL_KEYDOWN, .state = state, .keysym = {.sym = SDLK_ESCAPE}}};
            SDL_PushEvent(&escape);
            RunFrames();
            EXPECT_EQ(Input::WentDown(Key::Escape), state == SDL_PRESSED && framesLater == 20) << framesLater;
        }
        EXPECT_TRUE(Gamepads::Devices().back()->Control(PadControl::Action2).IsPressed());
        SDL_JoystickSetVirtualButton(joystick, SDL_CONTROLLER_BUTTON_B, SDL_RELEASED);
        RunFrames(20);
    }
    SDL_JoystickSetVirtualAxis(joystick, SDL_CONTROLLER_AXIS_TRIGGERLEFT, SDL_JOYSTICK_AXIS_MAX);
    SDL_Event click{.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_RIGHT, .state = SDL_PRESSED}};
    SDL_PushEvent(&click);
    RunFrames();
    EXPECT_FALSE(Input::WentDown(MouseButton::Right));
    SDL_Quit();
}

TEST_F(InputTest, TheDesktopKeepsItsEffectsBesideTheGame) {
    const XServer xServer;
    if (__lsan_disable) __lsan_disable();  // drivers leak when a window closes
    Graphics::OpenWindow("Test");
    const auto x = SystemsOwn(SDL_GL_GetCurrentWindow()).info.x11;
    int count = 0;
    Atom* properties = XListProperties(x.display, x.window, &count);
    EXPECT_EQ(std::count(properties, properties + count, XInternAtom(x.display, "_NET_WM_BYPASS_COMPOSITOR", False)),
              0);
    XFree(properties);
    Graphics::Close();
}

TEST_F(InputTest, ThePressThatBringsTheWindowBackDoesNoMoreThanThat) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "1");  // the mouse becomes a touch screen, too
    ASSERT_EQ(SDL_Init(SDL_INIT_VIDEO), 0);
    std::map<std::string, SDL_Event> events{
        {"lost", {.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_FOCUS_LOST}}},
        {"gained", {.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_FOCUS_GAINED}}},
        {"press", {.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .state = SDL_PRESSED}}},
        {"release", {.button = {.type = SDL_MOUSEBUTTONUP, .button = SDL_BUTTON_LEFT, .state = SDL_RELEASED}}},
        {"tap", {.tfinger = {.type = SDL_FINGERDOWN, .touchId = SDL_MOUSE_TOUCHID}}},
        {"slide", {.tfinger = {.type = SDL_FINGERMOTION, .touchId = SDL_MOUSE_TOUCHID}}},
        {"lift", {.tfinger = {.type = SDL_FINGERUP, .touchId = SDL_MOUSE_TOUCHID}}},
    };
    // A slash ends a frame.
    for (const auto& [story, wanted] : {
             std::pair("lost press gained / release", 0),
             {"lost gained / press / release", 0},
             {"lost tap / gained slide / lift", 0},
             {"lost press / release gained press release", 0},  // SDL 3.4 tells twice of such a click
             {"lost gained / / / press / release", 1},          // the focus has come without a press
             {"lost tap lift / tap / lift", 1},                 // it never comes
         }) {
        int presses = 0;
        std::istringstream words(std::string(story) + " / /");
        for (std::string word; words >> word;) {
            if (word != "/") {
                SDL_PushEvent(&events.at(word));
                continue;
            }
            RunFrames();
            presses += Input::WentDown(MouseButton::Left);
        }
        EXPECT_EQ(presses, wanted) << story;
    }
    SDL_Quit();
}

TEST_F(InputTest, TheClickAfterTheOneThatBringsTheWindowBackCountsHoweverSoonItComes) {
    const XServer xServer;
    ASSERT_EQ(SDL_Init(SDL_INIT_VIDEO), 0);
    SDL_Window* window = SDL_CreateWindow("", 0, 0, 100, 100, 0);
    RunFrames(3);
    Send(window, FocusOut);
    RunFrames();
    for (const int type : {FocusIn, ButtonPress, ButtonRelease}) Send(window, type);
    RunFrames();
    EXPECT_FALSE(Input::WentDown(MouseButton::Left));
    Send(window, ButtonPress);
    RunFrames();
    EXPECT_TRUE(Input::WentDown(MouseButton::Left));
    SDL_Quit();
}

TEST_F(InputTest, ARestingPointerIsFoundAgainInAWindowThatHasChanged) {
    const XServer xServer;  // its pointer rests in the middle
    ASSERT_EQ(SDL_Init(SDL_INIT_VIDEO), 0);
    SDL_Window* window = SDL_CreateWindow("", 0, 0, 320, 240, 0);
    RunFrames(3);
    SDL_SetWindowPosition(window, 110, 70);
    SDL_SetWindowSize(window, 100, 80);  // the old place would lie outside
    RunFrames(3);
    for (const bool isPressed : {false, true}) {
        if (isPressed) Send(window, ButtonPress);
        RunFrames();
        EXPECT_EQ(Input::WentDown(MouseButton::Left), isPressed);
        EXPECT_TRUE(Input::IsPointerInside());
        EXPECT_LT(glm::distance(Input::PointerPosition(), Vec2(646.4f, 265.5f)), 0.01f);
    }
    SDL_Quit();
}

TEST_F(InputTest, LettersThatAKeyboardLacksGoByPlace) {
    const XServer display;
    for (const auto& [layout, wanted] : {std::pair("fr", Key::Z), {"il", Key::W}, {"az", Key::W}}) {
        ASSERT_EQ(std::system(fmt::format("setxkbmap {}", layout).c_str()), 0);
        ASSERT_EQ(SDL_Init(SDL_INIT_VIDEO), 0);
        SDL_Event press{.key = {.type = SDL_KEYDOWN, .state = SDL_PRESSED}};
        press.key.keysym = {SDL_SCANCODE_W, SDL_GetKeyFromScancode(SDL_SCANCODE_W)};
        SDL_PushEvent(&press);
        RunFrames();
        EXPECT_TRUE(Input::WentDown(wanted)) << layout;
        Input::FeedKey(wanted, false);
        RunFrames();
        SDL_Quit();
    }
}
