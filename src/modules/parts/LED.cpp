#include "modules/parts/LED.h"

#include "engine/Engine.h"

namespace game {

ENGINE_REGISTER(LED);

void LED::SetState(bool on) {
    LEDOn->SetActive(on);
    LEDOff->SetActive(!on);
}

}  // namespace game
