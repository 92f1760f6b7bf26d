#include "mods/screens/ModManagerScreenManager.h"

#include "menus/screens/MenuManager.h"
#include "mods/screens/ModDetailScreen.h"

namespace game {
namespace {

using ScreenType = MenuManager::ScreenType;

void SwapIn(ScreenType screen) {
    MenuManager::Instance->TransitionToScreen(screen, MenuManager::TransitionType::Swap);
}

void PushOver(ScreenType screen) {
    MenuManager::Instance->TransitionToScreen(screen, MenuManager::TransitionType::PushAndReplace);
}

}  // namespace

ModManagerScreenManager& ModManagerScreenManager::Instance() {
    static ModManagerScreenManager instance;
    return instance;
}

void ModManagerScreenManager::OpenInitialScreen(bool canSkipWarning) const {
    SwapIn(canSkipWarning ? ScreenType::ModManagerLoadingScreen : ScreenType::ModWarningScreen);
}

void ModManagerScreenManager::OpenModManagerLoadingScreen() const {
    SwapIn(ScreenType::ModManagerLoadingScreen);
}

void ModManagerScreenManager::OpenMainMenuScreen() const {
    SwapIn(ScreenType::ModManagerMainMenu);
}

void ModManagerScreenManager::OpenModManualInstructionScreen() const {
    SwapIn(ScreenType::ModManagerManualInstructionScreen);
}

void ModManagerScreenManager::OpenManageInstalledModsScreen() const {
    PushOver(ScreenType::ManageInstalledMods);
}

void ModManagerScreenManager::OpenModLoadingScreenAndReturnToGame() const {
    PushOver(ScreenType::ModLoadingScreen);
}

void ModManagerScreenManager::OpenModDetailScreen(const ModInfo& modInfo) const {
    if (modInfo.ModSource != ModSourceEnum::Local) return;
    dynamic_cast<ModDetailScreen&>(*engine::Ptr(MenuManager::Instance->LoadScreen(ScreenType::ModDetail)))
        .SetData(modInfo);
    PushOver(ScreenType::ModDetail);
}

}  // namespace game
