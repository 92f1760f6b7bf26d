#pragma once

#include "menus/animation/MenuAnimation.h"

namespace game {

/// Fades all that can fade on and below its object in from nothing, each to the alpha that it has.
class MenuAnimateInFadeChildren : public MenuAnimateInBase {
public:
    bool OverrideTargetAlpha = false;
    float OverrideTargetAlphaValue = 0;

private:
    engine::Tween Begin(float seconds) override;

    BOOST_DESCRIBE_CLASS(MenuAnimateInFadeChildren, (MenuAnimateInBase),
                         (OverrideTargetAlpha, OverrideTargetAlphaValue), (), ())
};

/// Slides its object in to where it is.
class MenuAnimateInLocalPositionDefaultEase : public MenuAnimateInBase {
public:
    engine::Vec3 RelativeStartPosition{0, 6.4f, 0};
    /// Slides it to where it was created instead.
    bool AlwaysAnimateFromInitialPosition = false;

private:
    engine::Tween Begin(float seconds) override;
    void OnCreated() override { startingLocalPosition = Owner().LocalPosition(); }

    engine::Vec3 startingLocalPosition{0};

    BOOST_DESCRIBE_CLASS(MenuAnimateInLocalPositionDefaultEase, (MenuAnimateInBase),
                         (RelativeStartPosition, AlwaysAnimateFromInitialPosition), (), ())
};

/// Turns its object in about one of its axes.
class MenuAnimateInLocalRotation : public MenuAnimateInBase {
public:
    enum class Axis { x, y, z };
    BOOST_DESCRIBE_NESTED_ENUM(Axis, x, y, z)

    Axis TargetAxis = Axis::x;
    float StartRotation = 0;  ///< degrees

private:
    engine::Tween Begin(float seconds) override;

    BOOST_DESCRIBE_CLASS(MenuAnimateInLocalRotation, (MenuAnimateInBase), (TargetAxis, StartRotation), (), ())
};

/// Grows its object from a speck. The object is inactive during the delay.
class MenuAnimateInLocalScaleDefaultEase : public MenuAnimateInBase {
    engine::Tween Begin(float seconds) override;

    BOOST_DESCRIBE_CLASS(MenuAnimateInLocalScaleDefaultEase, (MenuAnimateInBase), (), (), ())
};

}  // namespace game
