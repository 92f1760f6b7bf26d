#include "engine/Engine.h"
#include "menus/dossier/MainMenu.h"
#include "menus/screens/MenuScreen.h"

namespace game {

/// Opens a dossier at the credits.
class CreditsTester : public engine::Component {
public:
    engine::Ptr<MainMenu> Dossier;  ///< it makes its pages itself, so a scene cannot name one

private:
    void OnStarted() override {
        Dossier->PickUp();
        Dossier->PushMenuPage(MenuPageEnum::CreditsMenu, /*titleTypeDelay=*/0);
    }

    BOOST_DESCRIBE_CLASS(CreditsTester, (engine::Component), (Dossier), (), ())
};

/// Puts away the screens that an author has left standing in the scene.
class TestMenuScreen : public engine::Component {
    void OnStarted() override {
        for (const MenuScreen* screen : engine::World::FindComponents<MenuScreen>()) screen->Owner().SetActive(false);
    }

    BOOST_DESCRIBE_CLASS(TestMenuScreen, (engine::Component), (), (), ())
};

ENGINE_REGISTER(CreditsTester);
ENGINE_REGISTER(TestMenuScreen);

}  // namespace game
