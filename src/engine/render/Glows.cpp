#include "engine/render/Glows.h"

#include "engine/render/Sight.h"
#include "engine/render/assets/Texture.h"

namespace engine {
namespace {

constexpr float HALO_STRENGTH = 0.55f;
/// A halo's reach grows with its lamp's width: beyond this width, more slowly.
constexpr float LONGEST_HALO_REACH = 0.025f;
/// The halo of anything wider than this is fainter, or it would drown what it lies over.
constexpr float SMALL_LAMP_WIDTH = 0.02f;
/// A glow stands before its source by up to this, so that the surface round the source does not cut it off.
constexpr float LONGEST_LIFT = 0.03f;
constexpr int AFTER_TEXTS = 1;

TexturePtr MakeSoftSpot() {
    constexpr int SIZE = 64;
    const auto texture = std::make_shared<Texture>(SIZE, SIZE);
    for (int y = 0; y < SIZE; ++y) {
        for (int x = 0; x < SIZE; ++x) {
            const Vec2 out = Vec2(x, y) / (SIZE - 1.0f) * 2.0f - 1.0f;
            texture->SetPixel(x, y, WHITE.WithAlpha(std::pow(Clamp01(1 - glm::dot(out, out)), 3.0f)));
        }
    }
    return texture;
}

/// Two axes of the ellipse that an ellipsoid shows from this direction.
std::pair<Vec3, Vec3> Silhouette(const glm::mat3& axes, Vec3 toEye) {
    const Quat facing = LookRotation(toEye);
    const Vec3 right = facing * RIGHT, up = facing * UP;
    const Vec3 across = right * axes, upwards = up * axes;
    const float width = std::max(glm::length(across), 1e-6f), slant = glm::dot(across, upwards) / width;
    return {right * width + up * slant, up * std::sqrt(std::max(glm::dot(upwards, upwards) - slant * slant, 0.0f))};
}

}  // namespace

Glows::Glows() {
    material.Blend = Blending::Additive;
    material.IsUnlit = true;
    material.IsTwoSided = true;
    material.RenderOrder = AFTER_TEXTS;
    material.Texture = MakeSoftSpot();
}

void Glows::Add(const DrawGlow& glow, const Sight& sight) {
    if (glow.Colour.A <= 0 || !sight.SeesLayer(glow.Layer) || sight.IsHidden({glow.Position})) return;
    const Vec3 toEye = Normalized(Vec3(sight.Eye()) - glow.Position * sight.Eye().w);
    const auto [x, y] = glow.IsFlat ? std::pair(glow.Axes[0], glow.Axes[1]) : Silhouette(glow.Axes, toEye);
    const float lift = glow.IsFlat ? 0.001f : std::min(std::max(glm::length(x), glm::length(y)), LONGEST_LIFT);
    const auto corner = [&](float u, float v) {
        return Vertex{glow.Position + toEye * lift + x * (2 * u - 1) + y * (2 * v - 1), toEye, {u, v}, glow.Colour};
    };
    gathered.AddQuad(corner(0, 0), corner(0, 1), corner(1, 1), corner(1, 0));
}

void Glows::AddHalo(const DrawItem& item, const Bounds& box, const Sight& sight) {
    const Material& own = *item.Material;
    const Material& other = own.BlendsTo ? *own.BlendsTo : own;
    const float strength = Lerp(own.Halo, other.Halo, own.BlendAmount);
    if (strength <= 0) return;

    const Vec3 size = box.Size;
    const float width = glm::clamp(size.x, std::min(size.y, size.z), std::max(size.y, size.z));
    const float faintness = SMALL_LAMP_WIDTH / std::max(width, SMALL_LAMP_WIDTH);
    const Vec3 reach = size * 0.65f + std::min(width, LONGEST_HALO_REACH);
    const glm::mat3 axes(Vec3(item.Matrix[0]) * reach.x, Vec3(item.Matrix[1]) * reach.y,
                         Vec3(item.Matrix[2]) * reach.z);
    const Color paint = item.Mesh->Vertices()[item.Mesh->Submeshes()[item.Submesh].front()].Colour;
    const Color colour = (other.Halo > own.Halo ? other : own).Colour * item.Tint * paint;
    Add({Vec3(item.Matrix * Vec4(box.Center, 1)), axes,
         colour.WithAlpha(colour.A * strength * faintness * HALO_STRENGTH), item.Layer},
        sight);
}

DrawItem Glows::Item() {
    const auto areSame = [](const Vertex& a, const Vertex& b) {
        return a.Position == b.Position && a.Colour == b.Colour;
    };
    if (!std::ranges::equal(gathered.Vertices(), shown.Vertices(), areSame)) shown = gathered;
    return {&shown, 0, &material};
}

}  // namespace engine
