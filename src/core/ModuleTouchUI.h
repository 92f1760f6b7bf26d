#pragma once

#include "menus/hud/AbstractUI.h"

namespace game {

class FloatingHoldable;

/// Base of the modules' touch overlays: screen buttons that stand in for small parts while their module has the focus.
class ModuleTouchUI : public AbstractUI {
public:
    /// Seconds from the camera's arrival to the fade-in.
    static constexpr float SHOW_DELAY_FROM_MODULE = 0;
    static constexpr float SHOW_DELAY_FROM_BOMB = 0;

    /// A hidden copy below the module; none without a template, or under other controls than touch.
    static ModuleTouchUI* CreateFor(engine::GameObject& module, const engine::GameObject* overlayTemplate);

    /// Tells a module of that bomb when the camera has arrived at it, and when another part gets the focus or the bomb
    /// is put down.
    static void FollowFocus(FloatingHoldable& bomb, const engine::Component& module, std::function<void()> arrived,
                            std::function<void()> left);

    /// Fades in once the camera rests. The module waits for that, since a hidden overlay runs no tasks.
    void ShowFor(engine::Component& module);
    void Hide();
    void CancelShowing();

private:
    engine::Task FadeInOnceCameraRests();

    engine::TaskHandle showing;

    BOOST_DESCRIBE_CLASS(ModuleTouchUI, (AbstractUI), (), (), ())
};

}  // namespace game
