#pragma once

namespace game {

/// The pages of the dossier.
enum class MenuPageEnum {
    SetupMenu,
    GameplayMenu,
    OptionsMenu,
    CreditsMenu,
    DemoMenu,
    SoundMenu,
    GraphicsMenu,
    AccessibilityMenu,
    FreeplayVetosMenu,
};

}  // namespace game
