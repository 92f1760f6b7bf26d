#pragma once

#include <memory>
#include <string>

#include "engine/scene/Component.h"
#include "input/ControlType.h"

namespace game {

class AbstractHapticUtil;
class AbstractSceneLoader;
class PlayerController;

/// The one object that answers every question about the device on which the game runs.
class AbstractPlatformUtil {
public:
    enum class PlatformSubtypeEnum {
        NotApplicable,
        GearVR,
        Daydream,
        OculusGo,
        OculusQuest,
        OculusQuest2,
        Oculus,
        OculusRiftS,
        SteamVR,
        OSX
    };

    PlatformSubtypeEnum PlatformSubtype = PlatformSubtypeEnum::NotApplicable;  ///< the headset, if there is one
    /// Made by `Initialize`, for the whole run.
    engine::Ptr<game::PlayerController> PlayerController;
    bool IsInitialized = false;

    engine::Event<void(int width, int height, bool fullScreen)> OnResolutionChange;
    engine::Event<void()> OnTitleSafePercentageChange;

    /// The desktop's, unless another was put in its place before.
    static AbstractPlatformUtil& Instance();
    static void SetInstance(std::unique_ptr<AbstractPlatformUtil> platform);

    AbstractPlatformUtil();
    virtual ~AbstractPlatformUtil();

    /// Creates the player, once.
    virtual void Initialize();
    virtual void LateInitialize() { IsInitialized = true; }
    virtual void QuitApplication() {}
    AbstractSceneLoader& GetSceneLoader();

    virtual bool IsVRMode() const = 0;
    /// The folder of the content that differs between platforms.
    virtual std::string GetResourcesPath() const = 0;
    /// Whether the device plays music of its own, to which the game's gives way.
    virtual bool IsPlatformMusicPlaying() const { return false; }
    virtual void SetHardwareLevelsSetup() {}
    virtual void SetHardwareLevelsGameplay() {}
    virtual void SetHardwareLevelsLoading() {}

    virtual bool IsControlTypeSupported(ControlType controlType) const = 0;
    virtual ControlType DefaultControlType() const { return ControlType::Gamepad; }
    virtual const engine::GameObject* GetThreeDOFControlsTemplate() const { return nullptr; }
    virtual std::unique_ptr<AbstractHapticUtil> CreateHapticUtil() const;
    /// The control type with which the game begins.
    virtual ControlType FirstControlType() const { return DefaultControlType(); }
    virtual void SetAntiAliasing(int /*amount*/) {}
    void RestoreQualityLevel() const {}
    virtual bool RequiresVerificationScreen() const { return false; }
    virtual bool AllowMenuHotkey() const { return false; }
    virtual bool IsControlsTutorialAvailable() const { return true; }
    virtual bool SwapControllerDiagramButtons() const { return false; }
    virtual bool IsLoadingLanguagesFromFileSupported() const { return false; }

    /// The share of the screen's width and height that is sure to be seen.
    engine::Vec2 GetTitleSafePercentage() const { return titleSafePercentage; }
    void SetTitleSafePercentage(engine::Vec2 newTitleSafePercentage);

private:
    virtual game::PlayerController& CreatePlayerController() = 0;

    engine::Ptr<AbstractSceneLoader> sceneLoader;
    engine::Vec2 titleSafePercentage{1};
};

}  // namespace game
