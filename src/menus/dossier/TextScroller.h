#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Text;
}

namespace game {

class InteractiveObject;

/// Rolls a long text up through its box, over and over, by itself or by a stick. Lengths are in the text's own units.
class TextScroller : public engine::Component {
public:
    static constexpr float MIN_OFFSET = -0.1f;
    /// Seconds for which the text rests after the stick has moved it.
    static constexpr float PAUSE_TIME = 1;
    static constexpr float AUTO_SCROLL_SPEED = 0.1f;

    float ScrollSpeedInputScale = 0.75f;

    /// Aligned to the top of its box, which is the window.
    engine::Ptr<engine::Text> Text;
    float ScrollSpeedModifier = 1;

    /// Begins again at the top.
    void Reset();
    void HandleAnalog(InteractiveObject& part, float horizontal, float vertical);

private:
    void OnStep() override;
    void UpdateWindow() const;

    float currentScrollSpeed = 0;
    float offsetY = 0;
    float pauseTimer = 0;

    BOOST_DESCRIBE_CLASS(TextScroller, (engine::Component), (ScrollSpeedInputScale), (), ())
};

}  // namespace game
