#pragma once

#include "core/generation/BombFace.h"

namespace game {

class Bomb;
class BombComponent;
class SeededRandom;
struct GeneratorSetting;

/// Puts modules into the free slots of one bomb, for the `BombGenerator`. A seed gives the same bomb only while every
/// draw here keeps its place, also those whose result is not used.
class SlotFiller {
public:
    SlotFiller(Bomb& bomb, const GeneratorSetting& settings, SeededRandom& rand);

    /// Fills every face but the front with this template.
    void FillRearWith(const BombComponent& filler);
    /// Draws a face for the timer and places it there.
    void PlaceTimer(const BombComponent& timerTemplate);
    /// Goes to any other face when the timer's is full.
    void PlaceOnTimerFace(const BombComponent& moduleTemplate);
    /// Leaves the module out when the bomb is full.
    void PlaceOnAnyFace(const BombComponent& moduleTemplate);
    void FillRestWith(const BombComponent& filler);

    std::string TimerFaceName() const { return timerFace ? timerFace->Name() : "no face"; }

private:
    BombFace& DrawFace();
    BombFace::ComponentSpawnPoint DrawSlot(const std::vector<BombFace::ComponentSpawnPoint>& slots);
    void PlaceOn(BombFace& face, const BombComponent& moduleTemplate);
    void InstantiateComponent(BombFace& face, const BombFace::ComponentSpawnPoint& slot,
                              const BombComponent& moduleTemplate);

    Bomb& bomb;
    const GeneratorSetting& settings;
    SeededRandom& rand;
    std::vector<BombFace*> validBombFaces;  ///< those with a free slot
    BombFace* timerFace = nullptr;
};

}  // namespace game
