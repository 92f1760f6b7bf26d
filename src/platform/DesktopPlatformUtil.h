#pragma once

#include "platform/AbstractPlatformUtil.h"

namespace game {

/// A PC with a flat screen, played with mouse or gamepad.
class DesktopPlatformUtil : public AbstractPlatformUtil {
public:
    void QuitApplication() override;
    bool IsVRMode() const override { return false; }
    std::string GetResourcesPath() const override { return "Desktop"; }
    bool IsControlTypeSupported(ControlType type) const override {
        return type == ControlType::Mouse || type == ControlType::Gamepad;
    }
    ControlType DefaultControlType() const override { return ControlType::Mouse; }
    bool AllowMenuHotkey() const override { return true; }

private:
    game::PlayerController& CreatePlayerController() override;
};

}  // namespace game
