#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Names the shaders that an object's materials get back after loading.
class JxMaterialInfo : public engine::Component {
public:
    std::vector<std::string> ShaderNames;

    BOOST_DESCRIBE_CLASS(JxMaterialInfo, (engine::Component), (ShaderNames), (), ())
};

}  // namespace game
