#pragma once

#include "engine/scene/Component.h"
#include "progress/missions/Mission.h"

namespace game {

class BombComponent;

/// Beside a `BombGenerator`, makes the round of its scene one with a bomb of these modules, which have no kind that a
/// mission could ask for.
class PrototypeBench : public engine::Component {
public:
    game::Mission Mission;  ///< gets a pool for each module
    std::vector<engine::Ptr<BombComponent>> Modules;

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(PrototypeBench, (engine::Component), (Mission, Modules), (), ())
};

}  // namespace game
