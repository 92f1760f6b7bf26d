#include "flow/loading/Preloader.h"

#include "core/interaction/HoldableTarget.h"
#include "engine/Application.h"
#include "engine/Engine.h"
#include "engine/log/Console.h"
#include "flow/loading/AbstractSceneLoader.h"
#include "input/AbstractCameraRig.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/files/AbstractFileUtility.h"
#include "platform/localization/Localization.h"
#include "platform/logging/LogMan.h"
#include "platform/services/AbstractServices.h"
#include "progress/DemoManager.h"
#include "progress/ModSettingsManager.h"
#include "progress/PlayerSettingsManager.h"
#include "progress/ProgressionManager.h"
#include "progress/StatsManager.h"
#include "progress/UserManager.h"
#include "rules/RuleManager.h"

namespace game {
namespace {

using engine::Task;

template <class Manager>
Task Initialize() {
    Manager::Instance().Initialize();
    co_await engine::Until([] { return Manager::Instance().Initialized(); });
}

}  // namespace

ENGINE_REGISTER(Preloader);

void Preloader::OnCreated() {
    StartTask([this]() -> Task {
        try {
            co_await StartUp();
        } catch (const std::exception& exception) {
            engine::Console::Error(std::string("The game cannot start: ") + exception.what());
            engine::Application::Quit(1);
        }
    });
}

Task Preloader::StartUp() {
    LogMan::SetupInitialLogging();
    AbstractPlatformUtil& platform = AbstractPlatformUtil::Instance();
    if (!std::exchange(hasDoneFirstLoad, true)) {
        platform.PrepareSaveData();
        co_await DoLoadPlayerSettingsAndProgression();
        engine::Console::Log("Initializing platform...");
        platform.Initialize();
        InitializeGame();
    }
    co_await LoadPlayerData();
    platform.SetHardwareLevelsLoading();
    platform.PlayerController->SetPosition(engine::Vec3(0), /*isMenu=*/true);
    QvInputManager::Instance->SetRootSelectable(nullptr);
    platform.GetSceneLoader().LoadScene(ChosenScene.value_or(SceneToLoad));
}

Task Preloader::DoLoadPlayerSettingsAndProgression() {
    AbstractFileUtility::Instance().Initialize();
    co_await engine::Until([] { return AbstractFileUtility::Instance().IsInitialized(); });
    co_await Initialize<PlayerSettingsManager>();
    co_await Initialize<ProgressionManager>();
    const auto& language = PlayerSettingsManager::Instance().PlayerSettings().LanguageCode;
    if (language && !language->empty()) Localization::ChangeLanguageByLanguageCode(*language, false);
}

void Preloader::InitializeGame() const {
    AbstractPlatformUtil& platform = AbstractPlatformUtil::Instance();
    PlayerController& player = *platform.PlayerController;
    QvInputManager& input = QvInputManager::Create();
    RuleManager::Instance().Initialize();
    for (const auto& oneTime : OneTimeLoadTemplates) engine::Instantiate(*oneTime);
    player.CameraRig->LateInitialize();
    input.LogInputStatus();
    UserManager::Initialize();
    AbstractServices::Instance().Initialize();
    platform.LateInitialize();

    input.SetPlayerController(player);
    player.FloatingHoldableTargetTransform->Initialize();
    input.SetControlType(platform.FirstControlType(), /*firstSet=*/true);
}

Task Preloader::LoadPlayerData() {
    if (!ProgressionManager::Instance().Initialized()) co_await Initialize<ProgressionManager>();
    co_await Initialize<DemoManager>();
    co_await Initialize<ModSettingsManager>();
    co_await Initialize<StatsManager>();
    AbstractServices::Instance().UserLoadingComplete();
}

}  // namespace game
