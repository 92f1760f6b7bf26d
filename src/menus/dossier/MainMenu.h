#pragma once

#include <map>

#include "engine/scene/Component.h"
#include "engine/time/Ease.h"
#include "menus/dossier/MenuPageEnum.h"

namespace game {

class CrosshairOccluder;
class FloatingHoldable;
class MenuEntry;
class MenuEntryCurrentProfile;
class MenuEntryPlusMinus;
class MenuManager;
class MenuPage;
class Selectable;
class SetupMenuPage;
class TypewrittenText;

/// The dossier: the game's menu, as a folder that opens when it is picked up. It makes one page of each kind and shows
/// the top of a stack of them. docs/dossier.md tells how the pages hang in the selectable tree.
class MainMenu : public engine::Component {
public:
    engine::Ptr<TypewrittenText> TitleText;
    /// Shown from the opening of the cover until it has closed.
    std::vector<engine::Ptr<engine::GameObject>> ObjectsToDisableOnClose;
    engine::Ptr<engine::GameObject> Cover;
    engine::Vec3 ClosedRotation{0, 0, 185};
    engine::Vec3 OpenRotation{0, 0, 350};
    float CoverOpenTime = 0.3f;
    /// Keeps a pointer from what lies behind the open folder.
    engine::Ptr<CrosshairOccluder> FrontPageOccluder;
    /// Metres at which it is held under a finger, which needs large lines, and in a headset.
    float TouchFocusDistance = 0.315f;
    float HeadsetFocusDistance = 0.335f;

    engine::Ptr<MenuEntry> MenuEntryTemplate;
    engine::Ptr<MenuEntryPlusMinus> MenuEntryPlusMinusTemplate;
    engine::Ptr<MenuEntryCurrentProfile> MenuEntryCurrentProfileTemplate;
    /// The pages lie beside it: the top of the column of entries, which runs along its -z.
    engine::Ptr<engine::GameObject> EntryAnchor;
    engine::Ptr<MenuPage> SetupMenuPageTemplate, GameplayMenuPageTemplate, OptionsMenuPageTemplate,
        DemoMenuPageTemplate, CreditsMenuPageTemplate, SoundMenuPageTemplate, GraphicsMenuPageTemplate,
        AccessibilityMenuPageTemplate, FreeplayVetosMenuPageTemplate;

    // Set by whoever creates the dossier.
    MenuPageEnum PageToShowOnPickup = MenuPageEnum::SetupMenu;
    /// It stands on a screen of `ParentMenuManager`, not in a room.
    bool InTitleMenu = false;
    engine::Ptr<MenuManager> ParentMenuManager;

    engine::Ptr<game::Selectable> Selectable;
    engine::Ptr<game::FloatingHoldable> FloatingHoldable;

    bool IsOpen() const { return isOpen; }
    /// None for the demo page unless the demo settings ask for it.
    MenuPage* Page(MenuPageEnum page) const;
    game::SetupMenuPage* SetupMenuPage() const;
    /// The page that was shown last.
    MenuPage* CurrentPage() const { return pageStack.empty() ? nullptr : pageStack.back().Get(); }
    bool HasSingleEntry(MenuPageEnum page) const;
    /// The page to show on pick-up outside a round: the setup page, unless all that it offers is the options.
    MenuPageEnum FirstSetupPage() const;

    bool PickUp();
    void PushMenuPage(MenuPageEnum page, float titleTypeDelay);
    /// The bottom page stays.
    void ExitCurrentPage();

private:
    void OnCreated() override;
    void OnEnabled() override;

    void CreatePages();
    void OpenCover();
    void CloseCover();
    void CloseCoverImmediately();
    /// Lets the open folder lie evenly before the eye.
    void SlideAside(float openness, engine::Ease ease) const;
    void ShowContents(bool shown) const;
    void HideAllPages() const;
    void AddMenuPage(MenuPage& newPage, float titleTypeDelay);
    void SetupSelectionHierarchy() const;
    /// A tracked hand lays the folder aside and takes it up again where it left off.
    static bool ShouldResetContentsOnClose();
    void SavePendingChanges() const;

    bool isOpen = false;
    std::map<MenuPageEnum, engine::Ptr<MenuPage>> menuPages;
    std::vector<engine::Ptr<MenuPage>> pageStack;

    BOOST_DESCRIBE_CLASS(MainMenu, (engine::Component),
                         (TitleText, ObjectsToDisableOnClose, Cover, ClosedRotation, OpenRotation, CoverOpenTime,
                          FrontPageOccluder, TouchFocusDistance, HeadsetFocusDistance, MenuEntryTemplate,
                          MenuEntryPlusMinusTemplate, MenuEntryCurrentProfileTemplate, EntryAnchor,
                          SetupMenuPageTemplate, GameplayMenuPageTemplate, OptionsMenuPageTemplate,
                          DemoMenuPageTemplate, CreditsMenuPageTemplate, SoundMenuPageTemplate,
                          GraphicsMenuPageTemplate, AccessibilityMenuPageTemplate, FreeplayVetosMenuPageTemplate),
                         (), ())
};

}  // namespace game
