#include "input/gaze/LaserPointer.h"

#include "engine/Engine.h"
#include "engine/render/LineRenderer.h"

namespace game {

ENGINE_REGISTER(LaserPointer);

void LaserPointer::OnIntersectionUpdated(engine::Vec3 intersection, bool intersecting) {
    pointerIntersection = intersection;
    isPointerIntersecting = intersecting;
    Draw();  // its own late step may be over
}

void LaserPointer::Draw() const {
    const engine::Vec3 start = Owner().Position();
    const bool endsThere = isPointerIntersecting && glm::distance(start, pointerIntersection) < maxLaserDistance;
    NeedComponent<engine::LineRenderer>().Points = {
        start, endsThere ? pointerIntersection : start + Owner().Forward() * maxLaserDistance};
}

}  // namespace game
