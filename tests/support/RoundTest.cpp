#include "support/RoundTest.h"

#include "engine/scene/Scenes.h"
#include "flow/loading/Preloader.h"
#include "flow/loading/ShortCut.h"
#include "flow/states/SetupState.h"
#include "platform/logging/LogMan.h"

using namespace game;

void RoundTest::ReachSetup() {
    if (!SceneManager::Instance) {
        LogMan::ForceLoggingOn();
        ShortCut::SkipsScreens = true;
        engine::Scenes::Load(Preloader::SCENE_NAME);
    }
    Reach(State::Setup);
    if (!RunUntil([] { return Scene().SetupState->IsReady(); })) throw std::runtime_error("Setup never got ready");
}

void RoundTest::EnterRound(const std::vector<ComponentTypeEnum>& kinds, int seed) {
    ReachSetup();
    game::Mission mission = Mission;
    for (const ComponentTypeEnum kind : kinds)
        mission.GeneratorSetting.ComponentPools.push_back({.Count = 1, .ComponentTypes = {kind}});
    Scene().StartCustomMission(mission, seed);
    Reach(State::Gameplay);
}

void RoundTest::StartRound(const std::vector<ComponentTypeEnum>& kinds, int seed) {
    EnterRound(kinds, seed);
    if (!RunUntil([] { return Round().RoundStarted(); })) throw std::runtime_error("The countdown never began");
}

void RoundTest::Reach(State state) {
    if (!RunUntil([state] { return SceneManager::Instance && Scene().CurrentState() == state; }))
        throw std::runtime_error("The game never reached the state " + engine::NameOf(state));
}

BombComponent& RoundTest::Module(ComponentTypeEnum kind) {
    for (BombComponent* module : Bomb().BombComponents)
        if (module->ComponentType == kind) return *module;
    throw std::logic_error("The bomb has no " + engine::NameOf(kind));
}
