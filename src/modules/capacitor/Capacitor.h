#pragma once

#include "engine/scene/Component.h"

namespace game {

/// The can on the capacitor discharge module, whole or burst.
class Capacitor : public engine::Component {
public:
    engine::Ptr<engine::GameObject> IntactCapacitor;
    engine::Ptr<engine::GameObject> ExplodedCapacitor;

    bool Intact() const { return isIntact; }
    void Explode();

private:
    bool isIntact = true;

    BOOST_DESCRIBE_CLASS(Capacitor, (engine::Component), (IntactCapacitor, ExplodedCapacitor), (), ())
};

}  // namespace game
