#pragma once

#include <boost/describe/class.hpp>
#include <string>

namespace game {

/// What the player dials in on the freeplay device. Records keep a copy.
struct FreeplaySettings {
    int ModuleCount = 0;      ///< the needy module included
    float Time = 0;           ///< seconds
    bool IsHardCore = false;  ///< one strike detonates
    bool HasNeedy = false;
    bool OnlyMods = false;

    static FreeplaySettings CreateDefaultFreeplaySettings() { return {.ModuleCount = 3, .Time = 300}; }
    std::string ToString() const;
    bool operator==(const FreeplaySettings&) const = default;

    BOOST_DESCRIBE_CLASS(FreeplaySettings, (), (ModuleCount, Time, IsHardCore, HasNeedy, OnlyMods), (), ())
};

}  // namespace game
