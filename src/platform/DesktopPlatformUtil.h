#pragma once

#include "platform/AbstractPlatformUtil.h"

namespace game {

/// A PC with a flat screen, played with mouse or gamepad.
class DesktopPlatformUtil : public AbstractPlatformUtil {
public:
    explicit DesktopPlatformUtil(bool verifiesManual = false) : verifiesManual(verifiesManual) {}

    void Step() override;
    void QuitApplication() override;
    std::string GetResourcesPath() const override { return "Desktop"; }

    bool IsLoadingLanguagesFromFileSupported() const override { return true; }
    bool AreModsSupported() const override { return true; }
    bool IsOpeningModFolderLocationsSupported() const override { return true; }

    bool IsVRMode() const override { return false; }
    float GetScreenDensity() const override { return 96; }
    void SetAntiAliasing(int amount) override;
    bool ShouldDisableOrthogonalCamera() const override { return true; }

    bool IsControlTypeSupported(ControlType type) const override {
        return type == ControlType::Mouse || type == ControlType::Gamepad;
    }
    ControlType DefaultControlType() const override { return ControlType::Mouse; }
    bool AllowMenuHotkey() const override { return true; }
    bool IsSkipTitleScreenSupported() const override { return !IsVRMode(); }

    bool IsInGameManualSupported() const override { return true; }
    InGameManualTypeEnum GetInGameManualType() const override { return InGameManualTypeEnum::Engine; }
    bool IsKeyboardInteractiveManualSupported() const override { return true; }
    bool IsManualPDFSharingSupported() const override { return !IsVRMode(); }
    bool IsSecondScreenSupported() const override { return false; }
    bool RequiresVerificationScreen() const override { return verifiesManual; }

private:
    std::string CameraRigTemplate() const override { return "input/FixedCameraRig"; }

    bool verifiesManual;
    std::optional<engine::Vec2> windowSize;
};

}  // namespace game
