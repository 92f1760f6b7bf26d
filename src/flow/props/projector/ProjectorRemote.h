#pragma once

#include "core/interaction/InteractiveObject.h"

namespace game {

class Selectable;
class SlideProjector;

/// Works the projector: entering it starts the show, its button steps through the slides, and leaving it ends the show.
class ProjectorRemote : public InteractiveObject {
public:
    engine::Ptr<Selectable> NextButton;
    engine::Ptr<SlideProjector> Projector;

    // What the hints do the next time that the remote is selected.
    bool ShowChangeSelectionNext = false;
    bool DelayOverlay = false;

private:
    void OnCreated() override;
    void OnStarted() override;

    void ShowOverlay();
    void HideOverlay(const Selectable* newSelectable);
    bool HideChangeSelectionHint();
    bool StartShow();
    bool EndShow();
    bool NextSlide();
    bool HandleButtonDirection(InteractiveObject& button, Direction direction);

    BOOST_DESCRIBE_CLASS(ProjectorRemote, (InteractiveObject), (NextButton, Projector), (), ())
};

}  // namespace game
