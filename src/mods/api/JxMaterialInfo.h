#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Names a shader of the game for each material of the renderer beside it: "Qv/Mobile/DiffuseTint" (lit and opaque),
/// "GUI/Qv 3D Text" (unlit and blended), "Qv/Outline" (a rim round the mesh) or "Qv/OutlineScanline".
class JxMaterialInfo : public engine::Component {
public:
    std::vector<std::string> ShaderNames;

    BOOST_DESCRIBE_CLASS(JxMaterialInfo, (engine::Component), (ShaderNames), (), ())
};

}  // namespace game
