#pragma once

#include "engine/render/Renderer.h"

namespace engine {

/// Shows a mesh. Disabled, it still gives its object a shape for whoever asks.
class MeshRenderer : public Renderer {
public:
    MeshPtr Mesh;  ///< shared with other objects

    /// The mesh to change for this object alone: copied when it is first asked for, and gone with the renderer.
    engine::Mesh& OwnMesh();

    engine::Bounds LocalBounds() const override;
    std::optional<float> DistanceAlong(const Ray& ray) const override;
    void Submit(DrawList& list) override;

private:
    MeshPtr ownMesh;

    BOOST_DESCRIBE_CLASS(MeshRenderer, (Renderer), (Mesh), (), ())
};

}  // namespace engine
