#include "modules/capacitor/Capacitor.h"

#include "engine/Engine.h"
#include "engine/audio/Audio.h"

namespace game {

ENGINE_REGISTER(Capacitor);

void Capacitor::Explode() {
    isIntact = false;
    IntactCapacitor->SetActive(false);
    ExplodedCapacitor->SetActive(true);
    engine::Audio::PlayAt("capacitorpop", Owner().Position());
}

}  // namespace game
