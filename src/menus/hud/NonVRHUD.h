#pragma once

#include "menus/widgets/ChildTransparency.h"

namespace game {

/// The bars and arrows at the edges of the screen which tell that the mouse can turn the view there. The mouse
/// controls say how much of each is wanted, and it eases there.
class NonVRHUD : public engine::Component {
public:
    float FadeInDuration = 0.75f;  ///< seconds from 0 to 1
    float FadeOutDuration = 0.2f;
    /// Any of them may be absent.
    engine::Ptr<ChildTransparency> TopBar, TopArrow, BottomBar, BottomArrow, LeftBar, LeftArrow, RightBar, RightArrow;

    float TopBarValue = 0, TopArrowValue = 0, BottomBarValue = 0, BottomArrowValue = 0;
    float LeftBarValue = 0, LeftArrowValue = 0, RightBarValue = 0, RightArrowValue = 0;

    void Pause() { paused = true; }
    void Resume() { paused = false; }

private:
    void OnStarted() override;
    void OnLateStep() override;

    void FadeTo(ChildTransparency* part, float target) const;

    bool paused = false;

    BOOST_DESCRIBE_CLASS(NonVRHUD, (engine::Component),
                         (FadeInDuration, FadeOutDuration, TopBar, TopArrow, BottomBar, BottomArrow, LeftBar, LeftArrow,
                          RightBar, RightArrow),
                         (), ())
};

}  // namespace game
