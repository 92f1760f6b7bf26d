#pragma once

#include "engine/scene/Component.h"

namespace game {

class ChildTransparency;

/// Fades the `ChildTransparency` beside it towards shown or hidden, and has its collider count only while shown.
class FadeOnOff : public engine::Component {
public:
    float FadeSpeed = 10;  ///< alpha per second

    bool Visible() const { return visible; }
    void SetVisible(bool value);
    /// Jumps to the end of the fade.
    void UpdateImmediate();
    void Pause() { paused = true; }
    void Resume() { paused = false; }

private:
    void OnCreated() override;
    void OnStep() override;

    ChildTransparency& Children() const;

    bool visible = true;
    bool paused = false;
    engine::Ptr<engine::Component> collider;

    BOOST_DESCRIBE_CLASS(FadeOnOff, (engine::Component), (FadeSpeed), (), ())
};

}  // namespace game
