#pragma once

#include <boost/describe/enum.hpp>

namespace game {

/// The pages of the dossier.
BOOST_DEFINE_ENUM_CLASS(MenuPageEnum, SetupMenu, GameplayMenu, OptionsMenu, CreditsMenu, DemoMenu, SoundMenu,
                        GraphicsMenu, AccessibilityMenu, FreeplayVetosMenu)

}  // namespace game
