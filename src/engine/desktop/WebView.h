#pragma once

#include "engine/scene/Component.h"

namespace engine {

class RectTransform;

/// A browser's page in a rectangle of a canvas. Its object has a `RectTransform`, and it begins hidden.
class WebView : public Component {
public:
    bool IsZoomEnabled = false;
    /// The page's own viewport line counts, instead of the device's width.
    bool UsesWideViewport = false;
    /// While it shows, the system's back button asks `OnShouldClose`.
    bool HandlesBackButton = false;

    /// False refuses. Otherwise, and when nobody listens, the view is destroyed.
    Event<bool()> OnShouldClose;

    /// The address of one of the game's `Resources`.
    virtual std::string AddressOfPackagedFile(const std::string& name) const = 0;
    virtual void Load(const std::string& address) = 0;
    /// Nobody waits for its result.
    virtual void EvaluateJavaScript(const std::string& script) = 0;
    virtual void Show() = 0;
    virtual void Hide() = 0;
    /// Takes the place of that rectangle, which has the same parent.
    virtual void SetFrame(const RectTransform& frame) = 0;

    BOOST_DESCRIBE_CLASS(WebView, (Component), (), (), ())
};

}  // namespace engine
