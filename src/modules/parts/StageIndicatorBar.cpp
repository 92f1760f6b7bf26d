#include "modules/parts/StageIndicatorBar.h"

#include "engine/Engine.h"
#include "platform/objects/SceneTemplates.h"

namespace game {
namespace {

constexpr float BAR_METRES = 0.105f;

}  // namespace

ENGINE_REGISTER(StageIndicatorBar);

void StageIndicatorBar::OnCreated() {
    for (int i = 0; i < NumStages; ++i) {
        LED_Off.push_back(MakeLamp(*SceneTemplates::Instance->StageIndicatorLED_Off, "LED_Off", i));
        LED_On.push_back(MakeLamp(*SceneTemplates::Instance->StageIndicatorLED_On, "LED_On", i));
    }
    SetStage(0);
}

void StageIndicatorBar::SetStage(int stage) {
    for (int i = 0; i < std::ssize(LED_On); ++i) {
        LED_On[i]->SetActive(i < stage);
        LED_Off[i]->SetActive(i >= stage);
    }
}

engine::GameObject* StageIndicatorBar::MakeLamp(const engine::GameObject& lampTemplate, const char* kind,
                                                int index) const {
    engine::GameObject& lamp = engine::Instantiate(lampTemplate, &Owner());
    lamp.Name = fmt::format("{0}_{1}", kind, index);
    lamp.SetLocalRotation(engine::NO_ROTATION);
    lamp.SetLocalPosition({0, 0, (index + 1) * (BAR_METRES / (NumStages + 1)) - BAR_METRES / 2});
    return &lamp;
}

}  // namespace game
