#include "flow/visuals/FlashUI.h"

#include "engine/Engine.h"
#include "engine/time/Tween.h"

namespace game {

ENGINE_REGISTER(FlashUI);

void FlashUI::OnStarted() {
    const auto show = [this, full = FlashImage->Colour.A](float value) { FlashImage->Colour.A = full * value; };
    engine::Tween::Value(*this, 1, 0, SECONDS, show).Eased(engine::Ease::OutQuint).Then([this] {
        engine::Destroy(&Owner());
    });
}

}  // namespace game
