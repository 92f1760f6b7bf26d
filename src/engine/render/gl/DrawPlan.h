#pragma once

#include "engine/render/Glows.h"
#include "engine/render/assets/Material.h"
#include "engine/render/gl/GeometryPool.h"
#include "engine/render/gl/ShadowMaps.h"

namespace engine::gl {

/// Works out the draw calls of one picture: which items show, in which order, and which can share a call.
class DrawPlan {
public:
    /// In the order in which they are drawn.
    /// `Fading` is a solid whose tint lets light through: only its nearest surface shows.
    enum class Pass { Solid, Painted, Fading, Blended };

    struct Call {
        Pass Kind = Pass::Solid;
        const engine::Texture* Texture = nullptr;
        std::size_t FirstCorner = 0, CornerCount = 0;
        engine::Wrappings Wrappings{};
    };

    explicit DrawPlan(GeometryPool& pool) : pool(pool) {}

    /// What lies within `focus`, if there is one, takes its shadows from the finer map; it must last until the picture
    /// is planned.
    void Begin(const Sight* focus);
    /// A call that has more than `mostCorners` takes no further item.
    void PlanCamera(const DrawList& list, const Sight& camera, std::size_t mostCorners);
    /// Whether the camera was given the same items as in the last picture, in the same places and looks.
    bool ShowsTheSame() const { return looks == lastLooks; }
    /// The box round what the camera sees in the focus, in the space of its `ToFrustum`; none when it sees nothing.
    std::optional<Bounds> SeenInFocus(const Sight& camera) const;
    /// None when the key light sees just what it saw the last time, and the shadow map is still good.
    std::optional<Call> PlanShadow(const DrawList& list, const Sight& key, int map);
    void ForgetShadows() { lastCasters = {}; }

    const std::vector<Call>& Calls() const { return calls; }
    std::span<const std::uint32_t> Corners() const { return {corners.data(), cornerCount}; }

private:
    struct Shown {
        const DrawItem* Item;
        GeometryPool::Entry* Entry;
        Pass Kind;
        int Order;
        float Depth;
        /// The group, from 1 on; the item's own order; what kind of layer it is.
        std::tuple<std::size_t, int, int> InGroup;
    };
    struct Look {
        std::uint64_t MeshRevision, TextureRevision;
        int Submesh;
        engine::Wrappings Wrappings;
        ItemRow Row;

        bool operator==(const Look&) const = default;
    };
    struct Caster {
        std::uint64_t Revision;
        int Submesh;
        Mat4 Matrix;

        bool operator==(const Caster&) const = default;
    };

    void Show(const DrawItem& item, const Sight& camera);
    bool IsInFocus(const DrawItem& item, const Bounds& box) const;
    /// Gives the item its vertices and its row for this picture.
    ItemRow Place(const DrawItem& item, GeometryPool::Entry& entry);
    void WriteTriangles(const DrawItem& item, const Facets& facets, const Sight& sight);

    GeometryPool& pool;
    const Sight* focus = nullptr;
    Glows glows;
    DrawItem glowItem;
    std::vector<Shown> shown;
    std::vector<Look> looks, lastLooks;
    std::vector<Call> calls;
    std::vector<std::uint32_t> corners;
    std::size_t cornerCount = 0;
    std::unordered_map<const DrawItem*, std::uint32_t> firstVertices;
    std::array<std::vector<Caster>, ShadowMaps::COUNT> lastCasters;
};

}  // namespace engine::gl
