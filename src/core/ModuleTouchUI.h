#pragma once

#include "menus/hud/AbstractUI.h"

namespace game {

/// Base of the modules' touch overlays: screen buttons that stand in for small parts while their module has the focus.
class ModuleTouchUI : public AbstractUI {
public:
    /// Seconds from the camera's arrival to the fade-in, by where it came from.
    static constexpr float SHOW_DELAY_FROM_MODULE = 0;
    static constexpr float SHOW_DELAY_FROM_BOMB = 0;

    /// A hidden copy below the module; none without a template, or under other controls than touch.
    static ModuleTouchUI* CreateFor(engine::GameObject& module, const engine::GameObject* overlayTemplate);

    /// For the module to start, since a hidden overlay runs no tasks.
    engine::Task FadeInOnceCameraRests();

    BOOST_DESCRIBE_CLASS(ModuleTouchUI, (AbstractUI), (), (), ())
};

}  // namespace game
