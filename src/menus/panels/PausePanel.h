#pragma once

#include "menus/panels/ChoicePanel.h"

namespace game {

/// Stops the round and hides the bomb, so that a pause is no time to think; from here one goes on, starts over or
/// quits. It also tells where the manual is.
class PausePanel : public ChoicePanel {
public:
    engine::Ptr<engine::Button> Resume;
    engine::Ptr<engine::Button> StartOver;
    engine::Ptr<engine::Button> Quit;
    engine::Ptr<engine::GameObject> ManualPlace;  ///< the label that tells where the manual lies

    void Show();

private:
    void OnDisabled() override { Unfreeze(); }
    void OnChosen(const engine::Button& button) override;

    void Freeze();
    void Unfreeze();

    std::optional<float> timeScaleBefore;  ///< while the round is stopped

    BOOST_DESCRIBE_CLASS(PausePanel, (ChoicePanel), (Resume, StartOver, Quit, ManualPlace), (), ())
};

}  // namespace game
