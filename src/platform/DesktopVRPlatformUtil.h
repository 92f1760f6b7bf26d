#pragma once

#include "platform/DesktopPlatformUtil.h"

namespace game {

/// A PC with the headset that is connected, played with hands or gamepad. Its window is the second screen.
class DesktopVRPlatformUtil : public DesktopPlatformUtil {
public:
    explicit DesktopVRPlatformUtil(bool verifiesManual = false);

    void Initialize() override;

    bool IsVRMode() const override { return true; }
    bool IsControlTypeSupported(ControlType type) const override {
        return type == ControlType::Motion || type == ControlType::Gamepad;
    }
    ControlType DefaultControlType() const override { return ControlType::Motion; }

    bool IsInGameManualSupported() const override { return false; }
    InGameManualTypeEnum GetInGameManualType() const override { return InGameManualTypeEnum::None; }
    bool IsManualPDFSharingSupported() const override { return false; }
    bool IsSecondScreenSupported() const override { return true; }

    /// Only the title can choose the hands.
    bool IsSkipTitleScreenSupported() const override { return false; }
    bool IsElevatorSupported() const override;

private:
    std::string CameraRigTemplate() const override;
};

}  // namespace game
