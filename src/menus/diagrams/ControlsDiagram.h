#pragma once

#include "engine/scene/Component.h"

namespace game {

class ChildTransparency;
class ControlsTutorialScreen;
class TemplateOverride;

/// The drawing of one device, and the marks on it. Any of them may be absent.
class ControlsDiagramGraphics : public engine::Component {
public:
    engine::OptionalPtr<ChildTransparency> BaseGraphic, Select, ChangeSelection, Deselect, Rotate, Inspect;

    BOOST_DESCRIBE_CLASS(ControlsDiagramGraphics, (engine::Component),
                         (BaseGraphic, Select, ChangeSelection, Deselect, Rotate, Inspect), (), ())
};

/// Shows the player's device beside the tutorial, with what the present step needs marked on it. A device that has no
/// drawing gets no diagram.
class ControlsDiagram : public engine::Component {
public:
    engine::OptionalPtr<ControlsTutorialScreen> Screen;
    float FadeInDuration = 0.75f;
    float FadeOutDuration = 0.2f;
    engine::Ptr<TemplateOverride> GraphicsTemplateOverride;
    bool Disabled = false;  ///< everything fades out

    void Pause() { paused = true; }
    void Resume() { paused = false; }

private:
    void OnCreated() override { TakeDrawing(); }
    void OnLateStep() override;

    /// Hides all of a drawing that is new.
    void TakeDrawing();
    void Fade(ChildTransparency* part, bool isShown) const;

    engine::Ptr<ControlsDiagramGraphics> graphics;
    bool paused = false;

    BOOST_DESCRIBE_CLASS(ControlsDiagram, (engine::Component),
                         (Screen, FadeInDuration, FadeOutDuration, GraphicsTemplateOverride, Disabled), (), ())
};

}  // namespace game
