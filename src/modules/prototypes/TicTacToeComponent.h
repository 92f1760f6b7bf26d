#pragma once

#include "core/BombComponent.h"

namespace game {

/// A button on each anchor, and no game yet: the buttons have no owner, so they refuse every press.
class TicTacToeComponent : public BombComponent {
public:
    std::vector<engine::Ptr<engine::GameObject>> ButtonAnchors;  ///< children of the module, row by row
    engine::Ptr<engine::GameObject> ButtonTemplate;              ///< has a `KeypadButton` on or below it

private:
    void OnStarted() override;

    BOOST_DESCRIBE_CLASS(TicTacToeComponent, (BombComponent), (ButtonAnchors, ButtonTemplate), (), ())
};

}  // namespace game
