#pragma once

#include "menus/dossier/MenuPage.h"

namespace game {

/// The dossier's first page outside a round.
class SetupMenuPage : public MenuPage {
public:
    /// The next setup page that is made offers no languages, and clears this.
    static inline bool DisableLanguageSelectionOnNextInitialize = false;

    engine::Ptr<engine::GameObject> LanguageSignTemplate;
    /// Empty where no languages are offered.
    engine::Ptr<MenuEntry> LanguageEntry;

    // No entry offers these at present.
    using MenuPage::ResetOrientation;
    bool GoToModManagerState() const;

private:
    void CreateEntries() override;

    BOOST_DESCRIBE_CLASS(SetupMenuPage, (MenuPage), (LanguageSignTemplate), (), ())
};

}  // namespace game
