#pragma once

#include "core/BombComponent.h"

namespace game {

/// Fills a module slot with a surface for widgets.
class WidgetComponent : public BombComponent {
public:
    engine::Ptr<engine::GameObject> WidgetArea;

    BOOST_DESCRIBE_CLASS(WidgetComponent, (BombComponent), (WidgetArea), (), ())
};

}  // namespace game
