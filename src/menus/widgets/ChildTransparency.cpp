#include "menus/widgets/ChildTransparency.h"

#include "engine/Engine.h"

namespace game {

ENGINE_REGISTER(ChildTransparency);

void ChildTransparency::OnCreated() {
    children = Fadeable::AllIn(Owner(), engine::Search::WithInactive);
    // A value may have been set while the object had never been active.
    if (transparency < 0) return;
    for (const Fadeable& child : children) child.SetAlpha(transparency);
}

void ChildTransparency::SetTransparency(float value) {
    if (value == transparency) return;
    transparency = engine::Clamp01(value);
    for (const Fadeable& child : children) child.SetAlpha(transparency);
}

void ChildTransparency::SetVisibility(float value) {
    Owner().SetActive(value > 0);
    SetTransparency(value);
}

}  // namespace game
