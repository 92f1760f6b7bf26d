#pragma once

#include "menus/screens/MenuScreen.h"

namespace game {

class Selectable;

/// A screen of buttons: they are the children of the `Selectable` beside it, which is the input's root while the
/// screen is on top.
class ButtonScreen : public MenuScreen {
public:
    Selectable& Buttons() const;

    void SetupSelection() override;
    void ReleaseSelection() override;

protected:
    /// The button clicks, runs the action and stays selected.
    void OnPress(Selectable& button, Action action);
    /// What a step back does, whichever controls make it.
    void OnBack(const Action& action);
    static void PlayPress(const engine::Component& button);

    BOOST_DESCRIBE_CLASS(ButtonScreen, (MenuScreen), (), (), ())
};

}  // namespace game
