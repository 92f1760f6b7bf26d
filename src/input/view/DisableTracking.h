#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Holds the view still however the head moves, so that a test in a headset sees what it would without one.
class DisableTracking : public engine::Component {
private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateStep() override;

    engine::Ptr<engine::GameObject> mount;
    bool didTrackPosition = false;

    BOOST_DESCRIBE_CLASS(DisableTracking, (engine::Component), (), (), ())
};

}  // namespace game
