#pragma once

#include <optional>

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "input/gamepad/DefuserActions.h"

namespace game {

/// A panel on the screen with a few buttons, of which the player takes one: by pointer, finger, keyboard or gamepad.
/// It reads the devices itself and keeps real time, so it works while the game stands still.
class ChoicePanel : public engine::Component {
public:
    /// In the order in which the keys go through them; inactive ones are passed over.
    std::vector<engine::Ptr<engine::Button>> Buttons;
    /// What Escape and a pad's cancel and menu buttons stand for; with none they do nothing.
    engine::Ptr<engine::Button> CancelButton;
    engine::Color Colour;        ///< of a button
    engine::Color MarkedColour;  ///< of the one that Return would take
    float FadeSeconds = 0.15f;
    /// Until it answers. A press that was still meant for the bomb must not dismiss it.
    float DeafSeconds = 0;

    bool IsOpen() const { return isOpen; }
    const engine::Button* Marked() const { return marked; }
    void Cancel() { chosen = CancelButton; }

protected:
    void OnCreated() override;

    void Open(engine::Button& first);
    /// It has closed, and is fading. This comes after the frame's steps, so no control scheme sees the same press.
    virtual void OnChosen(const engine::Button& button) = 0;

private:
    struct Actions : DefuserActions {
        Actions();
    };

    void OnLateStep() override;

    void Fade();
    void ReadDevices();
    void Mark(engine::Button& button);
    void MoveMark(int step);

    Actions actions;
    engine::Ptr<engine::CanvasGroup> group;
    engine::Ptr<engine::Button> marked;
    engine::Ptr<engine::Button> chosen;
    bool isOpen = false;
    double openedAt = 0;
    engine::Vec2 lastPush{0};

    BOOST_DESCRIBE_CLASS(ChoicePanel, (engine::Component),
                         (Buttons, CancelButton, Colour, MarkedColour, FadeSeconds, DeafSeconds), (), ())
};

}  // namespace game
