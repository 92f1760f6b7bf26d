#pragma once

#include "engine/scene/Event.h"

namespace game {

/// What happens in the room around the bomb.
struct EnvironmentEvents {
    static inline engine::Event<void(bool initialState)> OnLightsOff;
    static inline engine::Event<void(bool initialState)> OnLightsOn;
    static inline engine::Event<void(bool on)> OnAlarmClockChange;
};

}  // namespace game
