#include "mods/screens/ModManagerScreens.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/text/Text.h"
#include "flow/SceneManager.h"
#include "input/QvInputManager.h"
#include "menus/screens/MenuManager.h"
#include "mods/screens/ModManagerHoldable.h"
#include "mods/screens/ModManagerScreenManager.h"
#include "mods/screens/ModManagerState.h"
#include "mods/screens/SteamWorkshopUtil.h"
#include "platform/localization/Localization.h"

namespace game {
namespace {

const engine::Logger modScreenLog("MenuScreen");

/// In characters: what the card holds in its smallest type.
constexpr std::size_t LONGEST_ERROR_CODE = 500;

const char* TermOfStatus(const ModManager::LoadingStatus& status) {
    using enum ModManager::LoadingStatus::State;
    if (status.CurrentState == Disabling) return "ModManager/status_disablingMods";
    if (status.CurrentState == BuildingManual) return "ModManager/status_buildingManual";
    if (status.CurrentState == LoadComplete) return "ModManager/status_modLoadingComplete";
    return status.CurrentModType == ModSourceEnum::Local ? "ModManager/status_loadingLocalMods"
                                                         : "ModManager/status_loadingSteamMods";
}

void ShowUnlessEmpty(engine::Text& text, const std::string& words) {
    text.Content = SteamWorkshopUtil::AsLine(words);
    text.Owner().SetActive(!words.empty());
}

}  // namespace

ENGINE_REGISTER(ModWarningScreen);
ENGINE_REGISTER(ModManagerLoadingScreen);
ENGINE_REGISTER(ModManagerMainMenuScreen);
ENGINE_REGISTER(ModManagerErrorScreen);
ENGINE_REGISTER(ModManagerManualInstructionScreen);
ENGINE_REGISTER(ModLoadingScreen);

void ModButtonScreen::OnBack(Action action) {
    back = std::move(action);
    ButtonScreen::OnBack(back);
}

// With nothing in hand Escape asks for the dossier, and there is none here.
void ModButtonScreen::OnStep() {
    ButtonScreen::OnStep();
    const bool isEscape = engine::Input::WentDown(engine::Key::Escape) && QvInputManager::Instance->MenuHotkeyDown();
    if (isEscape && selectionActive && back) back();
}

void ModWarningScreen::OnCreated() {
    OnPress(*EnableModsButton, EnableMods);
    OnPress(*DisableModsButton, [this] { DisableMods(); });
    OnBack([this] { DisableMods(); });
}

void ModWarningScreen::EnableMods() {
    modScreenLog.Info("EnableMods");
    ModManager::Instance->EnableMods();
    ModManagerScreenManager::Instance().OpenModManagerLoadingScreen();
}

void ModWarningScreen::DisableMods() {
    modScreenLog.Info("DisableMods");
    ModManager::Instance->DisableMods();
    ParentMenuManager().PopScreen([] { SceneManager::Instance->ModManagerState->ExitToSetupState(); });
}

void ModManagerLoadingScreen::EnterScreenComplete() {
    Localization::SetTerm("ModManager/status_modManagerLoadComplete", *LoadingText);
    StartTask([]() -> engine::Task {
        co_await engine::Seconds(1);
        ModManagerScreenManager::Instance().OpenMainMenuScreen();
    });
}

void ModManagerMainMenuScreen::OnCreated() {
    OnPress(*ManageModsButton, [] {
        modScreenLog.Info("HandleManageMods");
        ModManagerScreenManager::Instance().OpenManageInstalledModsScreen();
    });
    OnPress(*ReturnToGameButton, [] {
        modScreenLog.Info("HandleReturnToGame");
        ModManagerScreenManager::Instance().OpenModLoadingScreenAndReturnToGame();
    });
    ManageModsButton->OnHighlight.Add(this,
                                      [this] { SetDescriptionBoxTerm("ModManager/label_manageModsDescription"); });
    ReturnToGameButton->OnHighlight.Add(
        this, [this] { SetDescriptionBoxTerm("ModManager/label_closeModManagerDescription"); });
    SteamWorkshopBrowserButton->Owner().SetActive(false);
    SetDescriptionBoxTerm("");
}

void ModManagerMainMenuScreen::OnEnabled() {
    if (!ModManager::Instance) return;  // in a picture
    const ModManager& mods = *ModManager::Instance;
    const auto isOn = [&mods](const auto& installed) { return mods.IsModEnabled(installed.first); };
    Localization::SetParameter("TOTAL_NUM", std::to_string(mods.InstalledModInfos.size()), *SummaryText);
    Localization::SetParameter("ON_NUM", std::to_string(std::ranges::count_if(mods.InstalledModInfos, isOn)),
                               *SummaryText);
    Localization::SetTerm("ModManager/label_summary", *SummaryText);
}

void ModManagerMainMenuScreen::SetDescriptionBoxTerm(const std::string& term) const {
    if (!term.empty()) Localization::SetTerm(term, *DescriptionText);
    DescriptionBox->SetActive(!term.empty());
}

void ModManagerErrorScreen::OnCreated() {
    const auto handleBack = [this] { ParentMenuManager().PopScreen(); };
    OnPress(*BackButton, handleBack);
    OnBack(handleBack);
}

void ModManagerErrorScreen::SetData(const std::string& errorTerm, const std::string& errorCode) const {
    Localization::SetTerm(errorTerm, *ErrorText);
    ErrorCode->Content = SteamWorkshopUtil::Shortened(errorCode, LONGEST_ERROR_CODE);
}

void ModManagerManualInstructionScreen::OnCreated() {
    OnPress(*OpenManualFolderButton, ModManagerHoldable::OpenModManualFolder);
    OnPress(*ContinueButton, [this] {
        ReleaseSelection();
        ModManagerState::ReturnToSetupState();
    });
}

void ModLoadingScreen::OnEnabled() {
    for (const auto& part : {LoadingText, RestartWarningText, ProgressBar}) part->SetActive(false);
    for (const auto& line : {ModNameText, FilePathText}) line->Owner().SetActive(false);
}

void ModLoadingScreen::EnterScreenComplete() {
    ModManager::Instance->OnLoadingStatusChange.Add(this, &ModLoadingScreen::UpdateText);
    SceneManager::Instance->ModManagerState->ExitToSetupState();
}

void ModLoadingScreen::UpdateText(const ModManager::LoadingStatus& status) {
    RestartWarningText->SetActive(ModManager::Instance->HaveModsEverBeenUnloaded);
    LoadingText->SetActive(true);
    Localization::SetParameter("CURRENT_NUM", std::to_string(status.CurrentItemNum), *LoadingText);
    Localization::SetParameter("TOTAL_NUM", std::to_string(status.TotalItemNum), *LoadingText);
    Localization::SetTerm(TermOfStatus(status), *LoadingText);
    ShowUnlessEmpty(*ModNameText, status.CurrentModName);
    ShowUnlessEmpty(*FilePathText, status.CurrentFileName);
    ProgressBar->SetActive(true);
    ProgressBar->SetLocalScale(
        {status.TotalItemNum > 0 ? (status.CurrentItemNum - 0.5f) / status.TotalItemNum : 1, 1, 1});
}

}  // namespace game
