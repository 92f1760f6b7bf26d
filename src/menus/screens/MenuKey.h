#pragma once

#include "engine/time/Tween.h"

namespace game {

/// Lets the cap of a screen's button go down when the `Selectable` beside it is pressed.
class MenuKey : public engine::Component {
public:
    engine::Ptr<engine::GameObject> Cap;
    float Travel = 0.008f;  ///< metres

    void Dip();

private:
    void OnCreated() override;

    engine::Vec3 rest{0};
    engine::Tween rise;

    BOOST_DESCRIBE_CLASS(MenuKey, (engine::Component), (Cap, Travel), (), ())
};

}  // namespace game
