#pragma once

#include "input/QvInputManager.h"

namespace game {

/// Hands every event to the motion controllers, which know themselves how long and how hard to vibrate.
class TrackedControllerHapticUtil : public AbstractHapticUtil {
public:
    void Vibrate(HapticType type, float) override {
        if (AbstractControls* hands = QvInputManager::Instance->Scheme(ControlType::Motion))
            hands->AddHapticEvent(type, 1);
    }
    void StopVibrate() override {}
    void HandleVibrate() override {}
};

}  // namespace game
