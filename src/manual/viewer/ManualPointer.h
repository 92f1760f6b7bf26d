#pragma once

#include <optional>

#include "engine/math/Math.h"

namespace game {

class InteractiveManual;

/// The mouse in the page viewer. Pointing selects; the wheel scrolls the grid and zooms a page; a click opens a page,
/// turns it at its edges, or works a sign; a drag pans; a right click goes back.
class ManualPointer {
public:
    /// Whether the mouse did anything in this frame.
    static bool IsInUse();
    static bool GoesBack();

    /// Once a frame. Going back is left to the caller, who has other buttons for it too.
    void Step(InteractiveManual& manual);
    /// A press that began before this is no click.
    void Forget() { press.reset(); }

private:
    struct Press {
        engine::Vec2 Origin;
        bool HasTravelled = false;
    };

    /// Follows the left button; true when a click has just ended.
    bool ReadClick();
    void StepGrid(InteractiveManual& manual, bool isClick);
    void StepPages(InteractiveManual& manual, bool isClick);

    std::optional<Press> press;
    float notches = 0;  ///< a touchpad scrolls by fractions
};

}  // namespace game
