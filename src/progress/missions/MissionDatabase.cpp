#include "progress/missions/MissionDatabase.h"

#include <algorithm>

namespace game {

std::shared_ptr<Mission> MissionDatabase::GetMission(const std::string& id) const {
    for (const auto& mission : Missions)
        if (mission && mission->ID == id) return mission;
    return nullptr;
}

bool MissionDatabase::AddMission(std::shared_ptr<Mission> mission) {
    if (Contains(mission->ID)) return false;
    Missions.push_back(std::move(mission));
    return true;
}

void MissionDatabase::CleanupAndSort() {
    std::erase(Missions, nullptr);
    std::ranges::sort(Missions, {}, &Mission::ID);
}

}  // namespace game
