#pragma once

#include "core/Bomb.h"
#include "core/BombComponent.h"
#include "core/TimerComponent.h"
#include "flow/SceneManager.h"
#include "flow/states/GameplayState.h"
#include "progress/missions/Mission.h"
#include "support/GameTest.h"

/// Base of the tests that run the whole game from its first scene. A test for a phone sets the platform first.
class RoundTest : public GameTest {
protected:
    using State = game::SceneManager::State;

    /// What `EnterRound` plays, but for its modules.
    game::Mission Mission{.ID = game::GameplayState::CUSTOM_MISSION_ID};

    /// Starts the game unless it runs, and waits until a round can be started.
    void ReachSetup();
    /// Ends in the first frame of the round: the room is dark.
    void EnterRound(const std::vector<game::ComponentTypeEnum>& kinds, int seed = 1);
    /// Ends in the first frame of the countdown.
    void StartRound(const std::vector<game::ComponentTypeEnum>& kinds, int seed = 1);
    /// Throws when the game is not in that state within a minute.
    static void Reach(State state);

    static game::SceneManager& Scene() { return *game::SceneManager::Instance; }
    static game::GameplayState& Round() { return *Scene().GameplayState; }
    static game::Bomb& Bomb() { return *Round().Bombs.at(0); }
    /// The first module of this kind.
    static game::BombComponent& Module(game::ComponentTypeEnum kind);
};
