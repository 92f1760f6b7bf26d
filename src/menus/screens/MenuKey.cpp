#include "menus/screens/MenuKey.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"

namespace game {

ENGINE_REGISTER(MenuKey);

void MenuKey::OnCreated() {
    rest = Cap->LocalPosition();
    NeedComponent<Selectable>().OnInteract.Add(this, [this] {
        Dip();
        return false;
    });
}

void MenuKey::Dip() {
    rise.Cancel();
    Cap->SetLocalPosition(rest + Cap->LocalRotation() * -engine::UP * Travel);
    rise = engine::Tween::MoveLocal(*Cap, rest, 0.12f).After(0.07f).Eased(engine::Ease::OutQuad);
}

}  // namespace game
