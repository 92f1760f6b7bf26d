#pragma once

#include "engine/input/InputDevice.h"
#include "engine/scene/Component.h"

namespace game {

class InteractiveManualControls;

/// Lets the experts' gamepads, and the keyboard and mouse at the monitor, work the manual on it.
class SecondScreenControls : public engine::Component {
public:
    engine::Ptr<game::InteractiveManualControls> InteractiveManualControls;

    void SetDevices(const std::vector<engine::SharedDevice>& devices);

private:
    void OnStarted() override;
    void OnStep() override;

    BOOST_DESCRIBE_CLASS(SecondScreenControls, (engine::Component), (InteractiveManualControls), (), ())
};

}  // namespace game
