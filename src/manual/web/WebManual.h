#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Button;
class Canvas;
class RectTransform;
class WebView;
}  // namespace engine

namespace game {

class WebManualButton;

/// The manual on a phone: a list of chapters, and the packaged web page scrolled to the one that is chosen. It loads
/// the page when it is created, and is active only while it is being read.
class WebManual : public engine::Component {
public:
    engine::Ptr<engine::RectTransform> landscapeWebViewRect, portraitWebViewRect, offWebViewRect;
    engine::Ptr<engine::GameObject> WebViewBackground;
    engine::Ptr<engine::Button> BackButton;
    engine::Ptr<WebManualButton> templateButton;  ///< its parent has a `GridLayoutGroup`
    engine::Ptr<engine::Canvas> TOCScaler;
    engine::Ptr<engine::GameObject> TableOfContents;
    bool EnableTOC = false;  ///< off, it opens at the page
    engine::Vec2 landscapeResolution{1918, 888}, portraitResolution{888, 1918};
    engine::Vec2 landscapeButtonSize{600, 104}, portraitButtonSize{420, 156};

    void EnterInGameManualMode();
    /// Tells the setup state.
    void ExitInGameManualMode();
    void ShowTableOfContents();
    void ShowManual();

private:
    void OnCreated() override;
    void OnStep() override { FollowOrientation(); }

    void CreateContentsButtons();
    void FollowOrientation();
    void ArrangeChapters(engine::Vec2 buttonSize);
    engine::Task ShowOnceScriptsHaveRun();
    void ShowChapter(const std::string& anchor);
    void GoBack();

    engine::Ptr<engine::WebView> manualWebView;
    std::vector<engine::Ptr<WebManualButton>> tableOfContentsButtons;
    bool isWebviewActive = false;

    BOOST_DESCRIBE_CLASS(WebManual, (engine::Component),
                         (landscapeWebViewRect, portraitWebViewRect, offWebViewRect, WebViewBackground, BackButton,
                          templateButton, TOCScaler, TableOfContents, EnableTOC, landscapeResolution,
                          portraitResolution, landscapeButtonSize, portraitButtonSize),
                         (), ())
};

}  // namespace game
