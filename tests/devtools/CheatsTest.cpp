#include "devtools/Cheats.h"

#include "progress/ProgressionManager.h"
#include "support/GameTest.h"

namespace {

using namespace game;

class DeveloperSwitches : public GameTest {};

TEST_F(DeveloperSwitches, EveryMissionCountsAsBeatenOnlyWhileTheSwitchIsOn) {
    const ProgressionManager& progression = ProgressionManager::Instance();
    Cheats::Instance().EnableCheat(Cheats::CheatEnum::UnlockAllMissions);
    EXPECT_TRUE(progression.HasBeatenMission("never seen"));
    Cheats::Instance().DisableCheat(Cheats::CheatEnum::UnlockAllMissions);
    EXPECT_FALSE(progression.HasBeatenMission("never seen"));
}

}  // namespace
