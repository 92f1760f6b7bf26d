#include "flow/props/WallClock.h"

#include <ctime>

#include "engine/Engine.h"

namespace game {

ENGINE_REGISTER(WallClock);

void WallClock::OnStep() {
    std::timespec now;
    std::timespec_get(&now, TIME_UTC);
    const std::tm local = *std::localtime(&now.tv_sec);
    const float seconds = local.tm_sec + now.tv_nsec / 1e9f;
    const float minutes = local.tm_min + seconds / 60;
    const float hours = local.tm_hour + minutes / 60;
    HourHand->SetLocalEulerAngles({0, hours * 360 / 12, 0});
    MinuteHand->SetLocalEulerAngles({0, minutes * 360 / 60, 0});
    SecondHand->SetLocalEulerAngles({0, seconds * 360 / 60, 0});
}

}  // namespace game
