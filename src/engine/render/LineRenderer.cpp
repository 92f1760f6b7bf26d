#include "engine/render/LineRenderer.h"

#include "engine/render/DrawList.h"

namespace engine {

ENGINE_REGISTER_FOR_ALL(LineRenderer);

Bounds LineRenderer::LocalBounds() const {
    if (Points.empty()) return {};
    engine::Bounds bounds{LocalPoint(0)};
    for (std::size_t i = 1; i < Points.size(); ++i) bounds = bounds.With({LocalPoint(i)});
    return bounds;
}

void LineRenderer::Submit(DrawList& list) {
    const Vec3 eye = Owner().InverseTransformPoint(list.Eye);
    ribbon.Clear();
    for (std::size_t i = 1; i < Points.size(); ++i) {
        const Vec3 toEye = Normalized(eye - LocalPoint(i));
        const Vec3 side = Normalized(glm::cross(toEye, Normalized(LocalPoint(i) - LocalPoint(i - 1))));
        const auto corner = [&](std::size_t point, float across) {
            const float along = static_cast<float>(point) / (Points.size() - 1);
            return Vertex{LocalPoint(point) + side * (across - 0.5f) * Lerp(StartWidth, EndWidth, along), toEye,
                          Vec2(along, across), Lerp(StartColour, EndColour, along)};
        };
        ribbon.AddQuad(corner(i - 1, 0), corner(i, 0), corner(i, 1), corner(i - 1, 1));
    }
    SubmitMesh(list, ribbon);
}

Vec3 LineRenderer::LocalPoint(std::size_t index) const {
    return UsesWorldSpace ? Owner().InverseTransformPoint(Points[index]) : Points[index];
}

}  // namespace engine
