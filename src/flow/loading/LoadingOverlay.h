#pragma once

#include "engine/time/Tween.h"

namespace game {

class PulseChildOpacity;

/// The word in the corner of a flat screen that pulses while a scene loads.
class LoadingOverlayLabel : public engine::Component {
public:
    engine::Ptr<PulseChildOpacity> ChildOpacity;

    void Enable() const;
    void Disable() const;

private:
    BOOST_DESCRIBE_CLASS(LoadingOverlayLabel, (engine::Component), (ChildOpacity), (), ())
};

/// Tells that a scene is loading, for the whole run. In a headset it shows nothing itself.
class LoadingOverlay : public engine::Component {
public:
    static inline engine::Ptr<LoadingOverlay> Instance;

    engine::Ptr<LoadingOverlayLabel> NonVRSmallLoadingLabel;

    engine::Event<void()> OnLoadingOverlayEnabled, OnLoadingOverlayDisabled;

    bool IsVisible() const { return isVisible; }
    void Enable();
    void Disable();

private:
    void OnCreated() override;

    bool isVisible = false;

    BOOST_DESCRIBE_CLASS(LoadingOverlay, (engine::Component), (NonVRSmallLoadingLabel), (), ())
};

/// Fades the images below its object, which dim what lies behind them during a load.
class LoadingOverlayImage : public engine::Component {
public:
    float DefaultFadeAlpha = 0.5f;
    float DefaultFadeTime = 0.2f;

    void FadeIn() { FadeTo(DefaultFadeAlpha, DefaultFadeTime); }
    void FadeOut() { FadeTo(0, DefaultFadeTime); }
    /// Images that end clear are deactivated.
    void FadeTo(float targetAlpha, float time);

private:
    void OnCreated() override;
    void SetAlpha(float alpha);
    void SwitchImages(bool active) const;

    float currentAlpha = 0;
    engine::Tween fade;

    BOOST_DESCRIBE_CLASS(LoadingOverlayImage, (engine::Component), (DefaultFadeAlpha, DefaultFadeTime), (), ())
};

}  // namespace game
