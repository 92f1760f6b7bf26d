#include "menus/hud/BackUI.h"

#include "engine/Engine.h"
#include "input/pointer/DoubleClick.h"

namespace game {

ENGINE_REGISTER(BackUI);

void BackUI::OnStarted() {
    Back->OnClick.Add(this, [this] {
        if (!DoubleClick::IsIgnored()) OnBack();  // the manual's own arrow was here a moment ago
    });
}

}  // namespace game
