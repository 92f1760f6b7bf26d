#pragma once

#include "menus/dossier/MenuPage.h"

namespace game {

/// The switches for whoever runs a demonstration.
class DemoMenuPage : public MenuPage {
public:
    DemoMenuPage() { menuTerm = "Dossier/title_demooptions"; }

    void UpdateText() override;
    bool ToggleAlarmClock();
    bool ToggleShowPostGameAnimation();

    // No entry offers these at present.
    bool ToggleForgetLastGameSettings();
    bool ToggleShowDemoInstructions();
    bool CycleCustomToC();

private:
    void CreateEntries() override;
    void SaveSettings() override;

    engine::Ptr<MenuEntry> disableAlarmClockEntry, showPostGameAnimationEntry;

    BOOST_DESCRIBE_CLASS(DemoMenuPage, (MenuPage), (), (), ())
};

}  // namespace game
