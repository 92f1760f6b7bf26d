#pragma once

#include "engine/headset/SimulatedHeadset.h"

namespace game {

/// What the defuser wears. Throws unless it is a simulated headset: nothing can move a real one.
inline engine::SimulatedHeadset& WornHeadset() {
    engine::SimulatedHeadset* headset = engine::SimulatedHeadset::Current();
    if (!headset) throw std::logic_error("The defuser can only wear a simulated headset");
    return *headset;
}

}  // namespace game
