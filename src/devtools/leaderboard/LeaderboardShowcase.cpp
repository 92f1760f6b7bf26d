#include "core/interaction/SelectableManager.h"
#include "devtools/leaderboard/MemoryOnlinePlatform.h"
#include "engine/Engine.h"
#include "flow/SceneManager.h"
#include "flow/rooms/SetupRoom.h"
#include "flow/states/SetupState.h"
#include "input/QvInputManager.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/contents/MissionTableOfContentsMissionEntry.h"
#include "manual/binder/contents/MissionTableOfContentsPageManager.h"
#include "platform/services/ServicesOculus.h"
#include "progress/missions/MissionManager.h"

namespace game {

/// Gives the rest of the run leaderboards full of made-up players, and opens the binder at the first mission.
class LeaderboardShowcase : public engine::Component {
public:
    int Players = 1000;
    int Latency = 0;  ///< frames

private:
    void OnStarted() override {
        Connect();
        StartTask(OpenBinder());
    }

    void Connect() const {
        auto online = std::make_unique<MemoryOnlinePlatform>();
        for (const auto& mission : MissionManager::Instance().MissionDB.Missions) {
            const auto limit = static_cast<std::int64_t>(mission->GeneratorSetting.TimeLimit * 1000);
            online->AddPlayers(mission->ID, Players, limit * 89 / 100 + 123);
            online->WriteEntry(mission->ID, limit * 47 / 100 + 430, [](const auto&) {});
        }
        MemoryOnlinePlatform& platform = *online;
        AbstractServices::SetInstance(std::make_unique<ServicesOculus>(std::move(online)));
        AbstractServices::Instance().Initialize();
        platform.RunCallbacks();
        platform.Latency = Latency;
    }

    static engine::Task OpenBinder() {
        co_await engine::Until([] { return SceneManager::Instance->CurrentState() == SceneManager::State::Setup; });
        BombBinder& binder = *SceneManager::Instance->SetupState->Room->BombBinder;
        QvInputManager::Instance->Select(binder.Selectable);
        QvInputManager::Instance->SelectableManager->HandleInteract();
        if (const auto* line =
                binder.MissionTableOfContentsPageManager->GetMissionEntry(MissionManager::FIRST_MISSION_ID))
            binder.ShowMissionDetail(line->MissionID, *line->Selectable);
    }

    BOOST_DESCRIBE_CLASS(LeaderboardShowcase, (engine::Component), (Players, Latency), (), ())
};

ENGINE_REGISTER(LeaderboardShowcase);

}  // namespace game
