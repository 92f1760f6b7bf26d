#pragma once

#include "engine/render/Renderer.h"
#include "rules/Direction.h"

namespace game {

/// Four arrows on a background, of which the one for the current direction fades in and the others fade out.
class FourWayDirectionHUD : public engine::Component {
public:
    engine::Ptr<engine::Renderer> Background, UpIndicator, DownIndicator, LeftIndicator, RightIndicator;
    float FadeSpeed = 1;  ///< alpha a second
    float FullAlpha = 0.75f;

    bool Visible = false;
    /// `None` leaves the arrows as they are.
    game::Direction Direction = game::Direction::Up;

private:
    void OnStarted() override;
    void OnStep() override;

    void Fade(engine::Renderer& part, bool in) const;

    BOOST_DESCRIBE_CLASS(FourWayDirectionHUD, (engine::Component),
                         (Background, UpIndicator, DownIndicator, LeftIndicator, RightIndicator, FadeSpeed, FullAlpha,
                          Visible),
                         (), ())
};

}  // namespace game
