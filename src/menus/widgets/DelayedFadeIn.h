#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Fades the mesh or text of its object in once it has been wanted for a while, and quickly out when it is not.
class DelayedFadeIn : public engine::Component {
public:
    float Delay = 0;  ///< seconds
    bool Visible = false;

private:
    void OnStep() override;
    void Apply() const;

    float value = 0;
    float delayValue = 0;  ///< seconds waited

    BOOST_DESCRIBE_CLASS(DelayedFadeIn, (engine::Component), (Delay, Visible), (), ())
};

}  // namespace game
