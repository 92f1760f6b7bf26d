#include "menus/hud/BackUI.h"

#include "engine/Engine.h"

namespace game {

ENGINE_REGISTER(BackUI);

void BackUI::OnStarted() {
    Back->OnClick.Add(this, [this] { OnBack(); });
}

}  // namespace game
