#pragma once

#include "engine/text/Text.h"

namespace game {

class LED;

/// Tells what the highlighted control of the freeplay device does, and lights the lamp beside that control.
class FreeplayScreen : public engine::Component {
public:
    enum class State { Start, Time, Modules, Needy, Hardcore, ModsOnly };

    engine::Ptr<engine::Text> ScreenText;
    engine::Ptr<LED> TimeLED;
    engine::Ptr<LED> ModuleCountLED;
    engine::Ptr<LED> NeedyLED;
    engine::Ptr<LED> HardcoreLED;

    State CurrentState() const { return currentState; }
    void SetCurrentState(State state);
    void UpdateText();
    /// The kinds of module that the player has ruled out, a line each.
    static std::string GetVetosString();

private:
    void OnCreated() override { UpdateText(); }
    void OnStep() override;

    State currentState = State::Start;
    std::string shownVetos;

    BOOST_DESCRIBE_CLASS(FreeplayScreen, (engine::Component),
                         (ScreenText, TimeLED, ModuleCountLED, NeedyLED, HardcoreLED), (), ())
};

}  // namespace game
