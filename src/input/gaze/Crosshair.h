#pragma once

#include "engine/physics/Physics.h"
#include "engine/render/assets/Assets.h"
#include "engine/scene/Component.h"

namespace game {

class GazeTracker;
class LaserPointer;

/// The dot that rests on what a tracker's ray hits, about as large to the eye at any distance. Over nothing it fades.
class Crosshair : public engine::Component {
public:
    enum class CrosshairModeEnum { FadeOut, Hit };

    float offsetFromObjects = 0.1f;  ///< metres towards the eye
    engine::Ptr<game::GazeTracker> GazeTracker;
    float MinScale = 0.01f;
    float MaxScale = 0.5f;  ///< ten metres away
    float FadeOutTime = 0.5f;
    engine::MaterialPtr HitMaterial;
    /// It jumps to a hit that is nearer or farther by more than this, and glides to any other.
    float MaxDistanceToLerpCrosshair = 0.2f;
    float CrosshairLerpSpeed = 10;

    /// Where one would rest.
    static std::optional<engine::RaycastHit> SurfaceAlong(const engine::Ray& ray);

    CrosshairModeEnum Mode() const { return currentRenderMode; }

protected:
    void OnLateStep() override;

private:
    void OnCreated() override;
    void OnDisabled() override;
    void Place(const engine::GameObject& eye);
    void SetMode(CrosshairModeEnum mode);
    void SetAlpha(float alpha) const;

    float lastHitDistance = 0.5f;
    float currentDistance = 0;
    CrosshairModeEnum currentRenderMode = CrosshairModeEnum::FadeOut;

    BOOST_DESCRIBE_CLASS(Crosshair, (engine::Component),
                         (offsetFromObjects, GazeTracker, MinScale, MaxScale, FadeOutTime, HitMaterial,
                          MaxDistanceToLerpCrosshair, CrosshairLerpSpeed),
                         (), ())
};

/// A remote's crosshair, at which its laser ends.
class ThreeDOFCrosshair : public Crosshair {
public:
    engine::Ptr<game::LaserPointer> LaserPointer;

private:
    void OnLateStep() override;

    BOOST_DESCRIBE_CLASS(ThreeDOFCrosshair, (Crosshair), (LaserPointer), (), ())
};

}  // namespace game
