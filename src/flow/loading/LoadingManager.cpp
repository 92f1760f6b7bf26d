#include "flow/loading/LoadingManager.h"

#include "core/interaction/HoldableTarget.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/log/Console.h"
#include "flow/ScreenFaderUtil.h"
#include "flow/loading/AbstractSceneLoader.h"
#include "flow/loading/LoadingOverlay.h"
#include "flow/loading/Preloader.h"
#include "flow/loading/ShortCut.h"
#include "flow/music/MusicManager.h"
#include "input/AbstractVRDevice.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"
#include "input/gamepad/DefuserActions.h"
#include "input/gaze/ThreeDOFControls.h"
#include "input/gaze/TouchpadControls.h"
#include "input/hands/MotionControls.h"
#include "input/pointer/MouseControls.h"
#include "input/pointer/QvMouseCursor.h"
#include "input/view/FollowCamera.h"
#include "manual/secondscreen/SecondScreenManager.h"
#include "manual/web/ManualSharingUtil.h"
#include "menus/screens/TitleScreen.h"
#include "mods/loading/ModManager.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/files/AbstractFileUtility.h"
#include "platform/localization/Localization.h"
#include "platform/services/AbstractServices.h"
#include "progress/DemoManager.h"
#include "progress/ModSettingsManager.h"
#include "progress/PlayerSettingsManager.h"
#include "progress/ProgressionManager.h"
#include "progress/StatsManager.h"
#include "progress/UserManager.h"
#include "progress/tournaments/TournamentManager.h"
#include "rules/BombRules.h"
#include "rules/RuleManager.h"

namespace game {
namespace {

using engine::Gamepads;
using engine::PadControl;
using engine::Task;

const engine::Logger loadingManagerLog("LoadingManager");

AbstractPlatformUtil& Platform() {
    return AbstractPlatformUtil::Instance();
}

bool Supports(ControlType type) {
    return Platform().IsControlTypeSupported(type);
}

bool DelaysFirstPicture() {
    return Platform().IsVRMode() && Platform().DelayInitialVRFadeIn();
}

template <class Manager>
Task Initialize() {
    Manager::Instance().Initialize();
    co_await engine::Until([] { return Manager::Instance().Initialized(); });
}

void SettleLanguage() {
    loadingManagerLog.Debug("Checking for language preference...");
    std::optional<std::string>& code = PlayerSettingsManager::Instance().PlayerSettings().LanguageCode;
    const std::string& edition = ProgressionManager::Instance().GetLastUnlockedBombClass();
    if (code.value_or("").empty() && edition == "1") {
        loadingManagerLog.Info(
            "PlayerSettings does not contain a LanguageCode entry, but the LastUnlockedBombClass is \"{0}\". Inferring "
            "\"en\" as preferred langauge!",
            edition);
        code = "en";
        PlayerSettingsManager::Instance().SavePlayerSettings();
    }
    if (code.value_or("").empty())
        return loadingManagerLog.Info("No language preference found. Will use system setting.");
    loadingManagerLog.Info("LanguageCode player setting is: \"{0}\"", *code);
    Localization::ChangeLanguageByLanguageCode(*code, /*savePlayerSettings=*/false);
}

void AskForGamepadUnlessThereIsOne() {
    for (const engine::SharedDevice& device : Gamepads::Devices())
        if (device->IsSupported())
            return loadingManagerLog.Debug("Found a connected and supported device: {0}", device->Name);
    loadingManagerLog.Debug("No connected and supported gamepad found. Prompting for one, where the platform can.");
    Platform().PromptForController();
}

}  // namespace

ENGINE_REGISTER(LoadingManager);

Task LoadingManager::DoLoadPlayerSettingsAndProgression() {
    AbstractFileUtility::Instance().Initialize();
    co_await engine::Until([] { return AbstractFileUtility::Instance().IsInitialized(); });
    co_await Initialize<PlayerSettingsManager>();
    co_await Initialize<ProgressionManager>();
    SettleLanguage();
}

void LoadingManager::OnCreated() {
    try {
        ConfigureObjectVisibility();
        InitializeGame();
        IsAwaitingUserAtEngagementScreen = true;
    } catch (const std::exception& exception) {
        Preloader::GiveUp(exception);
    }
}

void LoadingManager::ConfigureObjectVisibility() {
    TitleScreen->HideContinueObjects();
    TitleFollowCamera->SetTransformToFollow(&Platform().PlayerController->GetActiveCenterTransform());
    TitleFollowCamera->SetEnabled(false);
    Preloader::Instance->TitleLogo->SetParent(&TitleFollowCamera->Owner());
    AbstractVRDevice::Instance().OnRecenterGameCamera.Add(TitleFollowCamera.Get(), &FollowCamera::ResetOrbit);
}

void LoadingManager::InitializeGame() {
    RuleManager::Instance().Initialize();
    Localization::RefreshLanguage();
    ManualSharingUtil::TellTerminal();
    CreateOneTimeObjects(OneTimeLoadTemplates);
    Platform().PlayerController->CameraRig->LateInitialize();
    QvInputManager::Instance->LogInputStatus();
    LoadingOverlay::Instance->Enable();
    UserManager::Initialize();
    AbstractServices::Instance().Initialize();

    if (DelaysFirstPicture() || ShortCut::SkipsTitle())
        ScreenFaderUtil::StateChangeFader().FadeToBlack(0, /*hold=*/true);
    else
        ScreenFaderUtil::StateChangeFader().FadeIn(engine::BLACK, 0, /*hold=*/false);
    TitleScreen->Initialize();
    StartTask(Preloader::OrGiveUp(LoadScene()));
}

void LoadingManager::CreateOneTimeObjects(const std::vector<engine::Ptr<engine::GameObject>>& templates) {
    if (std::exchange(hasDoneFirstLoad, true))
        return loadingManagerLog.Info(
            "Not the first time we've loaded the titleScene. Not going to instantiate OneTimeLoad objects.");
    engine::Console::Log("First time loading the title scene: instantiating OneTimeLoad objects!");
    for (const auto& oneTime : templates) engine::Instantiate(*oneTime);
    if (Platform().IsSecondScreenSupported())
        engine::Instantiate(engine::Templates::Get(Platform().GetResourcesPath() + "/SecondScreenManager"));
}

Task LoadingManager::LoadScene() {
    co_await engine::NextFrame();
    if (ModManager::Instance->ModsFound() && !ShortCut::SkipsScreens) SceneToLoad = "modManagerScene";
    if (ShortCut::ChooseRound) SceneToLoad = "gameplayScene";
    if (!ShortCut::Scene.empty()) SceneToLoad = std::exchange(ShortCut::Scene, {});
    loadingManagerLog.Info("Loading: {0}", SceneToLoad);
    const double startTime = engine::Time::RealNow();
    if (!Platform().IsInitialized) Platform().LateInitialize();
    co_await engine::Until([] { return Platform().IsInitialized; });
    Platform().GetSceneLoader().StartSceneLoad(SceneToLoad);
    co_await engine::Until([] { return Platform().GetSceneLoader().IsLoadComplete(); });
    const double loadTime = engine::Time::RealNow() - startTime;
    loadingManagerLog.Info("Finished loading: {0:.2f} sec(s)", loadTime);
    if (loadTime < MinTotalLoadTime && !ShortCut::SkipsTitle()) co_await engine::Seconds(MinTotalLoadTime - loadTime);

    QvInputManager::Instance->SetPlayerController(*Platform().PlayerController);
    Platform().PlayerController->FloatingHoldableTargetTransform->Initialize();
    if (SecondScreenManager::Instance) SecondScreenManager::Instance->IsInitialLoadComplete = true;
    if (ThreeDOFControls* remote = QvInputManager::Instance->ThreeDOFControls) remote->AllowRenderLaserPointer = true;
    if (ShortCut::SkipsTitle()) {
        IsAwaitingUserAtEngagementScreen = false;
        QvInputManager::Instance->SetControlType(Platform().FirstControlType(), /*firstSet=*/true);
        co_await LoadAndInitialize();
        co_return;
    }
    PlayTitleMusic();
    Platform().SetHardwareLevelsSetup();
    co_await ShowContinueButton();
}

void LoadingManager::PlayTitleMusic() const {
    PlayerSettingsManager& settings = PlayerSettingsManager::Instance();
    const bool isLevelKnown = Platform().LoadPlayerSettingsAndProgressionImmediately() && settings.Initialized();
    MusicManager& music = *MusicManager::Instance;
    music.SetVolume(isLevelKnown ? static_cast<float>(settings.PlayerSettings().MusicVolume) / 100 : 1, true);
    music.FadeToVolume(0, 0);
    music.PlayTitleMusic();
    music.FadeToVolume(1, FadeInTime);
}

Task LoadingManager::ShowContinueButton() {
    if (DelaysFirstPicture()) {
        co_await engine::Seconds(Platform().GetDelayVRFadeInTime());
        StartListeningForContinue();
        ScreenFaderUtil::StateChangeFader().FadeIn(engine::BLACK, FadeInTime, /*hold=*/false);
        TitleScreen->ShowContinueObjects();
    } else {
        StartListeningForContinue();
        TitleScreen->FadeToContinueObjects();
    }
}

void LoadingManager::StartListeningForContinue() {
    QvInputManager& input = *QvInputManager::Instance;
    AskForGamepadUnlessThereIsOne();
    listenForContinue = true;
    TitleFollowCamera->SetEnabled(true);
    if (input.MouseControls) input.MouseControls->Cursor->EnableCursor();
    if (input.TouchpadControls) input.TouchpadControls->OnTapDown.Add(this, &LoadingManager::HandleContinueTap);
    if (input.MotionControls) {
        input.MotionControls->Enable();  // a gamepad may have begun the last time
        input.MotionControls->OnAnyButtonPress.Add(this, &LoadingManager::HandleContinueMotionControls);
    }
    if (ThreeDOFControls* remote = input.ThreeDOFControls) {
        remote->TouchpadControls->OnAnyButtonPress.Add(this, &LoadingManager::HandleContinueThreeDOF);
        input.SetControlType(ControlType::ThreeDOF);
    }
    LoadingOverlay::Instance->Disable();
    Platform().OnVRModeChanged.Add(this, &LoadingManager::OnVRModeChanged);
}

void LoadingManager::OnStep() {
    AbstractServices::Instance().OnUpdate();
    if (!listenForContinue || isSigningIn || CheckSkip()) return;
    if (Supports(ControlType::Gamepad) &&
        (Platform().AutomaticallyAssignControllers() ? CheckAssignedGamepad() : CheckAnyGamepad()))
        return;
    CheckPointer();
}

bool LoadingManager::CheckSkip() {
    if (std::exchange(hasTriedToSkip, true) || !Platform().IsSkipTitleScreenSupported() ||
        !Platform().LoadPlayerSettingsAndProgressionImmediately() ||
        !PlayerSettingsManager::Instance().PlayerSettings().SkipTitleScreen)
        return false;
    loadingManagerLog.Debug("SkipTitleScreen=true, skipping title screen.");
    Engage(Supports(ControlType::Mouse) ? ControlType::Mouse : ControlType::Gamepad);
    return true;
}

bool LoadingManager::CheckAssignedGamepad() {
    const engine::SharedDevice pad = QvInputManager::CurrentDevice;
    if (pad->Control(DefuserActions::ConfirmButton()).WasPressed()) {
        loadingManagerLog.Debug("Received button input from {0} to continue.", pad->Name);
        Engage(ControlType::Gamepad, pad);
        return true;
    }
    if (Platform().AllowVRInitOnTitleScreen() && !Platform().IsVRMode() &&
        pad->Control(PadControl::Action4).WasPressed())
        Platform().SetupVRDevicePostLaunch();
    return !listenForContinue;
}

bool LoadingManager::CheckAnyGamepad() {
    const engine::SharedDevice pad = Gamepads::ActiveDevice();
    const PadControl confirm = DefuserActions::ConfirmButton();
    if (pad->Control(confirm).WasPressed()) {
        if (confirm == PadControl::Action2 && !Platform().AllowGamepadAction2ButtonForControlsSwitch()) return true;
        loadingManagerLog.Debug("Received button input to continue.");
        QvInputManager::Instance->SetCurrentDevice(pad);
        Engage(ControlType::Gamepad, pad);
        return true;
    }
    if (!Platform().AllowUserChangeOnTitleScreen() || !pad->Control(PadControl::Action4).WasPressed()) return false;
    QvInputManager::Instance->SetControlType(ControlType::Gamepad);
    QvInputManager::Instance->SetCurrentDevice(pad);
    RequestSignIn();
    return true;
}

void LoadingManager::CheckPointer() {
    using engine::Input;
    const ControlType type = Supports(ControlType::Touch) ? ControlType::Touch : ControlType::Mouse;
    const bool isPressed = Input::WentDown(engine::MouseButton::Left) || Input::WentDown(engine::MouseButton::Right);
    if (!isPressed || !Supports(type)) return;
    loadingManagerLog.Debug("Received {0} input to continue.", type == ControlType::Touch ? "touch" : "mouse");
    Engage(type);
}

void LoadingManager::HandleContinueTap() {
    if (!listenForContinue) return;
    loadingManagerLog.Debug("Received tap input to continue.");
    QvInputManager::Instance->SetCurrentDevice(Gamepads::ActiveDevice());
    Engage(Supports(ControlType::ThreeDOF) ? ControlType::ThreeDOF : ControlType::Gaze, Gamepads::ActiveDevice());
}

void LoadingManager::HandleContinueThreeDOF() {
    if (!listenForContinue) return;
    loadingManagerLog.Debug("Received threedof input to continue.");
    Engage(ControlType::ThreeDOF);
}

void LoadingManager::HandleContinueMotionControls() {
    if (!listenForContinue) return;
    loadingManagerLog.Debug("Received motion controller button input to continue.");
    Engage(ControlType::Motion);
}

void LoadingManager::OnVRModeChanged(bool) {
    UserManager::Instance()->RequestReturnToEngagementScreen();
    Engage(ControlType::Gamepad);
}

void LoadingManager::Engage(ControlType type, const engine::SharedDevice& device) {
    if (isSigningIn) return;
    QvInputManager::Instance->SetControlType(type, /*firstSet=*/type == ControlType::Motion);
    const AbstractServices& services = AbstractServices::Instance();
    if (services.HasActiveUser() && services.IsInputDeviceValidForActiveUser(device.get()))
        LoadMainScene();
    else
        RequestSignIn();
}

void LoadingManager::RequestSignIn() {
    isSigningIn = true;
    AbstractServices::Instance().RequestUserSignIn([self = engine::Ptr(this)](bool gotNewUser) {
        if (!self || !std::exchange(self->isSigningIn, false)) return;
        if (gotNewUser && AbstractServices::Instance().HasActiveUser())
            self->LoadMainScene();
        else
            loadingManagerLog.Debug("SignInRequest complete, but user cancelled the request.");
    });
}

void LoadingManager::LoadMainScene() {
    loadingManagerLog.Debug("Engagement complete. Loading main scene...");
    IsAwaitingUserAtEngagementScreen = false;
    QvInputManager::CurrentDevice->ClearInputState();
    listenForContinue = false;
    Platform().OnVRModeChanged.Remove(this);
    QvInputManager::Instance->SetControlsMode(AbstractControls::ControlsMode::Normal);
    QvInputManager::Instance->ClearSelection();
    MusicManager::Instance->FadeToVolume(0, QuickFadeOutTime);
    LoadingOverlay::Instance->Enable();
    ScreenFaderUtil::StateChangeFader().FadeToBlack(QuickFadeOutTime, /*hold=*/true, [self = engine::Ptr(this)] {
        if (!self) return;
        AbstractVRDevice::Instance().RecenterGameCamera();
        self->StartTask(Preloader::OrGiveUp(self->LoadAndInitialize()));
    });
}

Task LoadingManager::LoadAndInitialize() {
    if (!Platform().LoadPlayerSettingsAndProgressionImmediately())
        co_await DoLoadPlayerSettingsAndProgression();
    else if (!ProgressionManager::Instance().Initialized())  // a return to the title has put it away
        co_await Initialize<ProgressionManager>();
    // The language that has just been read may have other rules.
    if (RuleManager::Instance().CurrentRules->ManualMetaData.LanguageCode != Localization::GetManualLanguageCode())
        RuleManager::Instance().Initialize();
    co_await Initialize<DemoManager>();
    if (ShortCut::ChooseRound || ShortCut::ChooseRoundOfMod) TournamentManager::Instance().StartsWithGame = false;
    co_await Initialize<TournamentManager>();
    co_await Initialize<ModSettingsManager>();
    co_await Initialize<StatsManager>();
    AbstractServices::Instance().UserLoadingComplete();
    if (const auto chooseRound = std::exchange(ShortCut::ChooseRound, {})) chooseRound();
    Platform().GetSceneLoader().FinishSceneLoad();
    Platform().SetHardwareLevelsLoading();
}

}  // namespace game
