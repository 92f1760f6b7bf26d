#pragma once

#include <vector>

#include "engine/render/light/ShadowView.h"

namespace engine {

/// The running lights as the shaders take them: always the same spots, dark where the scene has none.
struct Lighting {
    static constexpr std::size_t MOST_LAMPS = 8;

    struct Spot {
        Vec3 Place{0, 1, 0};
        Vec3 Direction = -UP;
        Vec3 Light{0};
        float Cone = 60;

        bool operator==(const Spot&) const = default;
    };
    struct Lamp {
        Vec3 Place, Light;
        float Range;

        bool operator==(const Lamp&) const = default;
    };

    Spot Key, Fill, Third;
    /// Of those in sight, the ones that matter most.
    std::vector<Lamp> Lamps;
    Vec3 Up{0}, Down{0}, Door{0}, ToDoor = -FORWARD;
    float Exposure = 1.25f;

    static Lighting Gather(const Sight& sight);
    bool operator==(const Lighting&) const = default;

    /// What the key light sees, for its shadow maps: its whole cone, then the `ShadowFocus` if there is one.
    std::vector<ShadowView> ShadowViews(const Sight& camera) const;
};

}  // namespace engine
