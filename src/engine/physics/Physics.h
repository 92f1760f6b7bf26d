#pragma once

#include <cstdint>
#include <limits>
#include <optional>
#include <vector>

#include "engine/math/Shapes.h"

namespace engine {

class Collider;

/// One bit for each layer.
using LayerMask = std::uint32_t;
inline constexpr LayerMask ALL_LAYERS = ~LayerMask{0};
constexpr LayerMask MaskOf(int layer) {
    return LayerMask{1} << layer;
}

struct RaycastHit {
    engine::Collider* Collider = nullptr;
    Vec3 Point{0};
    Vec3 Normal{0};
    float Distance = 0;
};

/// Questions to the colliders, triggers included, as they stand at this very moment.
class Physics {
public:
    static constexpr float ANY_DISTANCE = std::numeric_limits<float>::infinity();

    static inline Vec3 Gravity{0, -9.81f, 0};

    /// The nearest hit. A ray does not hit a collider inside which it begins.
    static std::optional<RaycastHit> Raycast(const Ray& ray, float maxDistance = ANY_DISTANCE,
                                             LayerMask layers = ALL_LAYERS);
    /// One hit for each collider, the nearest first.
    static std::vector<RaycastHit> RaycastAll(const Ray& ray, float maxDistance = ANY_DISTANCE,
                                              LayerMask layers = ALL_LAYERS);
    /// The colliders that touch the sphere, in the order in which they were enabled.
    static std::vector<Collider*> OverlapSphere(Vec3 center, float radius, LayerMask layers = ALL_LAYERS);
    /// The same in place of what `touching` held, for those who ask in every frame.
    static void OverlapSphere(Vec3 center, float radius, LayerMask layers, std::vector<Collider*>& touching);

private:
    friend class Collider;
    friend class Simulation;

    static std::vector<Collider*>& EnabledColliders();
};

}  // namespace engine
