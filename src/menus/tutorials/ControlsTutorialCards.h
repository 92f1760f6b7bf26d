#pragma once

#include "menus/screens/ButtonScreen.h"

namespace game {

/// The card before any of the tutorials. Its first button starts the one that suits the controls.
class ControlsTutorialIntro : public ButtonScreen {
public:
    void Next();

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(ControlsTutorialIntro, (ButtonScreen), (), (), ())
};

/// The card after them. Only its first button counts the tutorial as done; it leads to the setup room.
class ControlsTutorialComplete : public ButtonScreen {
public:
    engine::Ptr<engine::GameObject> NonVRText;

    void Finish();

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(ControlsTutorialComplete, (ButtonScreen), (NonVRText), (), ())
};

}  // namespace game
