#pragma once

#include "engine/render/Renderer.h"

namespace game {

/// Moves its object in the order of drawing, so that a menu in front covers the one behind.
class RenderQueueOffeset : public engine::Component {
public:
    int Offset = 0;
    int TemporaryOffset = 0;  ///< on top of the authored one; shows in the same frame

private:
    void OnCreated() override;
    void OnLateStep() override;

    engine::Ptr<engine::Renderer> renderer;
    int baseRenderQueue = 0;

    BOOST_DESCRIBE_CLASS(RenderQueueOffeset, (engine::Component), (Offset), (), ())
};

/// Marks an object that the menus give no `RenderQueueOffeset`, nor anything below it.
class ExcludeFromRenderQueueOffset : public engine::Component {
    BOOST_DESCRIBE_CLASS(ExcludeFromRenderQueueOffset, (engine::Component), (), (), ())
};

/// Marks an object whose `RenderOrder` was chosen by hand.
class SortingLayerExposed : public engine::Component {
    BOOST_DESCRIBE_CLASS(SortingLayerExposed, (engine::Component), (), (), ())
};

}  // namespace game
