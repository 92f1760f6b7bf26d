#include "devtools/testing/TestMissionData.h"

#include <fmt/format.h>

namespace game {

std::string TestMissionData::ToString() const {
    const std::string what = FreeplaySettings ? "Freeplay: " + FreeplaySettings->ToString() : "Mission: " + MissionID;
    const std::string requested = OverrideBombSeed ? fmt::format(" RequestedBombSeed: {}", RequestedBombSeed) : "";
    return fmt::format("{}{} ActualBombSeed: {} Language: {}", what, requested, ActualBombSeed, LangCode);
}

}  // namespace game
