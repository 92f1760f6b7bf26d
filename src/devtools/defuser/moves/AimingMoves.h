#pragma once

#include <vector>

#include "devtools/defuser/moves/DefuserMoves.h"
#include "engine/math/Math.h"
#include "engine/scene/Ptr.h"

namespace game {

/// Base of the forms that point at what they press. Such a device has no selection until it presses, so changing that
/// is only a change of mind.
class AimingMoves : public DefuserMoves {
public:
    using DefuserMoves::DefuserMoves;

    Selectable* Selection() const override;
    bool IsAskew() const override;
    engine::Task ChangeSelection(Direction direction) override;
    engine::Task ChangeSelectionTo(int desiredX, int desiredY) override;
    engine::Task ChangeToFace(const BombFace& targetFace) override;

protected:
    /// The node among whose children it chooses.
    virtual Selectable* Grid() const;
    /// Only where a player aims: a hit area that can be reached by a corner alone is a fault. A wire may bend round
    /// its own middle.
    static std::vector<engine::Vec3> PointsToAimAt(const Selectable& target);

    engine::Ptr<Selectable> aimedAt;
};

}  // namespace game
