#pragma once

#include "menus/dossier/MenuPage.h"

namespace game {

/// The player's switches, and the way to the other pages of settings. A switch takes effect where it is read.
class OptionsMenuPage : public MenuPage {
public:
    OptionsMenuPage() { menuTerm = "Dossier/title_options"; }

    void UpdateText() override;
    bool ShowLeaderboards();
    bool ToggleShowScanline();
    bool ToggleShowRotationUI();

    // No entry offers these at present.
    bool ToggleVibration();
    bool ToggleTouchpadInvert();
    bool StreamMirror();

private:
    void CreateEntries() override;

    engine::Ptr<MenuEntry> showLeaderboardsEntry, showScanlineEntry, showRotationUIEntry;

    BOOST_DESCRIBE_CLASS(OptionsMenuPage, (MenuPage), (), (), ())
};

}  // namespace game
