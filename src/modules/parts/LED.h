#pragma once

#include "engine/scene/Component.h"

namespace game {

/// A lamp of two objects, of which one shows it lit and the other dark.
class LED : public engine::Component {
public:
    engine::Ptr<engine::GameObject> LEDOn;
    engine::Ptr<engine::GameObject> LEDOff;

    void SetState(bool on);

    BOOST_DESCRIBE_CLASS(LED, (engine::Component), (LEDOn, LEDOff), (), ())
};

}  // namespace game
