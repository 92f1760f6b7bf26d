#pragma once

#include "engine/scene/Component.h"

namespace game {

class StatusLight;

/// The place of a module's status light, which it makes from the scene's shared template.
class StatusLightParent : public engine::Component {
public:
    engine::Ptr<game::StatusLight> StatusLight;

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(StatusLightParent, (engine::Component), (), (), ())
};

}  // namespace game
