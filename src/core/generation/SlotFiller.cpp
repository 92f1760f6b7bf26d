#include "core/generation/SlotFiller.h"

#include "core/Bomb.h"
#include "core/generation/BombComponentBacking.h"
#include "core/interaction/Selectable.h"
#include "core/needy/NeedyComponent.h"
#include "engine/Engine.h"
#include "progress/missions/GeneratorSetting.h"
#include "rules/SeededRandom.h"

namespace game {
namespace {

const engine::Logger slotFillerLog("BombGenerator");

void JoinGrid(const BombFace& face, int index, Selectable& module) {
    auto& grid = face.NeedComponent<Selectable>();
    if (grid.Children.size() < face.Anchors.size()) grid.Children.resize(face.Anchors.size());
    grid.Children[index] = &module;
    module.Parent = &grid;
}

}  // namespace

SlotFiller::SlotFiller(Bomb& bomb, const GeneratorSetting& settings, SeededRandom& rand)
    : bomb(bomb), settings(settings), rand(rand) {
    for (BombFace* face : bomb.Faces)
        if (!face->ComponentSpawnPoints.empty()) validBombFaces.push_back(face);
}

void SlotFiller::FillRearWith(const BombComponent& filler) {
    while (validBombFaces.size() > 1) PlaceOn(*validBombFaces[1], filler);
}

void SlotFiller::PlaceTimer(const BombComponent& timerTemplate) {
    if (!validBombFaces.empty()) timerFace = &DrawFace();
    if (!timerFace || timerFace->TimerSpawnPoints.empty()) {
        slotFillerLog.Error("No slot for the timer on {0} of {1}. Building the bomb without one!", TimerFaceName(),
                            bomb.Name());
        return;
    }
    DrawSlot(timerFace->ComponentSpawnPoints);
    InstantiateComponent(*timerFace, DrawSlot(timerFace->TimerSpawnPoints), timerTemplate);
}

void SlotFiller::PlaceOnTimerFace(const BombComponent& moduleTemplate) {
    if (timerFace && !timerFace->ComponentSpawnPoints.empty()) return PlaceOn(*timerFace, moduleTemplate);
    if (!validBombFaces.empty())
        slotFillerLog.Warn(
            "Bomb component {0} RequiresTimerVisibility but there is no room left on the face of the timer!",
            moduleTemplate.Describe());
    PlaceOnAnyFace(moduleTemplate);
}

void SlotFiller::PlaceOnAnyFace(const BombComponent& moduleTemplate) {
    if (validBombFaces.empty())
        slotFillerLog.Warn("No valid faces remain to instantiate: {0}", moduleTemplate.Name());
    else
        PlaceOn(DrawFace(), moduleTemplate);
}

void SlotFiller::FillRestWith(const BombComponent& filler) {
    while (!validBombFaces.empty()) PlaceOn(*validBombFaces.front(), filler);
}

BombFace& SlotFiller::DrawFace() {
    return *validBombFaces[rand.Next(0, validBombFaces.size())];
}

BombFace::ComponentSpawnPoint SlotFiller::DrawSlot(const std::vector<BombFace::ComponentSpawnPoint>& slots) {
    return slots[rand.Next(0, slots.size())];
}

void SlotFiller::PlaceOn(BombFace& face, const BombComponent& moduleTemplate) {
    InstantiateComponent(face, DrawSlot(face.ComponentSpawnPoints), moduleTemplate);
}

void SlotFiller::InstantiateComponent(BombFace& face, const BombFace::ComponentSpawnPoint& slot,
                                      const BombComponent& moduleTemplate) {
    BombComponent& module = engine::Instantiate(moduleTemplate, slot.Transform->Position(), slot.Transform->Rotation(),
                                                bomb.visualTransform.Get());
    module.Owner().SetLocalScale(engine::Vec3(1));
    bomb.BombComponents.push_back(&module);

    if (module.RequiresDeepBackingGeometry && slot.Backing)
        slot.Backing->SetCurrentBacking(BombComponentBacking::BackingType::Deep);
    if (auto* needy = module.GetComponent<NeedyComponent>())
        needy->SecondsBeforeForcedActivation = settings.TimeBeforeNeedyActivation;
    if (auto* selectable = module.GetComponent<Selectable>()) JoinGrid(face, slot.SelectableIndex, *selectable);

    face.Occupants[slot.SelectableIndex] = &module.Owner();
    std::erase_if(face.ComponentSpawnPoints,
                  [&](const auto& free) { return free.SelectableIndex == slot.SelectableIndex; });
    if (face.ComponentSpawnPoints.empty()) std::erase(validBombFaces, &face);

    module.OnStrike.Add(&bomb, &Bomb::OnStrike);
    module.OnPass.Add(&bomb, &Bomb::OnPass);
    module.Bomb = &bomb;
    slotFillerLog.Debug("Instantiated {0} on face {1}, spawn index {2}", moduleTemplate.Name(), face.Name(),
                        slot.SelectableIndex);
}

}  // namespace game
