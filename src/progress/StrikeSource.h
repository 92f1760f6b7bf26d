#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string>

#include "progress/missions/ComponentTypeEnum.h"

namespace game {

/// What the player did to earn a strike.
BOOST_DEFINE_ENUM_CLASS(InteractionTypeEnum, PushButton, CutWire, DeathBar, Needy, Rhythm, BigButton, Other)

/// Where one strike came from. The result page names the last one as the cause of the explosion.
struct StrikeSource {
    ComponentTypeEnum ComponentType = ComponentTypeEnum::Empty;
    std::optional<std::string> ComponentName;  ///< of a mod's module only
    InteractionTypeEnum InteractionType = InteractionTypeEnum::PushButton;
    float Time = 0;  ///< seconds of bomb time gone by

    /// For a mod's module this is its display name, not a term.
    std::string GetComponentNameTerm() const;

    BOOST_DESCRIBE_CLASS(StrikeSource, (), (ComponentType, ComponentName, InteractionType, Time), (), ())
};

}  // namespace game
