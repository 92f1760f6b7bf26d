#pragma once

#include <deque>

#include "engine/scene/Component.h"
#include "platform/files/SaveProblems.h"

namespace engine {
class CanvasGroup;
}

namespace game {

/// A banner that tells the player of trouble with their files, one problem after another. It takes no input, outlives
/// scenes, and exists only while it has something to say.
class SaveProblemNotice : public engine::Component {
public:
    engine::Ptr<engine::CanvasGroup> Group;
    engine::Ptr<engine::GameObject> Message;
    float Seconds = 7;  ///< of real time, for each problem
    float FadeSeconds = 0.3f;

    static void Show(const SaveProblem& problem);

private:
    static inline engine::Ptr<SaveProblemNotice> instance;

    engine::Task ShowAll();

    std::deque<SaveProblem> problems;  ///< the first is on screen

    BOOST_DESCRIBE_CLASS(SaveProblemNotice, (engine::Component), (Group, Message, Seconds, FadeSeconds), (), ())
};

}  // namespace game
