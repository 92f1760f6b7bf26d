#pragma once

#include "core/ModuleTouchUI.h"

namespace engine {
class Button;
}

namespace game {

/// The two arrows with which a finger turns the knob.
class NeedyKnobTouchUI : public ModuleTouchUI {
public:
    engine::Ptr<engine::Button> LeftArrow;
    engine::Ptr<engine::Button> RightArrow;

    engine::Event<void()> OnLeft;
    engine::Event<void()> OnRight;

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(NeedyKnobTouchUI, (ModuleTouchUI), (LeftArrow, RightArrow), (), ())
};

}  // namespace game
