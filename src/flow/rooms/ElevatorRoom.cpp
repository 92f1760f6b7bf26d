#include "flow/rooms/ElevatorRoom.h"

#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "flow/props/EmergencyLight.h"
#include "menus/dossier/MainMenu.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {

ENGINE_REGISTER(ElevatorRoom);

void ElevatorRoom::UpdateQualityLevel() {
    AbstractPlatformUtil::Instance().SetQualityLevel(engine::QualityLevel::High);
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
