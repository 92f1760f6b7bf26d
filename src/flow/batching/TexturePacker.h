#pragma once

#include <map>

#include "flow/batching/TemplatePackerCommon.h"

namespace engine {
class MeshRenderer;
}

namespace game {

/// Keeps its object's mesh out of the atlases, as one must be whose texture is changed in play.
class ExcludeFromTexturePack : public engine::Component {
public:
    bool ExcludeFromRuntime = true;

    BOOST_DESCRIBE_CLASS(ExcludeFromTexturePack, (engine::Component), (ExcludeFromRuntime), (), ())
};

struct ShaderSetting {
    ShaderEnum Shader = ShaderEnum::Lit;
    int RenderQueueOffset = 0;  ///< added to the order of the packed materials
};
BOOST_DESCRIBE_STRUCT(ShaderSetting, (), (Shader, RenderQueueOffset))

/// Gathers the textures of a finished bomb into atlases, since each texture costs a draw call. The meshes and materials
/// that templates share stay as they are: the bomb gets copies, which go with it.
class TexturePacker : public engine::Component, public TemplatePackerCommon::Limits {
public:
    bool ForceSingleAtlas = false;  ///< however much the textures must shrink
    /// Plain colours are packed too, as small textures. Like all that is textured, they then have no grain.
    bool GenerateColorTextures = true;
    std::vector<ShaderSetting> ShaderSettings;

    /// Packs what is on and below its object, once.
    void Init();

private:
    /// A submesh that is to be packed.
    struct Use {
        engine::MeshRenderer* Renderer;
        std::size_t Submesh;
        engine::MaterialPtr Textured;  ///< its material, or for a plain colour a copy that has it as a texture
        bool IsPlain;
    };
    struct MatUVPair {
        engine::MaterialPtr Mat;
        engine::Atlas::Place UVs;
    };
    using Packed = std::map<engine::MaterialPtr, MatUVPair>;

    std::vector<Use> FindUses() const;
    void PackMaterials(const TemplatePackerCommon::Materials& group, Packed& result) const;
    static void Apply(const Use& use, const MatUVPair& packed);

    bool inited = false;

    BOOST_DESCRIBE_CLASS(TexturePacker, (engine::Component, TemplatePackerCommon::Limits),
                         (ForceSingleAtlas, GenerateColorTextures, ShaderSettings), (), ())
};

}  // namespace game
