#pragma once

#include <optional>

#include "input/pointer/PointerControls.h"
#include "input/pointer/TouchRotation.h"

namespace game {

class TouchInputCapture;

/// One finger plays the game: what it rests on lights up, a tap works it, a drag turns the held object. Parts that can
/// be held answer as the finger comes down, all others as it lifts.
class TouchControls : public PointerControls {
public:
    engine::Ptr<TouchInputCapture> inputCapture;
    game::TouchRotation TouchRotation{*this};

    /// None on a device without a touch screen.
    static TouchControls* Find();

    void HandleBackButtonPress() override;
    // The arrows on the screen: each asks for a quarter turn.
    void HandleRotateUpPressed() { TiltBy(90); }
    void HandleRotateDownPressed() { TiltBy(-90); }
    void HandleRotateLeftPressed() { TouchRotation.SetRemaining({.Yaw = 90}); }
    void HandleRotateRightPressed() { TouchRotation.SetRemaining({.Yaw = -90}); }
    void HandleRollLeftPressed() { HandleRotateRightPressed(); }
    void HandleRollRightPressed() { HandleRotateLeftPressed(); }
    static void SetZoom(float zoomLevel, bool zoomHeld);

private:
    /// From the finger's coming down to its lifting.
    struct Press {
        engine::Vec2 Origin;
        engine::Ptr<Selectable> First;
        bool StartedOnLeaf;  ///< then it never turns the held object
        bool HasTravelled = false;
        bool IsDragging = false;
    };

    void OnCreated() override;
    void OnStep() override;

    void FollowFinger();
    void TurnHeldObject();
    void BeginPress(const Pick& pick);
    void EndPress();
    void HandleSystemBackButton();
    void TiltBy(float degrees);
    /// Does that, and takes the zoom of the grid into which it leads.
    static void WithZoom(const std::function<void()>& move);

    std::optional<Press> press;
    engine::Vec2 position{0};  ///< the last that was on the screen

    BOOST_DESCRIBE_CLASS(TouchControls, (PointerControls), (inputCapture), (), ())
};

}  // namespace game
