#pragma once

#include "engine/scene/Component.h"

namespace game {

/// The lamp in a module's corner: dark, red for a second after a strike, green once the module is solved.
class StatusLight : public engine::Component {
public:
    engine::Ptr<engine::GameObject> InactiveLight;
    engine::Ptr<engine::GameObject> StrikeLight;
    engine::Ptr<engine::GameObject> PassLight;

    void SetPass();
    void SetInactive();
    /// A solved module keeps its green light.
    void FlashStrike();

private:
    void OnDisabled() override;

    void ShowOnly(const engine::GameObject* light);
    engine::Task Flash();

    BOOST_DESCRIBE_CLASS(StatusLight, (engine::Component), (InactiveLight, StrikeLight, PassLight), (), ())
};

}  // namespace game
