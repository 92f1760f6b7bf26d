#include "engine/render/GlowSprite.h"

#include "engine/render/DrawList.h"
#include "engine/render/assets/Material.h"

namespace engine {

ENGINE_REGISTER_FOR_ALL(GlowSprite);

Bounds GlowSprite::LocalBounds() const {
    return {Vec3(0), Vec3(Size.x, IsFlat ? 0 : std::min(Size.x, Size.y), Size.y)};
}

void GlowSprite::Submit(DrawList& list) {
    const Mat4& matrix = Owner().WorldMatrix();
    const Vec3 half = LocalBounds().Size * 0.5f;
    const glm::mat3 axes(Vec3(matrix[0]) * half.x, Vec3(matrix[2]) * half.z, Vec3(matrix[1]) * half.y);
    const Color colour = SharedMaterial() ? SharedMaterial()->Colour * Tint : Tint;
    list.Glows.push_back({Vec3(matrix[3]), axes, colour.WithAlpha(colour.A * Strength), Owner().Layer, IsFlat});
}

}  // namespace engine
