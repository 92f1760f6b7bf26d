#include "menus/tutorials/MenuManagerControlsTutorialDossier.h"
#include "menus/dossier/DossierTitleMenuScreen.h"

#include "engine/Engine.h"
#include "menus/tutorials/ControlsTutorialScreen.h"

namespace game {

ENGINE_REGISTER(MenuManagerControlsTutorialDossier);

void MenuManagerControlsTutorialDossier::OnCreated() {
    StackTransparencySteps = Instance->StackTransparencySteps;
    StackLocalPositionSteps = Instance->StackLocalPositionSteps;
    StackRenderQueueOffsets = Instance->StackRenderQueueOffsets;
}

MenuScreen* MenuManagerControlsTutorialDossier::LoadScreen(ScreenType screen) {
    MenuScreen* loaded = MenuManager::LoadScreen(screen);
    if (loaded) loaded->CustomMenuManager = this;
    return loaded;
}

void MenuManagerControlsTutorialDossier::TransitionToScreen(ScreenType screen, TransitionType transitionType,
                                                            Action onComplete) {
    MenuScreen* loaded = LoadScreen(screen);
    if (!loaded) return ExitIfReady();
    if (auto* dossier = dynamic_cast<DossierTitleMenuScreen*>(loaded))
        dossier->Mode = DossierTitleMenuScreen::DossierMode::ControlsTutorialScreen;
    else
        TutorialScreen->Owner().SetActive(false);
    MenuManager::TransitionToScreen(screen, transitionType, std::move(onComplete));
}

void MenuManagerControlsTutorialDossier::TransitionToScreen(MenuScreen* screen, TransitionType transitionType,
                                                            Action onComplete) {
    MenuManager::TransitionToScreen(screen, transitionType, [this, onComplete = std::move(onComplete)] {
        if (onComplete) onComplete();
        ExitIfReady();
    });
}

void MenuManagerControlsTutorialDossier::ExitIfReady() {
    if (!screenStack.empty()) return;
    TutorialScreen->Owner().SetActive(true);
    OnScreenExitComplete();
    Cleanup();
    engine::Destroy(&Owner());
}

}  // namespace game
