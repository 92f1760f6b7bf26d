#include "engine/audio/AudioListener.h"

#include "engine/data/TypeOf.h"
#include "engine/render/Camera.h"

namespace engine {
namespace {

/// Sounds are recorded at the level at which they should be heard across a room; only beyond it do they fade.
constexpr float FULL_LEVEL_METRES = 3;
/// The share of its power that a sound from the side takes from the far ear.
constexpr float WIDEST_PAN = 0.75f;
/// Nearer than this a sound drifts to the middle, so that it does not jump sides as it passes the head.
constexpr float HEAD_METRES = 0.25f;

}  // namespace

ENGINE_REGISTER_FOR_CODE(AudioListener);

Vec2 AudioListener::GainAt(Vec3 position) {
    const Component* hearer = All().empty() ? Camera::Main() : static_cast<Component*>(All().back());
    if (!hearer) return Vec2(1);
    const GameObject& ears = hearer->Owner();
    const Vec3 offset = position - ears.Position();
    const float distance = glm::length(offset);
    const float pan = WIDEST_PAN * glm::dot(offset, ears.Right()) / std::max(distance, HEAD_METRES);
    return glm::sqrt(Vec2(1 - pan, 1 + pan)) * FULL_LEVEL_METRES / std::max(distance, FULL_LEVEL_METRES);
}

}  // namespace engine
