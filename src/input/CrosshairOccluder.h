#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Marks a collider that stops a pointer's ray and selects nothing.
class CrosshairOccluder : public engine::Component {
public:
    bool HideCrosshair = false;

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(CrosshairOccluder, (engine::Component), (HideCrosshair), (), ())
};

}  // namespace game
