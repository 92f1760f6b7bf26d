#pragma once

#include "engine/scene/Component.h"

namespace game {

/// A blob on the room's shadow plane, where the shadow light throws its source: for what the key light does not reach.
class Shadow : public engine::Component {
public:
    engine::Ptr<engine::GameObject> ShadowSource;

private:
    void OnLateStep() override;

    BOOST_DESCRIBE_CLASS(Shadow, (engine::Component), (), (), ())
};

/// Gives its object a `Shadow`.
class ShadowSource : public engine::Component {
public:
    engine::Ptr<Shadow> ShadowTemplate;

private:
    void OnStarted() override;
    void OnDestroyed() override;

    engine::Ptr<engine::GameObject> shadow;

    BOOST_DESCRIBE_CLASS(ShadowSource, (engine::Component), (ShadowTemplate), (), ())
};

}  // namespace game
