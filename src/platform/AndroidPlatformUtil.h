#pragma once

#include "platform/AbstractPlatformUtil.h"
#include "platform/AndroidDevice.h"

namespace game {

/// A phone or tablet, by itself or as the heart of a headset. `Initialize` finds out which.
class AndroidPlatformUtil : public AbstractPlatformUtil {
public:
    enum class HardwareLevelStateEnum { Loading, Setup, Gameplay };

    explicit AndroidPlatformUtil(AndroidDevice device = {}) : device(std::move(device)) {}

    /// Fetches the files of an older installation, unless there is a progression already.
    void PrepareSaveData() override;
    void Initialize() override;
    void Step() override;
    void SetHardwareLevelsLoading() override { currentState = HardwareLevelStateEnum::Loading; }
    void SetHardwareLevelsSetup() override { currentState = HardwareLevelStateEnum::Setup; }
    void SetHardwareLevelsGameplay() override { currentState = HardwareLevelStateEnum::Gameplay; }
    HardwareLevelStateEnum CurrentState() const { return currentState; }
    void QuitApplication() override;
    std::string GetResourcesPath() const override { return "Android"; }

    bool IsVRMode() const override;
    float GetScreenDensity() const override { return device.Dpi; }
    void SetAntiAliasing(int) override {}
    bool ReduceRealtimeLights() const override { return true; }
    bool ShouldDisableOrthogonalCamera() const override { return true; }

    bool IsControlTypeSupported(ControlType controlType) const override;
    ControlType DefaultControlType() const override;
    const engine::GameObject* GetThreeDOFControlsTemplate() const override;
    bool AllowGamepadAction2ButtonForControlsSwitch() const override {
        return PlatformSubtype != PlatformSubtypeEnum::OculusGo;
    }

    bool IsInGameManualSupported() const override { return !IsVRMode(); }
    InGameManualTypeEnum GetInGameManualType() const override { return InGameManualTypeEnum::Webview; }
    bool IsManualPDFSharingSupported() const override { return !IsVRMode(); }
    bool IsSecondScreenSupported() const override { return false; }

    bool AllowTitleScreenFollow() const override { return PlatformSubtype != PlatformSubtypeEnum::Daydream; }
    bool ShowLearnMoreIsolatedDefuser() const override { return false; }
    bool ShowQuitButton() const override { return !IsVRMode(); }
    bool IsElevatorSupported() const override;
    bool PlayAnimationOnDefusedAndLockControls() const override { return !IsVRMode(); }

private:
    std::string CameraRigTemplate() const override;
    PlatformSubtypeEnum DetectSubtype() const;
    void ConnectHeadset() const;
    /// After the rig's own.
    void ApplyDisplaySettings() const;
    bool HasLoaded(std::string_view runtime) const;

    AndroidDevice device;
    HardwareLevelStateEnum currentState = HardwareLevelStateEnum::Loading;
};

}  // namespace game
