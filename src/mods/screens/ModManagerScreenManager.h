#pragma once

#include <string>

namespace game {

class MenuScreen;
struct ModInfo;

/// Decides which of the mod manager's screens comes next, and whether the last can be gone back to.
class ModManagerScreenManager {
public:
    static ModManagerScreenManager& Instance();

    void OpenInitialScreen(bool canSkipWarning) const;
    void OpenModManagerLoadingScreen() const;
    void OpenMainMenuScreen() const;
    void OpenModManualInstructionScreen() const;
    void OpenManageInstalledModsScreen() const;
    void OpenModLoadingScreenAndReturnToGame() const;
    /// Does nothing but for a local mod.
    void OpenModDetailScreen(const ModInfo& modInfo) const;
    /// Answers the screen, which is destroyed when the player has left it.
    MenuScreen& OpenErrorScreen(const std::string& errorTerm, const std::string& errorCode) const;
};

}  // namespace game
