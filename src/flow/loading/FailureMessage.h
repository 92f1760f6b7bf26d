#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Fills the screen with why the game can't go on. The next press ends the run.
class FailureMessage : public engine::Component {
public:
    /// Off until a player's run sets it: nobody reads what a test or a headless run shows.
    static inline bool HasReader = false;

    engine::Ptr<engine::GameObject> Message;

    /// False when it can't be shown.
    static bool Show(const std::string& reason);

private:
    void OnStep() override;

    BOOST_DESCRIBE_CLASS(FailureMessage, (engine::Component), (Message), (), ())
};

}  // namespace game
