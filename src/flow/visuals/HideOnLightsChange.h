#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Switches the renderers on and below its object with the room's lights. Disabled, it leaves them as they are.
class HideOnLightsChange : public engine::Component {
public:
    bool ShowOnLightsOn = true;  ///< otherwise they show only in the dark

private:
    void OnEnabled() override;
    void OnDisabled() override;

    void Apply(bool lightsOn);

    BOOST_DESCRIBE_CLASS(HideOnLightsChange, (engine::Component), (ShowOnLightsOn), (), ())
};

}  // namespace game
