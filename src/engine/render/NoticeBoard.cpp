#include "engine/render/NoticeBoard.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/render/Overlay.h"
#include "engine/scene/GameObject.h"

namespace engine {
namespace {

/// In metres. A canvas of 1280 x 720 just fits, and its capitals of 12 units are 0.7 degrees high.
constexpr Vec2 BOARD_SIZE{1.568f, 0.882f};
constexpr Vec3 BOARD_FROM_EYES{0, -0.15f, 1.2f};
constexpr float LOST_BEYOND_DEGREES = 55, LOST_BEYOND_METRES = 0.6f;

}  // namespace

Mat4 NoticeBoard::Place(const Overlay& notices, const GameObject& head) {
    if (notices.Batches().empty()) {
        reader.reset();
        return Mat4(1);
    }
    const TrackedPose now{head.Position(), TrackedPose{.Rotation = head.Rotation()}.Heading()};
    if (!reader || Angle(reader->Rotation, now.Rotation) > LOST_BEYOND_DEGREES ||
        glm::distance(reader->Position, now.Position) > LOST_BEYOND_METRES)
        reader = now;

    const Vec2 scales = BOARD_SIZE / notices.Size();
    const Mat4 middle =
        glm::translate(glm::translate(Mat4(1), reader->Position) * glm::mat4_cast(reader->Rotation), BOARD_FROM_EYES);
    return glm::translate(glm::scale(middle, Vec3(std::min(scales.x, scales.y))), Vec3(notices.Size() / -2.0f, 0));
}

}  // namespace engine
