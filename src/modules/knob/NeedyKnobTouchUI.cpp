#include "modules/knob/NeedyKnobTouchUI.h"

#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/ui/Button.h"

namespace game {
namespace {

void Request(const engine::Event<void()>& turn) {
    if (!turn) return;
    engine::Audio::Play("selectiontick");
    turn();
}

}  // namespace

ENGINE_REGISTER(NeedyKnobTouchUI);

void NeedyKnobTouchUI::OnCreated() {
    LeftArrow->OnClick.Add(this, [this] { Request(OnLeft); });
    RightArrow->OnClick.Add(this, [this] { Request(OnRight); });
}

}  // namespace game
