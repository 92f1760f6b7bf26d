#pragma once

#include "menus/dossier/MenuPage.h"

namespace engine {
class Text;
}

namespace game {

class TextScroller;

/// Rolls the credits, or the licences. In both texts a passage such as "<oculus>...</oculus>" is for those platforms
/// alone, and in the credits "[Area/name]" stands for that term's translation.
class CreditsMenuPage : public MenuPage {
public:
    engine::Ptr<game::TextScroller> TextScroller;
    engine::Ptr<MenuEntry> BackEntry, ToggleEntry;
    engine::Ptr<engine::Text> CreditsText, LicenseText;
    /// Text files among the content.
    std::string CreditsFile, LicenseFile;

    /// Leaves of a text what is meant for the platform that the game runs on. A PC counts as "mobile".
    static std::string RemovePlatformSpecificText(std::string_view text);
    /// A term without a translation is logged, and stays.
    static std::string LocalizeSectionTitles(std::string_view text);

    void Show(float titleTypeDelay, bool playSound) override;
    bool ToggleDisplay();

private:
    void CreateEntries() override;
    void PositionEntries() override {}
    void SetupSelectionHierarchy() override;

    void ShowCredits();
    void ShowLicenses();
    void Roll(engine::Text& text, float speed, const std::string& titleTerm, const std::string& toggleTerm);
    void OnLocalize();

    BOOST_DESCRIBE_CLASS(CreditsMenuPage, (MenuPage),
                         (TextScroller, BackEntry, ToggleEntry, CreditsText, LicenseText, CreditsFile, LicenseFile), (),
                         ())
};

}  // namespace game
