#pragma once

#include "engine/scene/Component.h"
#include "menus/dossier/MenuPageEnum.h"

namespace game {

class MainMenu;
class MenuEntry;
class MenuEntryCurrentProfile;
class MenuEntryPlusMinus;
class Selectable;

/// Base of the dossier's pages. A page makes its entries once, lays them out in a column, and keeps them in the grid of
/// a node of its own. A page that changes settings saves them once, when it is left, but for tracked hands at once.
class MenuPage : public engine::Component {
public:
    /// Answers whether the selection goes on into the entry's child.
    using Handler = std::function<bool()>;

    engine::Ptr<MainMenu> Parent;

    Selectable& Node() const { return *selectable; }
    bool HasSingleEntry() const { return entryList.size() == 1; }

    virtual void Initialize();
    void RefreshLayout();
    virtual void Show(float titleTypeDelay, bool playSound);
    /// Has the entries tell what is set. The dossier of another room or screen may have changed it since the last time.
    virtual void UpdateText() {}
    /// The cancel handler of the page's node.
    bool OnExit();
    void SavePendingChange();

    // Each of these puts an entry at the end of the column. Automated players find it by `entryName`.
    MenuEntry& AddEntry(const std::string& entryName, const std::string& entryTerm, Handler onInteract,
                        const std::string& localizedText = {});
    /// Without a term for it, there is no label.
    MenuEntryPlusMinus& AddPlusMinusEntry(const std::string& entryName, const std::string& labelTerm,
                                          const std::string& valueTerm, Handler onMinus, Handler onPlus);
    MenuEntryCurrentProfile& AddCurrentProfileEntry(const std::string& entryName, Handler onChangeProfile);

protected:
    void OnCreated() override;
    void OnDestroyed() override { SavePendingChange(); }

    virtual void CreateEntries() {}
    virtual void PositionEntries();
    virtual void SetupSelectionHierarchy();
    /// Writes the player's settings, unless the page changes others.
    virtual void SaveSettings();

    /// An entry that opens that page, or nothing where the dossier has no such page.
    void AddPageEntry(const std::string& entryName, const std::string& entryTerm, MenuPageEnum page);
    MenuEntry& AddBackEntry();
    bool BackDelegate();
    bool ShowLanguageScreen() const;
    bool ResetOrientation() const;

    /// The term that ends in "_yes" or "_no".
    static std::string SwitchTerm(std::string_view stem, bool isOn);
    bool Toggle(bool& setting);
    /// Sounds, and leaves the change to be saved.
    void NoteChange();
    void TypeTitle(float delay) const;
    static void Log(std::string_view action);

    std::vector<MenuEntry*> VisibleEntries() const;
    void SetGrid(const std::vector<Selectable*>& cells, int rowLength) const;

    std::vector<engine::Ptr<MenuEntry>> entryList;
    std::string menuTerm = "Dossier/title_menu";

private:
    template <class Entry>
    Entry& Append(const Entry& original, const std::string& entryName);
    void PlayOptionSound() const;

    engine::Ptr<Selectable> selectable;
    bool settingsChanged = false;

    BOOST_DESCRIBE_CLASS(MenuPage, (engine::Component), (), (), ())
};

/// It has no entries yet, and no entry opens it.
class GraphicsMenuPage : public MenuPage {
    BOOST_DESCRIBE_CLASS(GraphicsMenuPage, (MenuPage), (), (), ())
};

}  // namespace game
