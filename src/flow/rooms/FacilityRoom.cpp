#include "flow/rooms/FacilityRoom.h"

#include "core/interaction/FloatingHoldable.h"
#include "engine/Engine.h"
#include "flow/props/AlarmClock.h"
#include "flow/props/EmergencyLight.h"
#include "menus/dossier/MainMenu.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {

ENGINE_REGISTER(FacilityRoom);

void FacilityRoom::SpawnObjects() {
    GameplayRoom::SpawnObjects();
    const bool isVR = AbstractPlatformUtil::Instance().IsVRMode();
    const engine::GameObject& place = isVR ? AlarmClockSpawn->Owner() : *AlarmClockSpawnNonVR;
    alarmClock = &engine::Instantiate(*AlarmClockTemplate, place.Position(), place.Rotation(), &Owner())
                      .NeedComponentInChildren<AlarmClock>();
    alarmClock->NeedComponent<FloatingHoldable>().HoldableTarget = AlarmClockSpawn->HoldableTarget;
    AddToGrid(alarmClock->Owner(), *AlarmClockSpawn);
}

void FacilityRoom::OnStarted() {
    for (EmergencyLight* light : engine::World::FindComponents<EmergencyLight>()) emergencyLights.emplace_back(light);
    GameplayRoom::OnStarted();
}

void FacilityRoom::SetInitialState() {
    GameplayRoom::SetInitialState();
    if (CeilingLight) CeilingLight->KillLights();
}

void FacilityRoom::PopulatePacingActions() {
    PopulateLightActions([this] { TurnOnEmergencyLights(); });
    PacingActions.push_back({"Turn on Alarm Clock", PaceEvent::Idle_DoingWell, [this] { TurnOnAlarmClock(); }});
}

void FacilityRoom::OnRoundEnd() {
    TurnOffEmergencyLights();
    if (alarmClock) alarmClock->TurnOff();  // a mod may have taken it away
}

void FacilityRoom::TurnOnEmergencyLights() {
    for (const auto& light : emergencyLights) light->Activate();
}

void FacilityRoom::TurnOffEmergencyLights() {
    for (const auto& light : emergencyLights) light->Deactivate();
}

void FacilityRoom::TurnOnAlarmClock() {
    if (alarmClock) alarmClock->TurnOn();
}

}  // namespace game
