#pragma once

#include "menus/widgets/RightToLeft.h"
#include "mods/screens/ModManagerScreens.h"

namespace engine {
class MeshRenderer;
}

namespace game {

/// One mod in the list: a key that switches it, and one that opens its details.
class ManageModEntry : public engine::Component {
public:
    engine::Ptr<engine::Text> Title;
    engine::Ptr<engine::MeshRenderer> PreviewImage;
    engine::Ptr<Selectable> ToggleButton, ViewDetailsButton;
    engine::Ptr<engine::GameObject> ToggleButtonEnabled, ToggleButtonDisabled;
    engine::Ptr<engine::GameObject> DownloadBar, DownloadText;  ///< for a workshop's mod that is on its way

    const ModInfo& Info() const { return modInfo; }
    void SetData(const ModInfo& info);
    void ToggleMod() const;
    /// An empty term hides the line.
    void SetDownloadStatusTerm(const std::string& term) const;
    /// Fades the picture in, unless the row shows another mod by now.
    void OnPreviewTextureDownloaded(const engine::TexturePtr& texture, const std::string& previewURL);

private:
    void OnCreated() override { MirrorForLanguage(Owner()); }
    void RefreshText() const;

    ModInfo modInfo;

    BOOST_DESCRIBE_CLASS(ManageModEntry, (engine::Component),
                         (Title, PreviewImage, ToggleButton, ViewDetailsButton, ToggleButtonEnabled,
                          ToggleButtonDisabled, DownloadBar, DownloadText),
                         (), ())
};

/// The installed mods by title, in pages of two columns. What is switched here takes effect when the mod manager is
/// left.
class ManageModsScreen : public ModButtonScreen {
public:
    static constexpr int NUM_ENTRIES_PER_PAGE = 14;

    engine::Ptr<ManageModEntry> InstalledModEntryTemplate;
    engine::Ptr<engine::GameObject> Status;
    engine::Ptr<engine::GameObject> ListLayoutParent;  ///< at the middle of the first row
    engine::Vec2 Spacing{0.54f, 0.072f};               ///< of columns and of rows
    engine::Ptr<Selectable> NextButton, PrevButton, BackButton;

    const std::vector<engine::Ptr<ManageModEntry>>& Entries() const { return entries; }
    bool HasNextPage() const { return startingEntryIndex + NUM_ENTRIES_PER_PAGE < std::ssize(fullListOfMods); }
    bool HasPrevPage() const { return startingEntryIndex > 0; }

private:
    void OnCreated() override;
    void OnEnabled() override;

    void CreateButton(int index);
    void ShowMods();
    void ShowStatus(int shown) const;
    void LayOutGrid(int shown) const;
    void TurnPage(int pages);

    std::vector<engine::Ptr<ManageModEntry>> entries;
    std::vector<ModInfo> fullListOfMods;
    int startingEntryIndex = 0;

    BOOST_DESCRIBE_CLASS(ManageModsScreen, (ModButtonScreen),
                         (InstalledModEntryTemplate, Status, ListLayoutParent, Spacing, NextButton, PrevButton,
                          BackButton),
                         (), ())
};

}  // namespace game
