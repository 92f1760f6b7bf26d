#include "core/interaction/HoldableTarget.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/log/Console.h"
#include "engine/scene/Scenes.h"
#include "flow/ScreenFaderUtil.h"
#include "flow/loading/LoadingManager.h"
#include "flow/loading/LoadingOverlay.h"
#include "flow/loading/ShortCut.h"
#include "flow/music/MusicManager.h"
#include "flow/states/GameplayState.h"
#include "input/AbstractVRDevice.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/contents/MissionTableOfContentsPageManager.h"
#include "manual/viewer/InteractiveManual.h"
#include "manual/viewer/InteractiveManualControls.h"
#include "mods/loading/ModManager.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/files/AbstractFileUtility.h"
#include "platform/logging/LogMan.h"
#include "platform/services/AbstractServices.h"
#include "progress/DemoManager.h"
#include "progress/ModSettingsManager.h"
#include "progress/PlayerSettingsManager.h"
#include "progress/ProgressionManager.h"
#include "progress/StatsManager.h"
#include "progress/UserManager.h"
#include "progress/missions/MissionManager.h"
#include "progress/tournaments/TournamentManager.h"
#include "rules/RuleManager.h"

namespace game {
namespace {

using engine::Task;

const engine::Logger quickStartLog("LoadingManager");

AbstractPlatformUtil& Platform() {
    return AbstractPlatformUtil::Instance();
}

template <class Manager>
Task BringUp() {
    Manager::Instance().Initialize();
    co_await engine::Until([] { return Manager::Instance().Initialized(); });
}

QvInputManager& CreateInputForPlayer() {
    QvInputManager& input = QvInputManager::Create();
    PlayerController& player = *Platform().PlayerController;
    input.SetRootSelectable(nullptr);
    player.CameraRig->LateInitialize();
    input.SetPlayerController(player);
    player.FloatingHoldableTargetTransform->Initialize();
    return input;
}

}  // namespace

/// Takes the place of the title: it starts the game up, with the mods if the player always uses them, chooses a
/// mission, and goes on to a scene without waiting for a press.
class TesmarTestLoadingManager : public engine::Component {
public:
    float MinTotalLoadTime = 5;
    std::string SceneName = "mainScene";
    float FadeOutTime = 2;  ///< of the music
    std::string MissionToLoad = "firsttime";
    game::ControlType ControlType = game::ControlType::Gamepad;
    std::vector<engine::Ptr<engine::GameObject>> OneTimeLoadTemplates;
    float QuickFadeOutTime = 0.5f;

private:
    void OnCreated() override { StartTask(InitializeGame()); }

    Task InitializeGame() {
        LogMan::SetupInitialLogging();
        RuleManager::Instance().Initialize();
        LoadingManager::CreateOneTimeObjects(OneTimeLoadTemplates);
        AbstractFileUtility::Instance().Initialize();
        co_await BringUp<PlayerSettingsManager>();
        engine::Console::Log("Initializing platform...");
        Platform().Initialize();
        LoadingOverlay::Instance->Enable();
        UserManager::Initialize();
        AbstractServices::Instance().Initialize();
        co_await BringUp<DemoManager>();
        co_await BringUp<TournamentManager>();
        co_await BringUp<StatsManager>();
        co_await BringUp<ProgressionManager>();
        co_await BringUp<ModSettingsManager>();
        co_await ModManager::Instance->CheckAndLoadMods();
        if (Platform().IsVRMode() && Platform().DelayInitialVRFadeIn())
            ScreenFaderUtil::StateChangeFader().FadeToBlack(0, /*hold=*/true);
        GameplayState::MissionToLoad = MissionToLoad;
        if (const auto chooseRound = std::exchange(ShortCut::ChooseRound, {})) chooseRound();
        co_await LoadScene();
    }

    Task LoadScene() {
        co_await engine::NextFrame();
        Platform().SetHardwareLevelsLoading();
        quickStartLog.Info("Loading: {0}", SceneName);
        const double startTime = engine::Time::RealNow();
        Platform().LateInitialize();
        co_await engine::Until([] { return Platform().IsInitialized; });
        const double loadTime = engine::Time::RealNow() - startTime;
        quickStartLog.Info("Finished loading: {0:.2f} sec(s)", loadTime);
        if (loadTime < MinTotalLoadTime) co_await engine::Seconds(MinTotalLoadTime - loadTime);

        QvInputManager& input = CreateInputForPlayer();
        MusicManager::Instance->PlayTitleMusic();
        Platform().SetHardwareLevelsSetup();
        input.SetCurrentDevice(engine::Gamepads::ActiveDevice());
        input.SetControlType(ControlType, /*firstSet=*/true);
        LoadMainScene();
    }

    void LoadMainScene() const {
        QvInputManager::Instance->SetControlsMode(AbstractControls::ControlsMode::Normal);
        QvInputManager::Instance->ClearSelection();
        MusicManager::Instance->FadeToVolume(0, FadeOutTime);
        LoadingOverlay::Instance->Enable();
        ScreenFaderUtil::StateChangeFader().FadeToBlack(QuickFadeOutTime, /*hold=*/true, [scene = SceneName] {
            AbstractVRDevice::Instance().RecenterGameCamera();
            Platform().SetHardwareLevelsLoading();
            engine::Scenes::Load(scene);
        });
    }

    BOOST_DESCRIBE_CLASS(TesmarTestLoadingManager, (engine::Component),
                         (MinTotalLoadTime, SceneName, FadeOutTime, MissionToLoad, ControlType, OneTimeLoadTemplates,
                          QuickFadeOutTime),
                         (), ())
};

/// Makes a bare scene playable with hands, by a player seated at the origin. It stands before everything selectable in
/// its scene, which needs the input manager when it is created.
class TestSceneBootstrap : public engine::Component {
    void OnCreated() override {
        engine::Time::PhysicsStep = 1.0f / 90;
        StartTask(Initialize());
    }

    static Task Initialize() {
        LogMan::SetupInitialLogging();
        AbstractServices::Instance().Initialize();
        co_await BringUp<PlayerSettingsManager>();
        co_await BringUp<DemoManager>();
        co_await BringUp<ModSettingsManager>();
        Platform().Initialize();
        Platform().PlayerController->CameraRig->PositionUpdated(/*isMenu=*/false);
        CreateInputForPlayer().SetControlType(ControlType::Mouse, /*firstSet=*/true);
    }

    void OnStarted() override { StartTask(PrepareForHands()); }

    static Task PrepareForHands() {
        co_await engine::EndOfFrame();  // the selectables make their hit areas when they start, which is after this one
        if (auto* binder = engine::World::FindComponent<BombBinder>()) {
            ProgressionManager::Instance().Initialize();
            MissionManager::Instance().Initialize();
            binder->MissionTableOfContentsPageManager->Init(/*force=*/false);
            binder->ShowInitialPage(/*select=*/true);
        }
        for (auto* selectable : engine::World::FindComponents<Selectable>()) selectable->ActivateMotionControls();
        QvInputManager::Instance->SetControlType(ControlType::Motion, /*firstSet=*/true);
        QvInputManager::Instance->EnableInteraction();  // there is no root that would
    }

    BOOST_DESCRIBE_CLASS(TestSceneBootstrap, (engine::Component), (), (), ())
};

/// Wires a page viewer to its controls, and hands those whichever device was touched last.
class InteractiveManualTestBootstrap : public engine::Component {
public:
    engine::Ptr<game::InteractiveManual> InteractiveManual;
    engine::Ptr<game::SelectableManager> SelectableManager;
    engine::Ptr<game::InteractiveManualControls> InteractiveManualControls;

private:
    void OnCreated() override {
        SelectableManager->IsSecondScreen = true;  // no scheme highlights for it
        InteractiveManual->SelectableManager = InteractiveManualControls->SelectableManager = SelectableManager;
    }

    void OnStarted() override { InteractiveManualControls->SetInteractiveManual(*InteractiveManual); }

    void OnStep() override {
        using engine::Gamepads;
        if (engine::Input::IsAnyKeyHeld())
            InteractiveManualControls->ReplaceWithNewDevices({Gamepads::NullDevice()});
        else if (Gamepads::ActiveDevice()->AnyButtonWasPressed())
            InteractiveManualControls->ReplaceWithNewDevices({Gamepads::ActiveDevice()});
    }

    BOOST_DESCRIBE_CLASS(InteractiveManualTestBootstrap, (engine::Component),
                         (InteractiveManual, SelectableManager, InteractiveManualControls), (), ())
};

ENGINE_REGISTER(TesmarTestLoadingManager);
ENGINE_REGISTER(TestSceneBootstrap);
ENGINE_REGISTER(InteractiveManualTestBootstrap);

}  // namespace game
