#include "flow/visuals/FlashUI.h"

#include "engine/Engine.h"
#include "engine/time/Tween.h"

namespace game {

ENGINE_REGISTER(FlashUI);

void FlashUI::OnStarted() {
    engine::Tween::Value(*this, 1, 0, SECONDS, [this](float heat) { ShowHeat(heat); }).Then([this] {
        engine::Destroy(&Owner());
    });
}

/// Like a fire that cools: white, amber, dark red. Its light pales over what is behind it.
void FlashUI::ShowHeat(float heat) {
    const auto [red, green, blue] = std::tuple{heat * heat, std::pow(heat, 5.f), std::pow(heat, 12.f)};
    FlashImage->Colour = red > 0 ? engine::Color{1, green / red, blue / red, red} : engine::CLEAR;
}

}  // namespace game
