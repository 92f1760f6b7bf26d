#pragma once

#include "menus/dossier/MenuPage.h"

namespace game {

/// Opens every mission, and leads to the modules that freeplay leaves out.
class AccessibilityMenuPage : public MenuPage {
public:
    AccessibilityMenuPage() { menuTerm = "Dossier/title_accessibility"; }

    bool UnlockAllMissions();
    void UpdateText() override;

private:
    void CreateEntries() override;
    void SaveSettings() override;

    engine::Ptr<MenuEntry> unlockAllMissionsEntry;

    BOOST_DESCRIBE_CLASS(AccessibilityMenuPage, (MenuPage), (), (), ())
};

}  // namespace game
