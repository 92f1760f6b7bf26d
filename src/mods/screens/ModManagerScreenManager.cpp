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

template <class Screen>
Screen& Preloaded(ScreenType screen) {
    return dynamic_cast<Screen&>(*engine::Ptr(MenuManager::Instance->LoadScreen(screen)));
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
    Preloaded<ModDetailScreen>(ScreenType::ModDetail).SetData(modInfo);
    PushOver(ScreenType::ModDetail);
}

MenuScreen& ModManagerScreenManager::OpenErrorScreen(const std::string& errorTerm, const std::string& errorCode) const {
    auto& screen = Preloaded<ModManagerErrorScreen>(ScreenType::ModManagerErrorScreen);
    screen.SetData(errorTerm, errorCode);
    PushOver(ScreenType::ModManagerErrorScreen);
    return screen;
}

}  // namespace game
