#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Sets `Shines` of the `Animator` beside it while the timer above it shows in the dark before a round, and nobody can
/// play yet: in red light a white wire looks red. Most players must pick the bomb up first, but tracked hands need not.
class OpeningLamp : public engine::Component {
private:
    void OnStep() override;

    BOOST_DESCRIBE_CLASS(OpeningLamp, (engine::Component), (), (), ())
};

}  // namespace game
