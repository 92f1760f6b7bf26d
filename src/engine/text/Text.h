#pragma once

#include "engine/render/Renderer.h"
#include "engine/text/TextBlock.h"

namespace engine {

/// Words in the world. They lie on their object like print on a part: read from above (+y), with +z up. Their
/// material's colour is multiplied by `Colour`.
class Text : public Renderer, public TextBlock {
public:
    /// A coarse pattern, such as a rubber stamp's uneven ink, that is stretched over the words and multiplies them.
    TexturePtr FaceTexture;

    Text() { CastsShadow = false; }

    engine::Bounds LocalBounds() const override;
    void Submit(DrawList& list) override;

private:
    /// What the mesh was built from.
    struct Source {
        std::shared_ptr<const TextLayout> Layout;
        TextPaint Paint;
        TexturePtr FaceTexture;
        int AtlasGeneration = 0;

        bool operator==(const Source&) const = default;
    };

    void BuildMesh();

    MeshPtr mesh;
    Source shown;

    BOOST_DESCRIBE_CLASS(Text, (Renderer, TextBlock), (FaceTexture), (), ())
};

}  // namespace engine
