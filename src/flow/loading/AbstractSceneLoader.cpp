#include "flow/loading/AbstractSceneLoader.h"

#include "engine/log/Logger.h"
#include "flow/loading/Preloader.h"
#include "progress/UserManager.h"

namespace game {
namespace {

const engine::Logger sceneLoaderLog("SceneLoader");

void OnComplete() {
    UserManager* users = UserManager::Instance();
    if (!users || !users->IsReturnToEngagementPending()) return;
    sceneLoaderLog.Debug("Scene load complete. ReturnToEngagementPending is set! Calling DoReturnToEngagement.");
    users->DoReturnToEngagement();
}

}  // namespace

void AbstractSceneLoader::LoadScene(const std::string& sceneName) {
    StopAllTasks();
    StartSceneLoad(sceneName);
    StartTask([this]() -> engine::Task {
        co_await engine::Until([this] { return IsLoadComplete(); });
        FinishSceneLoad();
    });
}

void AbstractSceneLoader::BeginEngineLoad(const std::string& sceneName) {
    sceneLoaderLog.Info("Loading: {0}", sceneName);
    loadAsyncOperation = engine::Scenes::Load(sceneName);
    loadAsyncOperation->AllowActivation = false;
    loadAsyncOperation->OnCompleted = OnComplete;
    loadAsyncOperation->OnFailed = &Preloader::GiveUp;
}

}  // namespace game
