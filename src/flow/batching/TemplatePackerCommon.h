#pragma once

#include <boost/describe.hpp>
#include <functional>

#include "engine/render/assets/Atlas.h"
#include "engine/scene/Component.h"

namespace game {

/// The ways in which a material is drawn, as far as packing tells them apart.
BOOST_DEFINE_ENUM_CLASS(ShaderEnum, Lit, Unlit, Transparent, Additive)

/// What may be packed, and what goes into one atlas.
class TemplatePackerCommon {
public:
    using Materials = std::vector<engine::MaterialPtr>;

    struct Limits {
        int MaxAtlasSize = 4096;  ///< the longest side of an atlas, and of a texture in it
        std::vector<ShaderEnum> IgnoredShaders;
        std::vector<engine::TexturePtr> IgnoredTextures;
    };

    static ShaderEnum ShaderOf(const engine::Material& material);
    /// They differ in nothing but colour and texture, so that one material can stand for both.
    static bool AreAlike(const engine::Material& a, const engine::Material& b);
    /// Warns of the reasons that an author would want to know; `go` is the object that shows the material.
    static bool ShouldSkipMaterial(const engine::Material& material, const engine::GameObject& go, bool skipNoTexture,
                                   const Limits& limits);
    /// Splits textured materials into groups, of which each should fit an atlas.
    static std::vector<Materials> BundleMaterials(Materials materials, int maxAtlasSize);
};
BOOST_DESCRIBE_STRUCT(TemplatePackerCommon::Limits, (), (MaxAtlasSize, IgnoredShaders, IgnoredTextures))

}  // namespace game
