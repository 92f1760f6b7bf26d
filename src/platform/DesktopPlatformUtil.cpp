#include "platform/DesktopPlatformUtil.h"

#include "engine/Application.h"
#include "engine/render/Quality.h"
#include "engine/render/Screen.h"

namespace game {

using engine::Screen;

void DesktopPlatformUtil::Step() {
    const auto before = std::exchange(windowSize, Screen::Size());
    if (before && before != windowSize) ResolutionChanged(Screen::Width(), Screen::Height(), Screen::IsFullScreen);
}

void DesktopPlatformUtil::QuitApplication() {
    engine::Application::Quit();
}

void DesktopPlatformUtil::SetAntiAliasing(int amount) {
    engine::Quality::SmoothSamples = std::max(amount, 1);
}

}  // namespace game
