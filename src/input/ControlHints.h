#pragma once

#include <bitset>

#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
}

namespace game {

/// One line at the foot of the screen for a newcomer who hesitates in a round: how to do the next thing that they have
/// not yet done in this run, with the controls that they have in hand. Whoever knows the way never sees it. Before
/// the countdown, it tells those who have never solved a module that there is a manual.
class ControlHints : public engine::Component {
public:
    engine::Ptr<engine::CanvasGroup> Panel;
    engine::Ptr<engine::GameObject> Line;
    float Patience = 2;  ///< seconds before a hint shows
    float FadeSeconds = 0.25f;

private:
    enum Lesson { MANUAL, PICK_UP, TURN, FOCUS, STEP_BACK, PUT_DOWN, LESSONS };
    enum class Place { Elsewhere, AtTable, AtBomb, AtModule };

    void OnStep() override;

    static Place CurrentPlace();
    void NoteProgress(Place now);
    Lesson NextLesson() const;
    std::string WantedTerm() const;
    void FadeTo(const std::string& term);

    std::bitset<LESSONS> learned;
    Place place = Place::Elsewhere;
    double quietUntil = 0;
    std::string shownTerm;

    BOOST_DESCRIBE_CLASS(ControlHints, (engine::Component), (Panel, Line, Patience, FadeSeconds), (), ())
};

}  // namespace game
