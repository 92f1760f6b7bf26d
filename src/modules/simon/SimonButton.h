#pragma once

#include "modules/parts/KeypadButton.h"

namespace game {

/// A pad of Simon. It lights up when it is pressed, and does not click: the module plays its tone.
class SimonButton : public KeypadButton {
public:
    engine::Ptr<engine::GameObject> Lit;  ///< the animation shows it while the pad glows

    SimonButton();

    /// Gives the `Animator` beside it the trigger "Flash".
    void Glow();
    /// As the pad was last drawn.
    bool IsGlowing() const { return Lit->IsActiveSelf(); }

private:
    void ShowPressed() override { Glow(); }

    BOOST_DESCRIBE_CLASS(SimonButton, (KeypadButton), (Lit), (), ())
};

}  // namespace game
