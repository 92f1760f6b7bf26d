#pragma once

#include "engine/scene/Component.h"
#include "progress/missions/GeneratorSetting.h"

namespace game {

class Bomb;
class BombGenerator;

/// A bomb outside a round, for pictures, descriptions and tests. It is built at this object, and is switched on in
/// its first frame, after its modules have started.
class SampleBomb : public engine::Component {
public:
    GeneratorSetting Setting;
    int Seed = 0;
    int Strikes = 0;
    bool StartsTimer = false;

    engine::Ptr<game::Bomb> Bomb;

    /// A new generator like a round's, with what modules expect to find in the scene.
    static BombGenerator& CreateGenerator();
    /// A bomb at the origin, as a round gets it: started in the next frame, and not yet activated.
    static game::Bomb& Build(BombGenerator& generator, const GeneratorSetting& setting, int seed);

private:
    void OnCreated() override;
    void OnStep() override;

    BOOST_DESCRIBE_CLASS(SampleBomb, (engine::Component), (Setting, Seed, Strikes, StartsTimer), (), ())
};

}  // namespace game
