#include "core/widgets/WidgetZone.h"

#include "core/widgets/Widget.h"

namespace game {

WidgetZone WidgetZone::CreateZone(engine::GameObject& area) {
    const glm::ivec3 cells(area.WorldScale() / Widget::BaseSize);
    return {&area, 0, 0, cells.x, cells.z, cells.x, cells.z};
}

engine::Vec3 WidgetZone::LocalPosition() const {
    return {(X + SizeX * 0.5f) / NumX - 0.5f, 0, (Z + SizeZ * 0.5f) / NumZ - 0.5f};
}

}  // namespace game
