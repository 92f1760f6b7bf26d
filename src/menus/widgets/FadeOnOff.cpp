#include "menus/widgets/FadeOnOff.h"

#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "menus/widgets/ChildTransparency.h"

namespace game {

ENGINE_REGISTER(FadeOnOff);

void FadeOnOff::OnCreated() {
    collider = GetComponentInChildren<engine::Collider>();
    SetVisible(visible);
}

void FadeOnOff::OnStep() {
    if (paused) return;
    ChildTransparency& children = Children();
    const float change = engine::Time::Delta() * FadeSpeed * (visible ? 1 : -1);
    children.SetTransparency(engine::Clamp01(children.Transparency() + change));
}

void FadeOnOff::SetVisible(bool value) {
    visible = value;
    if (collider) collider->SetEnabled(visible);
}

void FadeOnOff::UpdateImmediate() {
    Children().SetTransparency(visible ? 1 : 0);
}

ChildTransparency& FadeOnOff::Children() const {
    return Owner().GetOrAddComponent<ChildTransparency>();
}

}  // namespace game
