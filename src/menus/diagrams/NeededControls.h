#pragma once

#include "menus/tutorials/ControlsTutorialScreen.h"

namespace game {

/// What a step of the tutorial needs of the player's device.
struct NeededControls {
    bool Select = false, ChangeSelection = false, Deselect = false, Rotate = false;

    static constexpr NeededControls In(ControlsTutorialScreen::State state) {
        using State = ControlsTutorialScreen::State;
        switch (state) {
            case State::SelectBomb: return {.Select = true};
            case State::CutWire:
            case State::PlacingNewBomb:
            case State::SelectNewBombB:
            case State::PressButton: return {.Select = true, .ChangeSelection = true};
            case State::SelectNewBombA:
            case State::PressButtonDeselectWires:
            case State::DeselectAndFinish: return {.Deselect = true};
            case State::Rotate: return {.Rotate = true};
            case State::Waiting:
            case State::Inspect: break;
        }
        return {};
    }
};

}  // namespace game
