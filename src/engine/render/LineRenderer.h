#pragma once

#include "engine/render/Renderer.h"
#include "engine/render/assets/Mesh.h"

namespace engine {

/// A ribbon through some points that always faces the camera, such as a pointer's beam.
class LineRenderer : public Renderer {
public:
    std::vector<Vec3> Points;
    bool UsesWorldSpace = true;
    float StartWidth = 0.002f, EndWidth = 0.002f;
    Color StartColour, EndColour;

    LineRenderer() { CastsShadow = false; }

    engine::Bounds LocalBounds() const override;
    void Submit(DrawList& list) override;

private:
    Vec3 LocalPoint(std::size_t index) const;

    Mesh ribbon;

    BOOST_DESCRIBE_CLASS(LineRenderer, (Renderer),
                         (Points, UsesWorldSpace, StartWidth, EndWidth, StartColour, EndColour), (), ())
};

}  // namespace engine
