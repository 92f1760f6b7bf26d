#include "menus/dossier/MainMenu.h"

#include "core/interaction/FloatingHoldable.h"
#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "input/CrosshairOccluder.h"
#include "input/QvInputManager.h"
#include "menus/dossier/MenuEntry.h"
#include "menus/dossier/SetupMenuPage.h"
#include "menus/widgets/SpreadCentring.h"
#include "menus/widgets/TypewrittenText.h"
#include "platform/AbstractPlatformUtil.h"
#include "progress/DemoManager.h"
#include "progress/PlayerData.h"

namespace game {

ENGINE_REGISTER(MainMenu);

void MainMenu::OnCreated() {
    Selectable = &NeedComponent<game::Selectable>();
    Selectable->OnInteract.Add(this, &MainMenu::PickUp);

    FloatingHoldable = &NeedComponent<game::FloatingHoldable>();
    FloatingHoldable->OnLetGo.Add(this, &MainMenu::CloseCover);
    FloatingHoldable->OnReset.Add(this, &MainMenu::CloseCoverImmediately);
    if (AbstractPlatformUtil::Instance().IsVRMode())
        FloatingHoldable->FocusDistance = HeadsetFocusDistance;
    else if (QvInputManager::CurrentControlType() == ControlType::Touch)
        FloatingHoldable->FocusDistance = TouchFocusDistance;

    // A page saves when it is left, but the player may never leave it.
    FloatingHoldable->OnLetGo.Add(this, &MainMenu::SavePendingChanges);
    PlayerData::OnSaving.Add(this, &MainMenu::SavePendingChanges);

    CreatePages();
    CloseCoverImmediately();
}

// A screen's entrance hides it for a frame just after it has opened, which ends the typing.
void MainMenu::OnEnabled() {
    NeedComponentInChildren<engine::Animator>().SetBool("IsTouch",
                                                        QvInputManager::CurrentControlType() == ControlType::Touch);
    if (isOpen) TitleText->TypeText(CoverOpenTime);
}

void MainMenu::CreatePages() {
    using enum MenuPageEnum;
    const bool hasDemoPage = DemoManager::Instance().Settings.ShowDemoSettingsMenu;
    const std::pair<MenuPageEnum, const MenuPage*> templates[] = {
        {SetupMenu, SetupMenuPageTemplate},
        {GameplayMenu, GameplayMenuPageTemplate},
        {OptionsMenu, OptionsMenuPageTemplate},
        {CreditsMenu, CreditsMenuPageTemplate},
        {SoundMenu, SoundMenuPageTemplate},
        {GraphicsMenu, GraphicsMenuPageTemplate},
        {AccessibilityMenu, AccessibilityMenuPageTemplate},
        {FreeplayVetosMenu, FreeplayVetosMenuPageTemplate},
        {DemoMenu, hasDemoPage ? DemoMenuPageTemplate.Get() : nullptr},
    };
    for (const auto& [kind, original] : templates)
        if (original) menuPages[kind] = &engine::Instantiate(*original, EntryAnchor->Parent());

    // Only now, since entries lead to the nodes of other pages.
    for (const auto& [kind, page] : menuPages) {
        page->Parent = this;
        page->Initialize();
    }
}

MenuPage* MainMenu::Page(MenuPageEnum page) const {
    const auto found = menuPages.find(page);
    return found != menuPages.end() ? found->second.Get() : nullptr;
}

SetupMenuPage* MainMenu::SetupMenuPage() const {
    return dynamic_cast<game::SetupMenuPage*>(Page(MenuPageEnum::SetupMenu));
}

bool MainMenu::HasSingleEntry(MenuPageEnum page) const {
    return Page(page) && Page(page)->HasSingleEntry();
}

MenuPageEnum MainMenu::FirstSetupPage() const {
    return HasSingleEntry(MenuPageEnum::SetupMenu) ? MenuPageEnum::OptionsMenu : MenuPageEnum::SetupMenu;
}

bool MainMenu::PickUp() {
    OpenCover();
    return true;
}

void MainMenu::OpenCover() {
    if (std::exchange(isOpen, true)) return;
    engine::Tween::CancelAll(*Cover);
    engine::Tween::RotateLocal(*Cover, engine::Euler(OpenRotation), CoverOpenTime).Eased(engine::Ease::OutCubic);
    SlideAside(1, engine::Ease::OutCubic);
    FrontPageOccluder->Owner().SetActive(true);
    ShowContents(true);

    if (ShouldResetContentsOnClose()) pageStack.clear();
    if (MenuPage* kept = CurrentPage()) {
        kept->Owner().SetActive(true);
        kept->UpdateText();
    } else {
        PushMenuPage(PageToShowOnPickup, CoverOpenTime);
    }
}

void MainMenu::CloseCover() {
    if (!std::exchange(isOpen, false)) return;
    engine::Tween::CancelAll(*Cover);
    engine::Tween::RotateLocal(*Cover, engine::Euler(ClosedRotation), CoverOpenTime)
        .Eased(engine::Ease::InCubic)
        .Then([this] { HideAllPages(); });
    SlideAside(0, engine::Ease::InCubic);
    FrontPageOccluder->Owner().SetActive(false);
}

void MainMenu::CloseCoverImmediately() {
    isOpen = false;
    engine::Tween::CancelAll(*Cover);
    Cover->SetLocalEulerAngles(ClosedRotation);
    NeedComponentInChildren<SpreadCentring>().Openness = 0;
    FrontPageOccluder->Owner().SetActive(false);
    HideAllPages();
}

void MainMenu::SlideAside(float openness, engine::Ease ease) const {
    // A headset sees all of it, and keeps the page straight ahead.
    if (AbstractPlatformUtil::Instance().IsVRMode()) return;
    const engine::Ptr spread = &NeedComponentInChildren<SpreadCentring>();
    engine::Tween::Value(*Cover, spread->Openness, openness, CoverOpenTime, [spread](float value) {
        if (spread) spread->Openness = value;
    }).Eased(ease);
}

void MainMenu::ShowContents(bool shown) const {
    TitleText->Owner().SetActive(shown);
    for (engine::GameObject* object : ObjectsToDisableOnClose)
        if (object) object->SetActive(shown);
}

void MainMenu::HideAllPages() const {
    ShowContents(false);
    for (const auto& [kind, page] : menuPages) page->Owner().SetActive(false);
}

bool MainMenu::ShouldResetContentsOnClose() {
    return !QvInputManager::IsMotionControlMode();
}

void MainMenu::PushMenuPage(MenuPageEnum page, float titleTypeDelay) {
    if (MenuPage* newPage = Page(page)) AddMenuPage(*newPage, titleTypeDelay);
}

void MainMenu::AddMenuPage(MenuPage& newPage, float titleTypeDelay) {
    for (const auto& [kind, page] : menuPages) page->Owner().SetActive(false);
    const MenuPage* previous = CurrentPage();
    pageStack.push_back(&newPage);
    newPage.Owner().SetActive(true);
    newPage.Show(titleTypeDelay, /*playSound=*/true);

    if (previous)
        newPage.Node().Parent = previous->Node().LastSelectedChild;
    else
        SetupSelectionHierarchy();
}

void MainMenu::SetupSelectionHierarchy() const {
    game::Selectable& page = CurrentPage()->Node();
    Selectable->Children = {&page};
    page.Parent = Selectable;
    Selectable->Init();
}

void MainMenu::ExitCurrentPage() {
    if (pageStack.size() < 2) return;
    CurrentPage()->Owner().SetActive(false);
    pageStack.pop_back();
    CurrentPage()->Owner().SetActive(true);
    CurrentPage()->Show(0, /*playSound=*/true);
}

void MainMenu::SavePendingChanges() const {
    for (const auto& [kind, page] : menuPages) page->SavePendingChange();
}

}  // namespace game
