#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Renderer;
class Text;
}  // namespace engine

namespace game {

class MenuAnimateInBase;
class PulseChildOpacity;

/// What the title shows round its logo: nothing while the game loads, then the night and the prompt.
class TitleScreen : public engine::Component {
public:
    /// The prompt's local height on a flat screen.
    static constexpr float PROMPT_POSITION_Y_TOUCH = -0.13f;

    float TextFadeTime = 1;
    float SkySphereFadeInTime = 2;
    engine::Ptr<engine::Text> LoadingText;  ///< in a headset, which has no overlay
    engine::Ptr<PulseChildOpacity> ContinueText;
    /// One of the two shows: the first where the player has to fetch the manual.
    engine::Ptr<engine::GameObject> ManualVersion_RequiredText, ManualVersion_NoRequiredText;
    engine::Ptr<engine::GameObject> ManualWebsiteText;
    engine::Ptr<MenuAnimateInBase> MenuObjects, ControlsIcons;
    engine::Ptr<MenuAnimateInBase> VRCalloutOjbects;  ///< on a flat screen only
    engine::Ptr<engine::Renderer> SkySphere;
    engine::Ptr<engine::GameObject> ProfileHUDTemplate;

    void HideContinueObjects() const;
    void Initialize() const;
    /// The loading text goes first.
    void FadeToContinueObjects();
    void ShowContinueObjects();

private:
    BOOST_DESCRIBE_CLASS(TitleScreen, (engine::Component),
                         (TextFadeTime, SkySphereFadeInTime, LoadingText, ContinueText, ManualVersion_RequiredText,
                          ManualVersion_NoRequiredText, ManualWebsiteText, MenuObjects, ControlsIcons, VRCalloutOjbects,
                          SkySphere, ProfileHUDTemplate),
                         (), ())
};

/// The logo that stands still, for a monitor beside a headset.
class StaticLogoScreen : public engine::Component {
public:
    engine::Ptr<engine::GameObject> ManualWebsiteText;

private:
    void OnStarted() override { ManualWebsiteText->SetActive(true); }

    BOOST_DESCRIBE_CLASS(StaticLogoScreen, (engine::Component), (ManualWebsiteText), (), ())
};

}  // namespace game
