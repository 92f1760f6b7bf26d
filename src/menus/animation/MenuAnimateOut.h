#pragma once

#include "menus/animation/MenuAnimation.h"

namespace game {

/// Fades out all that can fade on and below its object.
class MenuAnimateOutFadeChildren : public MenuAnimateOutBase {
    engine::Tween Begin(float seconds) override;

    BOOST_DESCRIBE_CLASS(MenuAnimateOutFadeChildren, (MenuAnimateOutBase), (), (), ())
};

/// Slides its object away, and leaves it there.
class MenuAnimateOutLocalPositionDefaultEase : public MenuAnimateOutBase {
public:
    engine::Vec3 RelativeEndPosition{0, 6.4f, 0};

private:
    engine::Tween Begin(float seconds) override;

    BOOST_DESCRIBE_CLASS(MenuAnimateOutLocalPositionDefaultEase, (MenuAnimateOutBase), (RelativeEndPosition), (), ())
};

/// Shrinks its object to nothing.
class MenuAnimateOutLocalScaleDefaultEase : public MenuAnimateOutBase {
    engine::Tween Begin(float seconds) override;

    BOOST_DESCRIBE_CLASS(MenuAnimateOutLocalScaleDefaultEase, (MenuAnimateOutBase), (), (), ())
};

}  // namespace game
