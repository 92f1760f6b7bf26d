#pragma once

#include "engine/scene/Component.h"

namespace game {

class DelayedFadeIn;

/// The hints beside the projector's remote. One kind shows at a time, after a delay of its own.
class ProjectorControlsOverlay : public engine::Component {
public:
    enum class OverlayState { None, SelectToStart, DeselectToEnd, NextSlide, ChangeSelection, SelectToStartExtraDelay };
    using Hints = std::vector<engine::Ptr<DelayedFadeIn>>;

    // In seconds.
    float SelectToStartDelay = 0;
    float SelectToStartExtraDelay = 0;
    float DeselectToEndDelay = 0;
    float NextSlideDelay = 0;
    float ChangeSelectionDelay = 0;
    Hints SelectToStart;
    Hints DeselectToEnd;
    Hints NextSlide;
    Hints ChangeSelection;

    OverlayState State() const { return state; }
    void SetState(OverlayState newState);

private:
    OverlayState state = OverlayState::None;

    BOOST_DESCRIBE_CLASS(ProjectorControlsOverlay, (engine::Component),
                         (SelectToStartDelay, SelectToStartExtraDelay, DeselectToEndDelay, NextSlideDelay,
                          ChangeSelectionDelay, SelectToStart, DeselectToEnd, NextSlide, ChangeSelection),
                         (), ())
};

}  // namespace game
