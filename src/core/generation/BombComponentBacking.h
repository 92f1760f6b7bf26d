#pragma once

#include "engine/scene/Component.h"

namespace game {

/// The piece of casing behind one slot: flat, or a deep well for a module whose parts sink into the case.
class BombComponentBacking : public engine::Component {
public:
    enum class BackingType { Normal, Deep };

    engine::Ptr<engine::GameObject> BackingNormal;
    engine::Ptr<engine::GameObject> BackingDeep;

    BackingType CurrentBacking() const { return currentBacking; }
    void SetCurrentBacking(BackingType type);

private:
    void OnStarted() override { SetCurrentBacking(currentBacking); }

    BackingType currentBacking = BackingType::Normal;

    BOOST_DESCRIBE_CLASS(BombComponentBacking, (engine::Component), (BackingNormal, BackingDeep), (), ())
};

}  // namespace game
