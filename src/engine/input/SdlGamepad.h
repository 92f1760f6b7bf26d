#pragma once

#include <SDL_events.h>

#include "engine/input/InputDevice.h"

namespace engine {

/// A real gamepad, with its controls named by SDL's profile database.
class SdlGamepad : public InputDevice {
public:
    /// Attaches, detaches and feeds the real gamepads.
    static void Handle(const SDL_Event& event);

    SdlGamepad(SDL_JoystickID id, std::string name, std::string meta);

    void SetMotors(float left, float right) override;

private:
    static void Open(int index);
    void Update() override;
    /// None once the pad is pulled out or SDL has ended.
    SDL_GameController* Controller() const;

    const SDL_JoystickID id;
};

}  // namespace engine
