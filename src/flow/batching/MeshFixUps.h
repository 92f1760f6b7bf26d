#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Has all of its object's mesh show the colour at the centre of the texture.
class ForceCenteredUVs : public engine::Component {
public:
    void PrintExistingUVS();

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(ForceCenteredUVs, (engine::Component), (PrintExistingUVS), (), ())
};

/// Turns its object's mesh inside out.
class InvertNormals : public engine::Component {
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(InvertNormals, (engine::Component), (), (), ())
};

}  // namespace game
