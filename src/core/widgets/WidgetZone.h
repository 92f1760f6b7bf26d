#pragma once

#include "engine/scene/GameObject.h"

namespace game {

/// A rectangle of cells on a widget area. An area is a unit square around its object's origin, which the object's
/// scale stretches to its size.
struct WidgetZone {
    engine::Ptr<engine::GameObject> Parent;  ///< the area
    int X = 0, Z = 0;                        ///< the lowest cell
    int SizeX = 0, SizeZ = 0;
    int NumX = 0, NumZ = 0;  ///< the cells of the whole area

    /// The whole of an area.
    static WidgetZone CreateZone(engine::GameObject& area);

    /// Another rectangle on the same area.
    WidgetZone Piece(int x, int z, int sizeX, int sizeZ) const { return {Parent, x, z, sizeX, sizeZ, NumX, NumZ}; }
    /// The centre, in the area's space.
    engine::Vec3 LocalPosition() const;
};

}  // namespace game
