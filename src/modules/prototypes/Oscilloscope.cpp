#include "modules/prototypes/Oscilloscope.h"

#include <numbers>

#include "engine/Engine.h"
#include "engine/render/Renderer.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/Texture.h"

namespace game {
namespace {

constexpr float HALF_WAVE = std::numbers::pi_v<float>;
constexpr float HALF_WAVES_OF_BASE = 5.5f, HALF_WAVES_OF_PLAYER = 5;
constexpr float WAVE_HEIGHT = 50;
/// How many frames at full stick shift the phase by one radian.
constexpr float FRAMES_PER_RADIAN = 20;

}  // namespace

ENGINE_REGISTER(Oscilloscope);
ENGINE_REGISTER(OscilloscopeComponent);

void Oscilloscope::OnStarted() {
    if (MaxX <= 0 || MaxY <= 0 || Samples <= 0)
        throw std::invalid_argument(Describe() + ": MaxX, MaxY and Samples must be above 0.");
    picture = std::make_shared<engine::Texture>(MaxX, MaxY);
    NeedComponent<engine::Renderer>().OwnMaterial().Texture = picture;
    Draw();
}

void Oscilloscope::Draw() {
    for (int y = 0; y < MaxY; ++y)
        for (int x = 0; x < MaxX; ++x) picture->SetPixel(x, y, engine::BLACK);

    const int gain = MaxY / Samples, middle = MaxY / 2;
    for (int i = 0; i < std::min(Samples, MaxX); ++i) {
        const float along = static_cast<float>(i) / Samples;
        const float sum = std::sin(along * HALF_WAVES_OF_PLAYER * HALF_WAVE + offset) +
                          std::sin(along * HALF_WAVES_OF_BASE * HALF_WAVE);
        // Rows count from the bottom and wrap, which brings the wave to the middle.
        const int row = static_cast<int>(gain * 0.5f * sum * WAVE_HEIGHT - middle);
        picture->SetPixel(i, MaxY - 1 - (row % MaxY + MaxY) % MaxY, {0, 1, 0});
    }
}

void Oscilloscope::HandleAnalog(float horizontal, float) {
    if (horizontal == 0) return;
    offset += horizontal / FRAMES_PER_RADIAN;
    if (offset > 2 * HALF_WAVE) offset = 0;
    if (offset < 0) offset = 2 * HALF_WAVE;
    if (picture) Draw();
}

void Oscilloscope::InteractEnded() {
    // The difference is signed: every phase above the correct one passes too.
    if (CORRECT_OFFSET - offset < ErrorMargin)
        ParentComponent->OnPass(ParentComponent);
    else
        ParentComponent->OnStrike(ParentComponent);
}

}  // namespace game
