#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Renderer;
}

namespace game {

class FloatingHoldable;
class VertexColor;

/// The dark patch under something that lies on the room's shadow plane. It fades as the thing is lifted.
class AmbientOcclusion : public engine::Component {
public:
    float MaxIntensity = 1;

    void SetAmbientOcclusionSource(engine::GameObject& source);

private:
    void OnCreated() override;
    void OnLateStep() override;

    /// False when it is not to be seen.
    bool FollowSource();
    /// The source, or its mirror image when its holdable has been turned over.
    engine::Vec3 Underside() const;

    engine::Ptr<engine::GameObject> ambientOcclusionSource;
    engine::Ptr<FloatingHoldable> floatingHoldable;
    engine::Ptr<VertexColor> vertexColour;
    engine::Ptr<engine::Renderer> renderer;
    engine::Quat startingRotation = engine::NO_ROTATION;

    BOOST_DESCRIBE_CLASS(AmbientOcclusion, (engine::Component), (MaxIntensity), (), ())
};

/// Gives its object, which stands at the underside of a thing, an `AmbientOcclusion`.
class AmbientOcclusionSource : public engine::Component {
public:
    engine::Ptr<engine::GameObject> AmbientOcclusionTemplate;

private:
    void OnStarted() override;
    void OnDestroyed() override;

    engine::Ptr<engine::GameObject> occlusionParent;

    BOOST_DESCRIBE_CLASS(AmbientOcclusionSource, (engine::Component), (AmbientOcclusionTemplate), (), ())
};

}  // namespace game
