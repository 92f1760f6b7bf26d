#include "engine/input/SdlGamepad.h"

#include <SDL.h>
#include <fmt/format.h>

#include "engine/input/Gamepads.h"
#include "engine/log/Console.h"

namespace engine {
namespace {

/// The motors stop by themselves after this long, should the game hang or crash.
constexpr Uint32 LONGEST_RUMBLE_MILLISECONDS = 5000;

constexpr std::pair<SDL_GameControllerButton, PadControl> BUTTONS[] = {
    {SDL_CONTROLLER_BUTTON_A, PadControl::Action1},
    {SDL_CONTROLLER_BUTTON_B, PadControl::Action2},
    {SDL_CONTROLLER_BUTTON_X, PadControl::Action3},
    {SDL_CONTROLLER_BUTTON_Y, PadControl::Action4},
    {SDL_CONTROLLER_BUTTON_BACK, PadControl::Back},
    {SDL_CONTROLLER_BUTTON_START, PadControl::Start},
    {SDL_CONTROLLER_BUTTON_LEFTSTICK, PadControl::LeftStickButton},
    {SDL_CONTROLLER_BUTTON_RIGHTSTICK, PadControl::RightStickButton},
    {SDL_CONTROLLER_BUTTON_LEFTSHOULDER, PadControl::LeftBumper},
    {SDL_CONTROLLER_BUTTON_RIGHTSHOULDER, PadControl::RightBumper},
    {SDL_CONTROLLER_BUTTON_DPAD_UP, PadControl::DPadUp},
    {SDL_CONTROLLER_BUTTON_DPAD_DOWN, PadControl::DPadDown},
    {SDL_CONTROLLER_BUTTON_DPAD_LEFT, PadControl::DPadLeft},
    {SDL_CONTROLLER_BUTTON_DPAD_RIGHT, PadControl::DPadRight},
};

}  // namespace

void SdlGamepad::Handle(const SDL_Event& event) {
    const auto find = [](SDL_JoystickID id) -> SharedDevice {
        for (const SharedDevice& device : Gamepads::Devices())
            if (const auto* pad = dynamic_cast<SdlGamepad*>(device.get()); pad && pad->id == id) return device;
        return nullptr;
    };

    if (event.type == SDL_CONTROLLERDEVICEADDED) {
        if (!find(SDL_JoystickGetDeviceInstanceID(event.cdevice.which))) Open(event.cdevice.which);
    } else if (event.type == SDL_CONTROLLERDEVICEREMOVED) {
        Gamepads::Detach(find(event.cdevice.which));
        SDL_GameControllerClose(SDL_GameControllerFromInstanceID(event.cdevice.which));
    } else if (event.type == SDL_CONTROLLERBUTTONDOWN || event.type == SDL_CONTROLLERBUTTONUP) {
        const SharedDevice pad = find(event.cbutton.which);
        for (const auto& [button, control] : BUTTONS)
            if (pad && button == event.cbutton.button) pad->FeedButton(control, event.cbutton.state == SDL_PRESSED);
    }
}

SdlGamepad::SdlGamepad(SDL_JoystickID id, std::string name, std::string meta)
    : InputDevice(std::move(name), std::move(meta)), id(id) {}

void SdlGamepad::SetMotors(float left, float right) {
    const auto strength = [](float part) { return static_cast<Uint16>(Clamp01(part) * SDL_MAX_UINT16); };
    if (SDL_GameController* controller = Controller())
        SDL_GameControllerRumble(controller, strength(left), strength(right), LONGEST_RUMBLE_MILLISECONDS);
}

void SdlGamepad::Open(int index) {
    SDL_GameController* controller = SDL_GameControllerOpen(index);
    if (!controller) return Console::Warning(fmt::format("A gamepad cannot be opened: {}", SDL_GetError()));

    const SDL_JoystickID id = SDL_JoystickGetDeviceInstanceID(index);
    const char* name = SDL_GameControllerName(controller);
    const std::string meta = fmt::format("{:04x}:{:04x} #{}", SDL_GameControllerGetVendor(controller),
                                         SDL_GameControllerGetProduct(controller), id);
    Gamepads::Attach(std::make_shared<SdlGamepad>(id, name ? name : "Gamepad", meta));
}

void SdlGamepad::Update() {
    SDL_GameController* controller = Controller();
    if (!controller) return;
    const auto axis = [controller](SDL_GameControllerAxis which) {
        return SDL_GameControllerGetAxis(controller, which) / float{SDL_JOYSTICK_AXIS_MAX};
    };
    FeedLeftStick({axis(SDL_CONTROLLER_AXIS_LEFTX), -axis(SDL_CONTROLLER_AXIS_LEFTY)});
    FeedRightStick({axis(SDL_CONTROLLER_AXIS_RIGHTX), -axis(SDL_CONTROLLER_AXIS_RIGHTY)});
    FeedTrigger(PadControl::LeftTrigger, axis(SDL_CONTROLLER_AXIS_TRIGGERLEFT));
    FeedTrigger(PadControl::RightTrigger, axis(SDL_CONTROLLER_AXIS_TRIGGERRIGHT));
}

SDL_GameController* SdlGamepad::Controller() const {
    return SDL_WasInit(SDL_INIT_GAMECONTROLLER) ? SDL_GameControllerFromInstanceID(id) : nullptr;
}

}  // namespace engine
