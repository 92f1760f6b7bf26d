#pragma once

#include "engine/render/Enlisted.h"

namespace engine {

class Renderer;

/// Has all on and below its object drawn as one thing, such as a page with its print, however it is tilted. The group
/// stands where its first renderer does, the paper. Within it the `RenderOrder` decides; then solid surfaces come
/// before clear ones and those before texts; then the objects' own order. A group below it is sorted by itself.
class SortingGroup : public Component, public Enlisted<SortingGroup> {
public:
    int Order = 0;      ///< added to its first renderer's, and to that of the groups below
    float Opacity = 1;  ///< fades all below it, opaque materials and other groups too

    /// With the groups above it.
    int OrderInWorld() const;
    float OpacityInWorld() const;
    /// The renderers that show, parents before their children.
    std::vector<Renderer*> Members() const;

private:
    void OnEnabled() override { Enlist(); }
    void OnDisabled() override { Delist(); }

    const SortingGroup* Outer() const;

    BOOST_DESCRIBE_CLASS(SortingGroup, (Component), (Order, Opacity), (), ())
};

}  // namespace engine
