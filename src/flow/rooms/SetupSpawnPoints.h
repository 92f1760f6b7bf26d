#pragma once

#include "core/interaction/HoldableSpawnPoint.h"

namespace game {

/// One way to lay the setup room's table: a place for everything that can be picked up there.
class SetupSpawnPoints : public engine::Component {
public:
    engine::Ptr<HoldableSpawnPoint> Bombs;  ///< the binder
    engine::Ptr<HoldableSpawnPoint> FreePlay;
    engine::OptionalPtr<HoldableSpawnPoint> Manual;
    engine::Ptr<HoldableSpawnPoint> Menu;  ///< the dossier
    engine::Ptr<HoldableSpawnPoint> Mods;  ///< the catalogue
    /// Places for what the mods bring, used in order.
    engine::OptionalPtrs<HoldableSpawnPoint> AdditionalSpawnPoints;

    BOOST_DESCRIBE_CLASS(SetupSpawnPoints, (engine::Component),
                         (Bombs, FreePlay, Manual, Menu, Mods, AdditionalSpawnPoints), (), ())
};

}  // namespace game
