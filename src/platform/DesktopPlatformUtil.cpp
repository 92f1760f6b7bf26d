#include "platform/DesktopPlatformUtil.h"

#include "engine/Application.h"
#include "engine/render/Graphics.h"
#include "engine/render/Screen.h"

namespace game {

using engine::Screen;

void DesktopPlatformUtil::Step() {
    const auto before = std::exchange(windowSize, Screen::Size());
    if (before && before != windowSize) ResolutionChanged(Screen::Width(), Screen::Height(), /*fullScreen=*/false);
}

void DesktopPlatformUtil::QuitApplication() {
    engine::Application::Quit();
}

void DesktopPlatformUtil::SetAntiAliasing(int amount) {
    // The lowest level is for machines without a graphics card, where smooth edges would halve the frame rate.
    const bool isAffordable = engine::Graphics::Level() != engine::QualityLevel::Low;
    engine::Quality::Samples = isAffordable ? std::max(amount, 1) : 1;
}

}  // namespace game
