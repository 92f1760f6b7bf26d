#pragma once

#include "engine/scene/Component.h"

namespace game {

/// The row of lamps that counts a module's finished stages. It makes its lamps itself, along its z axis.
class StageIndicatorBar : public engine::Component {
public:
    int NumStages = 0;
    std::vector<engine::Ptr<engine::GameObject>> LED_Off;
    std::vector<engine::Ptr<engine::GameObject>> LED_On;

    /// Lights the first so many lamps.
    void SetStage(int stage);

private:
    void OnCreated() override;

    engine::GameObject* MakeLamp(const engine::GameObject& lampTemplate, const char* kind, int index) const;

    BOOST_DESCRIBE_CLASS(StageIndicatorBar, (engine::Component), (NumStages), (), ())
};

}  // namespace game
