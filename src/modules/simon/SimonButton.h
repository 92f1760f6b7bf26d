#pragma once

#include "modules/parts/KeypadButton.h"

namespace game {

/// A pad of Simon. It lights up when it is pressed, and does not click: the module plays its tone.
class SimonButton : public KeypadButton {
public:
    SimonButton();

    /// Gives the `Animator` beside it the trigger "Flash".
    void Glow();

private:
    void ShowPressed() override { Glow(); }

    BOOST_DESCRIBE_CLASS(SimonButton, (KeypadButton), (), (), ())
};

}  // namespace game
