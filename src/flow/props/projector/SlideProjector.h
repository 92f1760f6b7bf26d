#pragma once

#include "engine/scene/Component.h"

namespace game {

class ProjectorControlsOverlay;
class ProjectorRemote;
class ProjectorScreen;

/// A slide show. It dims the current room, whose light configurations must stand in the order of `Lighting`.
class SlideProjector : public engine::Component {
public:
    enum class Lighting { RoomLit, BlankScreen, SlideShown };

    engine::Ptr<ProjectorScreen> Screen;
    engine::Ptr<ProjectorRemote> Remote;
    engine::Ptr<ProjectorControlsOverlay> ControlsOverlay;
    std::vector<engine::Ptr<engine::GameObject>> UnlockedGameplaySlides;  ///< the show, in order

    void TurnOn();
    void TurnOff();
    // These two do nothing while a slide is being changed.
    void Next();
    void Previous();

private:
    engine::Task BeginShow();
    engine::Task ShowCurrentSlide();
    engine::Task EndShow();
    bool IsAtLastSlide() const { return currentSlide >= std::ssize(UnlockedGameplaySlides) - 1; }

    int currentSlide = 0;
    bool isOn = false;
    bool changingSlides = false;

    BOOST_DESCRIBE_CLASS(SlideProjector, (engine::Component), (Screen, Remote, ControlsOverlay, UnlockedGameplaySlides),
                         (), ())
};

}  // namespace game
