#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/render/Quality.h"
#include "engine/scene/Component.h"
#include "input/ControlType.h"

namespace game {

class AbstractHapticUtil;
class AbstractSceneLoader;
class PlayerController;
class ServiceWorker;

/// Knows what differs between the devices on which the game runs. It is chosen at launch. Some of its answers change
/// during a run, so ask each time.
class AbstractPlatformUtil {
public:
    // clang-format off
    /// `NotApplicable` is any device without a headset.
    enum class PlatformSubtypeEnum {
        NotApplicable, GearVR, Daydream, OculusGo, OculusQuest, OculusQuest2, Oculus, OculusRiftS, SteamVR, OSX,
    };
    // clang-format on
    BOOST_DESCRIBE_NESTED_ENUM(PlatformSubtypeEnum, NotApplicable, GearVR, Daydream, OculusGo, OculusQuest,
                               OculusQuest2, Oculus, OculusRiftS, SteamVR, OSX)
    enum class InGameManualTypeEnum { None, Engine, Webview };

    /// Made by `Initialize`, for the whole run.
    engine::Ptr<game::PlayerController> PlayerController;
    bool IsInitialized = false;
    PlatformSubtypeEnum PlatformSubtype = PlatformSubtypeEnum::NotApplicable;
    /// As it was found at the start; none while the graphics device chooses.
    const std::optional<engine::QualityLevel> OriginalQualityLevel = engine::Quality::Level;

    engine::Event<void(int width, int height, bool fullScreen)> OnResolutionChange;
    engine::Event<void(bool vrEnabled)> OnVRModeChanged;
    engine::Event<void()> OnTitleSafePercentageChange;

    /// The desktop's, unless another was put in its place before.
    static AbstractPlatformUtil& Instance();
    static void SetInstance(std::unique_ptr<AbstractPlatformUtil> platform);

    AbstractPlatformUtil();
    virtual ~AbstractPlatformUtil();

    // The life of a run, in its order.
    /// Comes before the first of the player's files is read.
    virtual void PrepareSaveData() {}
    /// Creates the player, once.
    virtual void Initialize();
    virtual void LateInitialize() { IsInitialized = true; }
    virtual void SetupVRDevicePostLaunch() {}
    /// Once a frame, from `Initialize` on.
    virtual void Step() {}
    virtual void SetHardwareLevelsLoading() {}
    virtual void SetHardwareLevelsSetup() {}
    virtual void SetHardwareLevelsGameplay() {}
    virtual void QuitApplication() {}

    AbstractSceneLoader& GetSceneLoader();
    /// None, unless the platform's services need one.
    virtual ServiceWorker* GetServiceWorker() { return nullptr; }
    /// The folder of the content that differs between platforms.
    virtual std::string GetResourcesPath() const = 0;
    virtual bool LoadPlayerSettingsAndProgressionImmediately() const { return true; }
    virtual bool IsLoadingLanguagesFromFileSupported() const { return false; }
    virtual bool IsPlatformMusicPlaying() const { return false; }
    virtual bool AreModsSupported() const { return false; }
    virtual bool IsOpeningModFolderLocationsSupported() const { return false; }

    // The picture.
    virtual bool IsVRMode() const = 0;
    /// Pixels in an inch of the screen.
    virtual float GetScreenDensity() const = 0;
    virtual void SetAntiAliasing(int amount) = 0;
    virtual bool IsDynamicQualitySettingsSupported() const { return true; }
    /// For a room that wants it so. Without a graphics card the level stays, for the sake of speed.
    void SetQualityLevel(engine::QualityLevel level) const;
    /// Undoes what a room did to the quality level.
    void RestoreQualityLevel() const;
    virtual bool ReduceRealtimeLights() const { return false; }
    virtual bool ShouldDisableOrthogonalCamera() const { return false; }
    virtual bool DelayInitialVRFadeIn() const { return false; }
    virtual float GetDelayVRFadeInTime() const { return 0; }
    void ResolutionChanged(int width, int height, bool fullScreen) { OnResolutionChange(width, height, fullScreen); }
    /// The share of the screen's width and height that is sure to be seen.
    engine::Vec2 GetTitleSafePercentage() const { return titleSafePercentage; }
    void SetTitleSafePercentage(engine::Vec2 newTitleSafePercentage);

    // The controls.
    virtual bool IsControlTypeSupported(ControlType controlType) const = 0;
    virtual ControlType DefaultControlType() const { return ControlType::Gamepad; }
    /// What a run without the title begins with.
    ControlType FirstControlType() const;
    virtual const engine::GameObject* GetThreeDOFControlsTemplate() const { return nullptr; }
    virtual std::unique_ptr<AbstractHapticUtil> CreateHapticUtil() const;
    virtual bool IsInspectRotationSupported() const { return false; }
    virtual engine::Quat ResetInspectRotation() { return engine::NO_ROTATION; }
    virtual bool AutomaticallyAssignControllers() const { return false; }
    virtual bool SwapControllerButtons() const { return false; }
    virtual bool SwapControllerDiagramButtons() const { return false; }
    virtual bool ImmediateControlsSwitch() const { return false; }
    virtual bool AllowGamepadAction2ButtonForControlsSwitch() const { return true; }
    virtual bool AllowMenuHotkey() const { return false; }
    virtual void PromptForController() {}

    // The manual.
    virtual bool IsInGameManualSupported() const { return false; }
    virtual InGameManualTypeEnum GetInGameManualType() const { return InGameManualTypeEnum::None; }
    virtual bool IsKeyboardInteractiveManualSupported() const { return false; }
    virtual bool IsManualPDFSharingSupported() const { return false; }
    virtual bool IsSecondScreenSupported() const { return true; }
    virtual bool RequiresVerificationScreen() const { return false; }
    virtual bool RequiresCodexaWebsiteInVR() const { return false; }
    virtual bool RequiresCodexaWebsiteOnWallPoster() const { return false; }

    // Screens and rooms.
    virtual bool AllowTitleScreenFollow() const { return true; }
    virtual bool IsSkipTitleScreenSupported() const { return false; }
    virtual bool AllowUserChangeOnTitleScreen() const { return false; }
    virtual bool AllowVRInitOnTitleScreen() const { return false; }
    virtual bool IsControlsTutorialAvailable() const { return true; }
    virtual bool ShowLearnMoreIsolatedDefuser() const { return true; }
    virtual bool ShowQuitButton() const { return true; }
    virtual bool ShowChangeUserInDossierMenu() const { return false; }
    virtual bool UseLegacySeupSpawnPoints() const { return IsVRMode() || !IsInGameManualSupported(); }
    virtual bool IsElevatorSupported() const { return false; }
    virtual bool PlayAnimationOnDefusedAndLockControls() const { return false; }

private:
    /// Empty when the device has none.
    virtual std::string CameraRigTemplate() const = 0;
    game::PlayerController& CreatePlayerController() const;

    engine::Ptr<AbstractSceneLoader> sceneLoader;
    engine::Vec2 titleSafePercentage{1};
};

}  // namespace game
