#pragma once

#include "menus/dossier/MenuPage.h"

namespace game {

/// The dossier's first page during a round. The timer does not stop for it.
class GameplayMenuPage : public MenuPage {
public:
    void Show(float titleTypeDelay, bool playSound) override;
    /// The round's record stays incomplete: it is neither won nor lost.
    bool ReturnToSetupRoom() const;
    using MenuPage::ResetOrientation;  // no entry offers it at present

private:
    void CreateEntries() override;

    engine::Ptr<MenuEntry> returnToSetupEntry;

    BOOST_DESCRIBE_CLASS(GameplayMenuPage, (MenuPage), (), (), ())
};

}  // namespace game
