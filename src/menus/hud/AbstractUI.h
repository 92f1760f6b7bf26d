#pragma once

#include "engine/ui/Canvas.h"

namespace game {

/// A panel on the screen that fades in and out: the back button, the rotation arrows, a module's touch overlay.
class AbstractUI : public engine::Component {
public:
    engine::Ptr<engine::GameObject> Content;  ///< grows a little as the panel appears
    engine::Ptr<engine::CanvasGroup> CanvasGroup;

    /// Activates the panel; its buttons answer once it is fully there. Does nothing while it is shown or appearing.
    void FadeIn();
    /// Deactivates it in the end. Does nothing while it is hidden or going.
    void FadeOut();
    void SetShown(bool shown) { shown ? FadeIn() : FadeOut(); }
    /// Leaves it as it is now, ready for either fade.
    void CancelTweens();

protected:
    bool IsFadingOrFadedOut() const { return fade == Fade::Out; }

private:
    enum class Fade { None, In, Out };

    void FadeAlpha(float from, float to, float seconds, std::function<void()> complete);

    Fade fade = Fade::None;

    BOOST_DESCRIBE_CLASS(AbstractUI, (engine::Component), (Content, CanvasGroup), (), ())
};

}  // namespace game
