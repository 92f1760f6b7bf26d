#pragma once

#include "modules/parts/ModuleLayout.h"

namespace game {

class CharSpinner;

/// One arrangement of the password's spinners. That for fingers has larger keys.
class PasswordLayout : public ModuleLayout {
public:
    std::vector<engine::Ptr<CharSpinner>> Spinners;  ///< from left to right
    engine::Ptr<engine::GameObject> DisplayOn, DisplayOff;

    void Activate() { ShowDisplay(true); }
    /// What the spinners spell, in reading order.
    std::string GetCurrentWord() const;

private:
    void OnStarted() override { ShowDisplay(false); }

    void ShowDisplay(bool on);

    BOOST_DESCRIBE_CLASS(PasswordLayout, (ModuleLayout), (Spinners, DisplayOn, DisplayOff), (), ())
};

}  // namespace game
