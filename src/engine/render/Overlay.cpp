#include "engine/render/Overlay.h"

namespace engine {
namespace {

bool AreSame(const std::optional<Rect>& a, const std::optional<Rect>& b) {
    return a && b ? a->Position == b->Position && a->Size == b->Size : !a && !b;
}

}  // namespace

void Overlay::AddTriangles(std::span<const OverlayVertex> corners, const Texture* texture) {
    if (corners.empty()) return;
    if (batches.empty() || batches.back().Texture != texture || !AreSame(batches.back().Clip, Clip))
        batches.push_back({texture, Clip, vertices.size(), 0});
    batches.back().Count += corners.size();
    vertices.insert(vertices.end(), corners.begin(), corners.end());
}

void Overlay::AddRect(const Rect& rect, Color colour, const Texture* texture, const Rect& uv) {
    if (colour.A <= 0) return;
    const auto corner = [&](float x, float y) {
        return OverlayVertex{rect.Position + rect.Size * Vec2(x, y), uv.Position + uv.Size * Vec2(x, 1 - y), colour};
    };
    const OverlayVertex corners[] = {corner(0, 0), corner(0, 1), corner(1, 1),
                                     corner(0, 0), corner(1, 1), corner(1, 0)};
    AddTriangles(corners, texture);
}

}  // namespace engine
