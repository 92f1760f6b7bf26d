#include "mods/screens/ManageModsScreen.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "engine/text/Locale.h"
#include "engine/text/Text.h"
#include "engine/time/Tween.h"
#include "input/QvInputManager.h"
#include "menus/screens/MenuManager.h"
#include "mods/screens/ModManagerScreenManager.h"
#include "mods/screens/SteamWorkshopUtil.h"
#include "platform/localization/Localization.h"
#include "platform/services/AbstractServices.h"

namespace game {
namespace {

constexpr int ENTRIES_PER_COLUMN = ManageModsScreen::NUM_ENTRIES_PER_PAGE / 2;
constexpr float PREVIEW_FADE_SECONDS = 0.15f;

void ShowPagingButton(Selectable& button, bool shown) {
    if (!shown) button.SetHighlight(false);
    button.Owner().SetActive(shown);
}

}  // namespace

ENGINE_REGISTER(ManageModEntry);
ENGINE_REGISTER(ManageModsScreen);

void ManageModEntry::SetData(const ModInfo& info) {
    modInfo = info;
    engine::Tween::CancelAll(Owner());
    Title->Content = SteamWorkshopUtil::AsLine(info.TitleOrID());
    ModManager& mods = *ModManager::Instance;
    SteamWorkshopUtil::SetPreviewImagePreservingAspectRatio(PreviewImage, info.ModSource == ModSourceEnum::Local
                                                                              ? mods.GetLocalPreviewTexture(info)
                                                                              : mods.PlaceHolderTexture);
    PreviewImage->Tint = engine::WHITE;
    SetDownloadStatusTerm("");
    RefreshText();
}

void ManageModEntry::SetDownloadStatusTerm(const std::string& term) const {
    if (!term.empty()) Localization::SetTerm(term, *DownloadText);
    DownloadBar->SetActive(!term.empty());
}

void ManageModEntry::OnPreviewTextureDownloaded(const engine::TexturePtr& texture, const std::string& previewURL) {
    if (previewURL != modInfo.PreviewTextureURL) return;
    engine::Tween::Value(*this, PreviewImage->Tint, engine::WHITE, PREVIEW_FADE_SECONDS,
                         [this](engine::Color tint) { PreviewImage->Tint = tint; });
    SteamWorkshopUtil::SetPreviewImagePreservingAspectRatio(PreviewImage, texture);
}

void ManageModEntry::ToggleMod() const {
    ModManager& mods = *ModManager::Instance;
    if (mods.IsModEnabled(modInfo.FilePath))
        mods.AddModToDisabledList(modInfo.FilePath);
    else
        mods.RemoveModFromDisabledList(modInfo.FilePath);
    RefreshText();
}

void ManageModEntry::RefreshText() const {
    const bool isOn = ModManager::Instance->IsModEnabled(modInfo.FilePath);
    ToggleButtonEnabled->SetActive(isOn);
    ToggleButtonDisabled->SetActive(!isOn);
}

void ManageModsScreen::OnCreated() {
    const auto handleBack = [this] { ParentMenuManager().PopScreen(); };
    MirrorForLanguage(Owner());
    OnPress(*PrevButton, [this] { TurnPage(-1); });
    OnPress(*NextButton, [this] { TurnPage(1); });
    OnPress(*BackButton, handleBack);
    for (int index = 0; index < NUM_ENTRIES_PER_PAGE; ++index) CreateButton(index);
    OnBack(handleBack);
}

void ManageModsScreen::CreateButton(int index) {
    ManageModEntry& entry = engine::Instantiate(*InstalledModEntryTemplate, ListLayoutParent.Get());
    entry.Owner().Name = fmt::format("entry_{}", index);
    OnPress(*entry.ToggleButton, [&entry] { entry.ToggleMod(); });
    OnPress(*entry.ViewDetailsButton,
            [&entry] { ModManagerScreenManager::Instance().OpenModDetailScreen(entry.Info()); });
    entries.emplace_back(&entry);
}

void ManageModsScreen::OnEnabled() {
    if (!ModManager::Instance) return ShowMods();  // in a picture
    ModManager::Instance->ReloadModMetaData();
    std::map<std::string, ModInfo> byPath = ModManager::Instance->InstalledModInfos;
    for (const ModInfo& info : AbstractServices::Instance().GetSubscribedMods()) byPath.emplace(info.FilePath, info);
    std::multimap<std::string, ModInfo> byTitle;
    for (const auto& [path, info] : byPath) {
        const std::string title = SteamWorkshopUtil::AsLine(info.TitleOrID());
        byTitle.emplace(engine::Locale::Current().SortKey(title), info);
    }
    fullListOfMods.clear();
    for (const auto& [key, info] : byTitle) fullListOfMods.push_back(info);
    ShowMods();
}

void ManageModsScreen::ShowMods() {
    const int count = static_cast<int>(fullListOfMods.size());
    startingEntryIndex = std::clamp(startingEntryIndex, 0, std::max(count - 1, 0));
    startingEntryIndex -= startingEntryIndex % NUM_ENTRIES_PER_PAGE;
    const int shown = std::min(count - startingEntryIndex, NUM_ENTRIES_PER_PAGE);
    ShowStatus(shown);
    const float columnStep = Localization::IsCurrentLanguageRTL() ? -Spacing.x : Spacing.x;
    for (int i = 0; i < NUM_ENTRIES_PER_PAGE; ++i) {
        engine::GameObject& row = entries[i]->Owner();
        const float column = shown <= ENTRIES_PER_COLUMN ? 0 : i / ENTRIES_PER_COLUMN - 0.5f;
        row.SetLocalPosition({column * columnStep, 0, -(i % ENTRIES_PER_COLUMN) * Spacing.y});
        row.SetActive(i < shown);
        if (i < shown) entries[i]->SetData(fullListOfMods[startingEntryIndex + i]);
    }
    ShowPagingButton(*PrevButton, HasPrevPage());
    ShowPagingButton(*NextButton, HasNextPage());
    LayOutGrid(shown);
}

void ManageModsScreen::ShowStatus(int shown) const {
    Localization::SetParameter("START_NUM", std::to_string(startingEntryIndex + 1), *Status);
    Localization::SetParameter("END_NUM", std::to_string(startingEntryIndex + shown), *Status);
    Localization::SetParameter("TOTAL_NUM", std::to_string(fullListOfMods.size()), *Status);
    Localization::SetTerm(shown == 0 ? "ModManager/label_noInstalledMods" : "ModManager/label_itemDisplay", *Status);
}

void ManageModsScreen::LayOutGrid(int shown) const {
    Selectable& grid = Buttons();
    const int columns = shown > ENTRIES_PER_COLUMN ? 2 : 1;
    grid.Children.clear();
    grid.ChildRowLength = 2 * columns;
    for (int row = 0; row < std::min(shown, ENTRIES_PER_COLUMN); ++row) {
        for (int i = row; i < columns * ENTRIES_PER_COLUMN; i += ENTRIES_PER_COLUMN) {
            grid.Children.emplace_back(i < shown ? entries[i]->ToggleButton.Get() : nullptr);
            grid.Children.emplace_back(i < shown ? entries[i]->ViewDetailsButton.Get() : nullptr);
        }
    }
    if (HasPrevPage() || HasNextPage()) {
        grid.Children.emplace_back(HasPrevPage() ? PrevButton.Get() : nullptr);
        grid.Children.emplace_back(HasNextPage() ? NextButton.Get() : nullptr);
        if (columns == 2) grid.Children.insert(grid.Children.end(), 2, nullptr);
    }
    MirrorRowsForLanguage(grid);
    grid.Children.push_back(BackButton);
    for (Selectable* button : grid.Children)
        if (button) button->Parent = &grid;
    grid.Init();
}

void ManageModsScreen::TurnPage(int pages) {
    ReleaseSelection();
    startingEntryIndex += pages * NUM_ENTRIES_PER_PAGE;
    ShowMods();
    SetupSelection();
    const bool goesOn = pages > 0 ? HasNextPage() : !HasPrevPage();
    QvInputManager::Instance->Select(goesOn ? NextButton : PrevButton);
}

}  // namespace game
