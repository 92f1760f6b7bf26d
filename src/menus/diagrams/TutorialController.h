#pragma once

#include "engine/scene/Component.h"

namespace game {

/// A model of the controller in the player's hand, which the tutorials show while they run. Its `ControllerCallouts`
/// stand on the same object. The `PlayerController` knows the one in use.
class TutorialController : public engine::Component {
public:
    virtual bool GetVisible() const = 0;
    virtual void SetVisible(bool visible) = 0;

    BOOST_DESCRIBE_CLASS(TutorialController, (engine::Component), (), (), ())
};

/// The pointer remote, which is always seen. It stands on the object of that control scheme.
class DaydreamTutorialController : public TutorialController {
public:
    bool GetVisible() const override { return true; }
    void SetVisible(bool) override {}

private:
    void OnStarted() override;

    BOOST_DESCRIBE_CLASS(DaydreamTutorialController, (TutorialController), (), (), ())
};

}  // namespace game
