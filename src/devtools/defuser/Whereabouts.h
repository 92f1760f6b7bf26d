#pragma once

#include <string>

#include "flow/SceneManager.h"

namespace game {

class MenuScreen;

/// Where the game is at this moment, for those who find their way through it. Any of it may be asked in any scene.
class Whereabouts {
public:
    static bool IsIn(SceneManager::State state);
    /// "null" in a scene without states.
    static std::string NameOfState();
    /// Scene, state, and the screen that has the input.
    static std::string Describe();

    /// Between two states or scenes.
    static bool IsFading();
    static bool IsTitleListening();
    /// On whichever stack it is. None while the screens move.
    static MenuScreen* ScreenWithInput();
    static bool IsInManual();
    /// In the setup room, and free to pick something up.
    static bool IsAtSetupTable();
    static bool AreLightsOn();
};

}  // namespace game
