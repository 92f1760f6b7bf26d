#include "flow/batching/TemplatePackerCommon.h"

#include "engine/Engine.h"
#include "engine/log/Console.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/Texture.h"

namespace game {
namespace {

using engine::Material;
using engine::MaterialPtr;

int LongerSide(const engine::Texture& texture) {
    return std::max(texture.Width(), texture.Height());
}

/// What is left of an atlas. Oblong textures are laid in strips, until a square one comes; from then on each texture
/// counts as the square of its longer side.
class AtlasBudget {
public:
    explicit AtlasBudget(int side) : area(std::int64_t{side} * side), strips(side) {}

    bool Take(const engine::Texture& texture) {
        laysStrips &= texture.Width() != texture.Height();
        std::int64_t& left = laysStrips ? strips : area;
        const std::int64_t longer = LongerSide(texture);
        const std::int64_t cost = laysStrips ? std::min(texture.Width(), texture.Height()) : longer * longer;
        if (cost > left) return false;
        left -= cost;
        return true;
    }

private:
    std::int64_t area;
    std::int64_t strips;
    bool laysStrips = true;
};

}  // namespace

ShaderEnum TemplatePackerCommon::ShaderOf(const Material& material) {
    if (material.Blend == engine::Blending::Additive) return ShaderEnum::Additive;
    if (material.Blend == engine::Blending::Transparent) return ShaderEnum::Transparent;
    return material.IsUnlit ? ShaderEnum::Unlit : ShaderEnum::Lit;
}

bool TemplatePackerCommon::AreAlike(const Material& a, const Material& b) {
    const auto finish = [](const Material& m) {
        return std::tie(m.Roughness, m.Metalness, m.Glow, m.Emission, m.Wears, m.Blend, m.IsUnlit, m.IsTwoSided,
                        m.IsAlwaysOnTop, m.RenderOrder, m.Outline, m.IsScanline);
    };
    return finish(a) == finish(b);
}

bool TemplatePackerCommon::ShouldSkipMaterial(const Material& material, const engine::GameObject& go,
                                              bool skipNoTexture, const Limits& limits) {
    const engine::TexturePtr& texture = material.Texture;
    if (std::ranges::count(limits.IgnoredShaders, ShaderOf(material))) return true;
    // The colour of these is read for more than the surface.
    if (material.BlendsTo || material.Halo > 0) return true;
    if (!texture) return skipNoTexture || material.Pattern || material.IsWood;
    if (texture->IsDistanceField() || std::ranges::count(limits.IgnoredTextures, texture)) return true;

    const char* reason = nullptr;
    if (material.Colour != engine::WHITE)
        reason =
            "the main colour is not the generated texture colour. Consider baking the colour into the texture or "
            "excluding this game object from texture packing with the ExcludeFromTexturePack script.";
    else if (LongerSide(*texture) > limits.MaxAtlasSize)
        reason = "the texture is greater than the max atlas size.";
    if (reason)
        engine::Console::Warning(fmt::format("Skipping material {} of game object {} because it has a texture, but {}",
                                             material.Name, go.Name, reason));
    return reason;
}

std::vector<TemplatePackerCommon::Materials> TemplatePackerCommon::BundleMaterials(Materials materials,
                                                                                   int maxAtlasSize) {
    std::ranges::stable_sort(materials, {}, [](const MaterialPtr& material) {
        const engine::Texture& texture = *material->Texture;
        return std::pair(texture.Width() != texture.Height(), -LongerSide(texture));
    });
    std::vector<Materials> groups;
    while (!materials.empty()) {
        Materials& group = groups.emplace_back();
        Materials rest;
        AtlasBudget budget(maxAtlasSize);
        for (const MaterialPtr& material : materials) {
            const bool isPaidFor = std::ranges::count(group, material->Texture, &Material::Texture);
            const bool fits = isPaidFor || budget.Take(*material->Texture) || group.empty();
            (fits ? group : rest).push_back(material);
        }
        materials = std::move(rest);
    }
    return groups;
}

}  // namespace game
