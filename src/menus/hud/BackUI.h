#pragma once

#include "engine/ui/Button.h"
#include "menus/hud/AbstractUI.h"

namespace game {

/// The button that takes the player one step back: out of a module, or from holding something.
class BackUI : public AbstractUI {
public:
    engine::Ptr<engine::Button> Back;

    engine::Event<void()> OnBack;

private:
    void OnStarted() override;

    BOOST_DESCRIBE_CLASS(BackUI, (AbstractUI), (Back), (), ())
};

}  // namespace game
