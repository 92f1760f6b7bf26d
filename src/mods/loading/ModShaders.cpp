#include "mods/loading/ModShaders.h"

#include "engine/Engine.h"
#include "engine/render/Renderer.h"
#include "engine/render/assets/Material.h"
#include "mods/api/JxMaterialInfo.h"

namespace game::ModShaders {
namespace {

using engine::Blending;

struct Shader {
    std::string_view Name;
    Blending Blend;
    bool IsUnlit = false, IsOutline = false, IsScanline = false;
};

/// The first stands in for an unknown one.
constexpr Shader SHADERS[] = {
    {"Qv/Mobile/DiffuseTint", Blending::Opaque},
    {"GUI/Qv 3D Text", Blending::Transparent, /*IsUnlit=*/true},
    {"Qv/Outline", Blending::Opaque, /*IsUnlit=*/true, /*IsOutline=*/true},
    {"Qv/OutlineScanline", Blending::Transparent, /*IsUnlit=*/true, /*IsOutline=*/true, /*IsScanline=*/true},
};
constexpr float USUAL_OUTLINE = 0.004f;

/// A copy, since the material may be the game's.
engine::MaterialPtr WithShader(const engine::Material& original, const std::string& name,
                               const engine::Logger& logger) {
    const Shader* shader = std::ranges::find(SHADERS, name, &Shader::Name);
    if (shader == std::end(SHADERS)) {
        logger.Debug("[{0}] Shader specified by JxMaterialInfo not found. Falling back to DiffuseTint.", original.Name);
        shader = SHADERS;
    }
    const engine::MaterialPtr material = original.Copy();
    material->Blend = shader->Blend;
    material->IsUnlit = shader->IsUnlit;
    material->IsScanline = shader->IsScanline;
    material->Outline = !shader->IsOutline ? 0 : original.Outline > 0 ? original.Outline : USUAL_OUTLINE;
    return material;
}

}  // namespace

void ReplaceShaders(engine::GameObject& root, const engine::Logger& logger) {
    logger.Info("Replacing shaders...");
    for (const JxMaterialInfo* info : root.GetComponentsInChildren<JxMaterialInfo>(engine::Search::WithInactive)) {
        auto* renderer = info->GetComponent<engine::Renderer>();
        for (std::size_t i = 0; renderer && i < std::min(renderer->Materials.size(), info->ShaderNames.size()); ++i) {
            if (engine::MaterialPtr& material = renderer->Materials[i])
                material = WithShader(*material, info->ShaderNames[i], logger);
            else
                logger.Debug("Material is null for renderer: {0}", renderer->Name());
        }
    }
}

}  // namespace game::ModShaders
