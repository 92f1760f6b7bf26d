#include "flow/rooms/ElevatorRoom.h"

#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/render/Quality.h"
#include "flow/props/EmergencyLight.h"
#include "menus/dossier/MainMenu.h"

namespace game {

ENGINE_REGISTER(ElevatorRoom);

void ElevatorRoom::UpdateQualityLevel() {
    engine::Quality::Level = engine::QualityLevel::High;
}

void ElevatorRoom::SetInitialState() {
    GameplayRoom::SetInitialState();
    if (CeilingLight) CeilingLight->KillLights();
}

void ElevatorRoom::PopulatePacingActions() {
    PopulateLightActions([this] { TurnOnEmergencyLight(); });
}

void ElevatorRoom::StartRound() {
    GameplayRoom::StartRound();
    engine::Audio::PlayAt("elevatorstart", Owner().Position());
}

void ElevatorRoom::TurnOnEmergencyLight() {
    EmergencyLight->Activate();
}

void ElevatorRoom::TurnOffEmergencyLight() {
    EmergencyLight->Deactivate();
}

}  // namespace game
