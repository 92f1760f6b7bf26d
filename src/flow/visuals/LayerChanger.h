#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Moves its object to a layer in its first frame, when whatever code adds below it is there too.
class LayerChanger : public engine::Component {
public:
    int Layer = 0;
    bool ModifyChildren = false;

private:
    void OnStarted() override { Change(Owner()); }
    void Change(engine::GameObject& object) const;

    BOOST_DESCRIBE_CLASS(LayerChanger, (engine::Component), (Layer, ModifyChildren), (), ())
};

}  // namespace game
