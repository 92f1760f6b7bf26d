#include "progress/GameRecord.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/data/Enums.h"
#include "progress/FreeplayMissionGenerator.h"
#include "progress/missions/MissionManager.h"

namespace game {

void GameRecord::AddStrike(const StrikeSource& source) {
    const auto slot = std::ranges::find(Strikes, false, &std::optional<StrikeSource>::has_value);
    if (slot != Strikes.end()) *slot = source;
}

int GameRecord::GetStrikeCount() const {
    return static_cast<int>(std::ranges::count_if(Strikes, &std::optional<StrikeSource>::has_value));
}

float GameRecord::TimeRemaining() const {
    if (FreeplaySettings) return FreeplaySettings->Time - TimeElapsed;
    const auto mission = MissionManager::Instance().GetMission(MissionID);
    return mission ? mission->GeneratorSetting.TimeLimit - TimeElapsed : 0;
}

int GameRecord::LeaderboardScore() const {
    return static_cast<int>(std::lrint(TimeRemaining() * 1000));  // a half goes to the even neighbour
}

std::string GameRecord::ToString() const {
    const std::string head = fmt::format("Record: {0} Mission: {1}", RecordID, MissionID);
    std::string modules;
    // A custom mission is in no database either, and has such settings too.
    if (FreeplaySettings || MissionID == FreeplayMissionGenerator::FREEPLAY_MISSION_ID) {
        if (!FreeplaySettings) return head + " (invalid freeplay settings)";
        modules = fmt::format("{0} HasNeedy: {1} IsHardcore: {2}", FreeplaySettings->ModuleCount,
                              FreeplaySettings->HasNeedy, FreeplaySettings->IsHardCore);
    } else {
        const auto mission = MissionManager::Instance().GetMission(MissionID);
        if (!mission) return head + " (invalid)";
        modules = std::to_string(mission->GeneratorSetting.GetComponentCount());
    }
    return fmt::format(
        "{0} Result: {1} Seed: {2} Modules: {3} Solved: {4} TimeElapsed: {5}  RealTimeElapsed: {6} Strikes: {7}", head,
        engine::NameOf(Result), Seed, modules, ModuleSolveCount, TimeElapsed, RealTimeElapsed, GetStrikeCount());
}

}  // namespace game
