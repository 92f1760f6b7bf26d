#pragma once

#include <boost/describe/enum.hpp>

#include "engine/scene/Component.h"

namespace game {

BOOST_DEFINE_ENUM_CLASS(VertAnchor, Top, Middle, Bottom)
BOOST_DEFINE_ENUM_CLASS(HorizAnchor, Left, Center, Right)

/// Base of the head-up objects that follow the shape of the screen. In their parent's space the screen is 1 high, with
/// its middle at the origin. Sizes of the screen are in pixels.
class ScreenFittedObject : public engine::Component {
public:
    /// How much wider than high the screen is, in its heights.
    static float ExtraWidth(int width, int height) { return static_cast<float>(width - height) / height; }

protected:
    void OnStarted() override;

    virtual void OnResolutionChange(int width, int height) { Position(width, height); }
    virtual void Position(int width, int height) = 0;

private:
    /// Notices a window that is resized.
    void OnLateStep() override;

    engine::Vec2 screenSize{0};

    BOOST_DESCRIBE_CLASS(ScreenFittedObject, (engine::Component), (), (), ())
};

/// Has its origin on an edge, in a corner or in the middle of the screen.
class AnchoredHUDObject : public ScreenFittedObject {
public:
    VertAnchor VerticalAnchor = VertAnchor::Top;
    HorizAnchor HorizontalAnchor = HorizAnchor::Left;
    bool RespectPlatformTitleSafe = false;

protected:
    void OnStarted() override;
    void Position(int width, int height) override;

    BOOST_DESCRIBE_CLASS(AnchoredHUDObject, (ScreenFittedObject),
                         (VerticalAnchor, HorizontalAnchor, RespectPlatformTitleSafe), (), ())
};

/// Lies against an edge of the screen, as thick as the band there in which the mouse turns the view.
class SizedAndAnchoredHUDObject : public ScreenFittedObject {
public:
    VertAnchor VerticalAnchor = VertAnchor::Top;
    HorizAnchor HorizontalAnchor = HorizAnchor::Left;

protected:
    void OnResolutionChange(int width, int height) override;
    /// The y scale counts as its thickness, at whichever edge.
    virtual void Scale(int width, int height);
    void Position(int width, int height) override;

    BOOST_DESCRIBE_CLASS(SizedAndAnchoredHUDObject, (ScreenFittedObject), (VerticalAnchor, HorizontalAnchor), (), ())
};

/// Is scaled to the width of the screen.
class StretchWidth : public ScreenFittedObject {
protected:
    void Position(int width, int height) override;

    BOOST_DESCRIBE_CLASS(StretchWidth, (ScreenFittedObject), (), (), ())
};

}  // namespace game
