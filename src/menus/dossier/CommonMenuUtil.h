#pragma once

namespace game {

/// The actions that several menus share. Each serves as an interact handler.
class CommonMenuUtil {
public:
    /// Fades out and quits.
    static bool ReturnToLauncher();
    static bool RestartDemo();
    static bool Back();
    static bool ResetRoom();
    static bool ChangeUser();
};

}  // namespace game
