#pragma once

#include "menus/screens/MenuManager.h"

namespace game {

class ControlsTutorialScreen;

/// A second stack of screens, for the dossier in the middle of the tutorial and for what that opens. It takes its
/// templates from the main manager, and destroys itself when its last screen has left.
class MenuManagerControlsTutorialDossier : public MenuManager {
public:
    engine::Ptr<ControlsTutorialScreen> TutorialScreen;
    engine::Event<void()> OnScreenExitComplete;

    MenuScreen* LoadScreen(ScreenType screen) override;
    void TransitionToScreen(ScreenType screen, TransitionType transitionType, Action onComplete = {}) override;
    void TransitionToScreen(MenuScreen* screen, TransitionType transitionType, Action onComplete = {}) override;
    void ExitIfReady();

private:
    /// It does not become the `Instance`.
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(MenuManagerControlsTutorialDossier, (MenuManager), (), (), ())
};

}  // namespace game
