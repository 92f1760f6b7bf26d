#include "menus/dossier/MenuPage.h"

#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/data/Enums.h"
#include "engine/text/Text.h"
#include "flow/SceneManager.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"
#include "input/pointer/DoubleClick.h"
#include "menus/dossier/CommonMenuUtil.h"
#include "menus/dossier/MainMenu.h"
#include "menus/dossier/MenuEntry.h"
#include "menus/screens/LanguageScreen.h"
#include "menus/screens/MenuManager.h"
#include "menus/widgets/TypewrittenText.h"
#include "platform/localization/Localization.h"
#include "progress/PlayerSettingsManager.h"

namespace game {
namespace {

const engine::Logger menuPageLog("MenuPage");

// In metres: the column leaves a gap under its anchor as long as there is room for one.
constexpr float COLUMN_HEIGHT = 0.2f;
constexpr float GAP_ABOVE_COLUMN = 0.03f;

}  // namespace

ENGINE_REGISTER(MenuPage);
ENGINE_REGISTER(GraphicsMenuPage);

void MenuPage::OnCreated() {
    selectable = &Owner().AddComponent<Selectable>();
    selectable->ChildRowLength = 1;
    selectable->IsPassThrough = true;
    selectable->ShowTouchInteractionHint = false;
    selectable->OnCancel.Add(this, &MenuPage::OnExit);
}

void MenuPage::Initialize() {
    CreateEntries();
    RefreshLayout();
}

void MenuPage::RefreshLayout() {
    PositionEntries();
    SetupSelectionHierarchy();
}

void MenuPage::Show(float titleTypeDelay, bool playSound) {
    DoubleClick::Ignore();
    UpdateText();
    if (playSound) engine::Audio::PlayAt("pageturnbinder", Owner().Position());
    TypeTitle(titleTypeDelay);
}

void MenuPage::TypeTitle(float delay) const {
    TypewrittenText& title = *Parent->TitleText;
    title.Owner().SetActive(true);
    Localization::SetTerm(menuTerm, title.Owner());
    title.TypeText(delay);
}

bool MenuPage::OnExit() {
    SavePendingChange();
    Parent->TitleText->Cancel();
    Parent->ExitCurrentPage();
    selectable->LastSelectedChild = nullptr;
    return true;
}

void MenuPage::SavePendingChange() {
    if (std::exchange(settingsChanged, false)) SaveSettings();
}

void MenuPage::SaveSettings() {
    PlayerSettingsManager::Instance().SavePlayerSettings();
}

template <class Entry>
Entry& MenuPage::Append(const Entry& original, const std::string& entryName) {
    Entry& entry = engine::Instantiate(original, &Owner());
    entry.Owner().Name = entryName;
    entry.Owner().SetLocalRotation(Parent->EntryAnchor->LocalRotation());
    entryList.push_back(&entry);
    return entry;
}

MenuEntry& MenuPage::AddEntry(const std::string& entryName, const std::string& entryTerm, Handler onInteract,
                              const std::string& localizedText) {
    MenuEntry& entry = Append(*Parent->MenuEntryTemplate, entryName);
    entry.SetTerm(entryTerm, localizedText);
    entry.OnInteract.Add(this, std::move(onInteract));
    return entry;
}

MenuEntryPlusMinus& MenuPage::AddPlusMinusEntry(const std::string& entryName, const std::string& labelTerm,
                                                const std::string& valueTerm, Handler onMinus, Handler onPlus) {
    MenuEntryPlusMinus& entry = Append(*Parent->MenuEntryPlusMinusTemplate, entryName);
    Localization::SetTerm(valueTerm, entry.Value->Owner());
    Localization::SetTerm(labelTerm, entry.Label->Owner());
    entry.Label->Owner().SetActive(!labelTerm.empty());
    entry.MinusEntry->OnInteract.Add(this, std::move(onMinus));
    entry.PlusEntry->OnInteract.Add(this, std::move(onPlus));
    return entry;
}

MenuEntryCurrentProfile& MenuPage::AddCurrentProfileEntry(const std::string& entryName, Handler onChangeProfile) {
    MenuEntryCurrentProfile& entry = Append(*Parent->MenuEntryCurrentProfileTemplate, entryName);
    entry.ChangeProfileEntry->OnInteract.Add(this, std::move(onChangeProfile));
    return entry;
}

void MenuPage::AddPageEntry(const std::string& entryName, const std::string& entryTerm, MenuPageEnum page) {
    const MenuPage* subPage = Parent->Page(page);
    if (!subPage) return;
    MenuEntry& entry = AddEntry(entryName, entryTerm, [this, page] {
        Log("Show" + engine::NameOf(page));
        Parent->PushMenuPage(page, 0);
        return true;
    });
    entry.Children = {&subPage->Node()};
}

MenuEntry& MenuPage::AddBackEntry() {
    return AddEntry("Back", "General/menu_back", [this] { return BackDelegate(); });
}

// Tracked hands have no selection that could climb. For all others the cancel happens inside this handler.
bool MenuPage::BackDelegate() {
    if (!QvInputManager::IsMotionControlMode()) return CommonMenuUtil::Back();
    OnExit();
    return false;
}

bool MenuPage::ShowLanguageScreen() const {
    Log("ShowLanguageScreen");
    if (Parent->InTitleMenu) {
        LanguageScreen::CurrentState = LanguageScreen::State::FromTitleMenu;
        Parent->ParentMenuManager->TransitionToScreen(MenuManager::ScreenType::LanguageScreen,
                                                      MenuManager::TransitionType::Swap);
    } else {
        LanguageScreen::CurrentState = LanguageScreen::State::FromSetupRoom;
        SceneManager::Instance->EnterUnlockStateFromSetup(UnlockState::DisplayType::LanguageSelect);
    }
    return true;
}

bool MenuPage::ResetOrientation() const {
    Log("ResetOrientation");
    PlayerController::Current()->FadeAndRecenterCamera();
    PlayOptionSound();
    return false;
}

std::string MenuPage::SwitchTerm(std::string_view stem, bool isOn) {
    return fmt::format("{}_{}", stem, isOn ? "yes" : "no");
}

bool MenuPage::Toggle(bool& setting) {
    setting = !setting;
    UpdateText();
    NoteChange();
    return false;
}

void MenuPage::NoteChange() {
    settingsChanged = true;
    PlayOptionSound();
    // A tracked hand lays the dossier down as it is, and need never leave the page.
    if (QvInputManager::IsMotionControlMode()) SavePendingChange();
}

void MenuPage::PlayOptionSound() const {
    engine::Audio::PlayAt("dossieroptionpressed", Owner().Position());
}

void MenuPage::Log(std::string_view action) {
    menuPageLog.Info("{0}", action);
}

std::vector<MenuEntry*> MenuPage::VisibleEntries() const {
    std::vector<MenuEntry*> visible;
    for (MenuEntry* entry : entryList)
        if (!entry->IsHidden) visible.push_back(entry);
    return visible;
}

void MenuPage::PositionEntries() {
    for (MenuEntry* entry : entryList) entry->Owner().SetActive(!entry->IsHidden);
    const std::vector<MenuEntry*> entries = VisibleEntries();
    float total = 0;
    for (const MenuEntry* entry : entries) total += entry->GetHeight();

    // A page lies at the dossier's origin, so the anchor's local pose holds for it too.
    const engine::GameObject& anchor = *Parent->EntryAnchor;
    const engine::Vec3 down = anchor.LocalRotation() * -engine::FORWARD;
    float top = std::clamp(COLUMN_HEIGHT - total, 0.0f, GAP_ABOVE_COLUMN);
    for (const MenuEntry* entry : entries) {
        entry->Owner().SetLocalPosition(anchor.LocalPosition() + down * (top + entry->GetHeight() / 2));
        top += entry->GetHeight();
    }
}

void MenuPage::SetupSelectionHierarchy() {
    const std::vector<MenuEntry*> entries = VisibleEntries();
    int width = 1;
    for (MenuEntry* entry : entries) width = std::max(width, entry->GetSelectableCount());

    std::vector<Selectable*> cells;
    for (MenuEntry* entry : entries) {
        std::vector<Selectable*> row = entry->GetSelectables();
        row.resize(width);
        cells.insert(cells.end(), row.begin(), row.end());
    }
    SetGrid(cells, width);
}

void MenuPage::SetGrid(const std::vector<Selectable*>& cells, int rowLength) const {
    selectable->ChildRowLength = rowLength;
    selectable->Children.assign(cells.begin(), cells.end());
    for (Selectable* cell : cells)
        if (cell) cell->Parent = selectable;
    selectable->Init();
    if (QvInputManager::IsMotionControlMode()) selectable->OnDrillTo();
}

}  // namespace game
