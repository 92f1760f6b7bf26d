#include "modules/capacitor/DeathBar.h"

#include "engine/Engine.h"
#include "engine/render/Renderer.h"
#include "platform/objects/SceneTemplates.h"

namespace game {

ENGINE_REGISTER(DeathBar);
ENGINE_REGISTER(DeathBarParent);

void DeathBar::OnCreated() {
    fullLocalPosition = Fill->LocalPosition();
    fullScale = Fill->LocalScale().y;
    zeroLocalPosition = fullLocalPosition + engine::FORWARD * (fullScale / 2);
    SetValue(0);
}

void DeathBar::SetValue(float newValue) {
    newValue = engine::Clamp01(newValue);
    if (newValue == value) return;
    value = newValue;
    Fill->NeedComponent<engine::Renderer>().SetEnabled(value > 0);
    if (value <= 0) return;

    engine::Vec3 scale = Fill->LocalScale();
    scale.y = value * fullScale;
    Fill->SetLocalScale(scale);
    Fill->SetLocalPosition(engine::Lerp(zeroLocalPosition, fullLocalPosition, value));
}

void DeathBarParent::OnCreated() {
    deathBar =
        &engine::Instantiate(*SceneTemplates::Instance->DeathBarTemplate, &Owner()).NeedComponent<game::DeathBar>();
}

}  // namespace game
