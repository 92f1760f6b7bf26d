#pragma once

#include "core/BombComponent.h"
#include "modules/parts/IButtonParent.h"

namespace game {

class CharSpinner;
class KeypadButton;
class PasswordLayout;

/// Five letter spinners with which exactly one word of the manual's list can be spelled, and a button to submit it.
/// The rule set draws the word and the letters when the module is activated.
class PasswordComponent : public BombComponent, public IButtonParent {
public:
    engine::Ptr<engine::GameObject> DisplayGlow;
    engine::Ptr<KeypadButton> SubmitButton;
    engine::Ptr<PasswordLayout> TouchLayout, DefaultLayout;  ///< the one that is not needed is destroyed

    std::string CorrectWord;  ///< in upper case
    engine::Ptr<PasswordLayout> CurrentLayout;

    /// From left to right.
    const std::vector<engine::Ptr<CharSpinner>>& Spinners() const;

    void Activate() override;
    /// The submit button's push.
    bool ButtonDown(int index) override;
    bool IsLocked() const override { return HasBombDetonated(); }
    std::string DescribePuzzle() const override;

private:
    void OnCreated() override;
    void OnStarted() override;

    void DrawPuzzle();

    BOOST_DESCRIBE_CLASS(PasswordComponent, (BombComponent), (DisplayGlow, SubmitButton, TouchLayout, DefaultLayout),
                         (), ())
};

}  // namespace game
