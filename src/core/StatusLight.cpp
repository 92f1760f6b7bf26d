#include "core/StatusLight.h"

#include "engine/data/TypeOf.h"

namespace game {

constexpr float FLASH_SECONDS = 1;

ENGINE_REGISTER(StatusLight);

void StatusLight::SetPass() {
    StopAllTasks();
    ShowOnly(PassLight);
}

void StatusLight::SetInactive() {
    StopAllTasks();
    ShowOnly(InactiveLight);
}

void StatusLight::FlashStrike() {
    if (PassLight->IsActiveSelf()) return;
    SetInactive();
    StartTask(Flash());
}

/// A flash that is cut short leaves no red light behind.
void StatusLight::OnDisabled() {
    if (StrikeLight->IsActiveSelf()) ShowOnly(InactiveLight);
}

void StatusLight::ShowOnly(const engine::GameObject* light) {
    for (const auto& lens : {InactiveLight, StrikeLight, PassLight}) lens->SetActive(lens == light);
}

engine::Task StatusLight::Flash() {
    ShowOnly(StrikeLight);
    co_await engine::Seconds(FLASH_SECONDS);
    ShowOnly(InactiveLight);
}

}  // namespace game
