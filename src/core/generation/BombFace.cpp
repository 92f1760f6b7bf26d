#include "core/generation/BombFace.h"

#include "core/generation/BombComponentBacking.h"
#include "engine/data/TypeOf.h"

namespace game {

ENGINE_REGISTER(BombFace);

void BombFace::CreateComponentSpawnPoints() {
    ComponentSpawnPoints.clear();
    TimerSpawnPoints.clear();
    Occupants.assign(Anchors.size(), nullptr);
    for (int i = 0; i < std::ssize(Anchors); ++i) {
        const ComponentSpawnPoint point{Anchors[i], i, i < std::ssize(Backings) ? Backings[i] : nullptr};
        if (TimerAnchors.empty() || std::count(TimerAnchors.begin(), TimerAnchors.end(), Anchors[i]) > 0)
            TimerSpawnPoints.push_back(point);
        ComponentSpawnPoints.push_back(point);
    }
}

}  // namespace game
