#pragma once

#include "menus/screens/MenuScreen.h"

namespace game {

class HoldableSpawnPoint;
class MainMenu;

/// Brings the dossier over the screens of the training hall, already in hand, and leaves when it is put down.
class DossierTitleMenuScreen : public MenuScreen {
public:
    enum class DossierMode {
        MenuManager,             ///< over a screen of the main stack
        ControlsTutorialScreen,  ///< in the middle of the tutorial, which keeps its light and its view
    };

    engine::Ptr<game::MainMenu> DossierMenuTemplate;
    engine::Ptr<HoldableSpawnPoint> DossierSpawn;
    /// Carries the screen's own ambient light.
    engine::Ptr<engine::GameObject> Light;
    /// The dossier's parent, and the pose which that takes in the tutorial.
    engine::Ptr<engine::GameObject> BaseTrans, ControlsScreenTransform;

    engine::Ptr<game::MainMenu> MainMenu;
    DossierMode Mode = DossierMode::MenuManager;

    void EnterScreen(Action onComplete) override;
    void SetupSelection() override;
    void ReleaseSelection() override;

private:
    void OnCreated() override;
    void OnStep() override;

    bool justPutDownDossier = false;

    BOOST_DESCRIBE_CLASS(DossierTitleMenuScreen, (MenuScreen),
                         (DossierMenuTemplate, DossierSpawn, Light, BaseTrans, ControlsScreenTransform), (), ())
};

}  // namespace game
