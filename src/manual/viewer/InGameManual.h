#pragma once

#include "engine/scene/Component.h"

namespace game {

class InteractiveManual;

/// Holds the defuser's page viewer, and the camera that takes the place of the player's while it is open.
class InGameManual : public engine::Component {
public:
    engine::Ptr<game::InteractiveManual> InteractiveManualTemplate;
    engine::Ptr<game::InteractiveManual> InteractiveManual;

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(InGameManual, (engine::Component), (InteractiveManualTemplate), (), ())
};

}  // namespace game
