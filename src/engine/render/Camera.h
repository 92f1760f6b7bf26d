#pragma once

#include "engine/math/Shapes.h"
#include "engine/render/Enlisted.h"
#include "engine/render/assets/Assets.h"

namespace engine {

class Overlay;

/// Looks along its object's z. Cameras that share a picture draw in the order of their depths. All that they
/// reckon holds without a display too. Places on the screen are pixels from the lower left corner.
class Camera : public Component, public Enlisted<Camera> {
public:
    float FieldOfView = 60;  ///< degrees from bottom to top
    /// Above 0, it sees this many metres above and below its middle, without perspective.
    float OrthographicSize = 0;
    float Near = 0.05f, Far = 50;
    int LayerMask = ~0;  ///< a bit for each layer that it sees
    float Depth = 0;
    bool IsMain = true;
    /// It draws on the monitor beside a headset, in an even light of its own, and never for the player's eyes.
    bool IsForMonitor = false;
    /// Off, it draws over what the cameras before it drew.
    bool ClearsColour = true;
    Color Background = BLACK;
    Rect Viewport{{0, 0}, {1, 1}};  ///< its part of the screen, from 0 to 1
    /// With one, it draws into this texture instead of the screen.
    TexturePtr Target;

    /// Raised when it has drawn, for what is to lie over its picture.
    Event<void(Overlay&)> OnRendered;

    /// The running main camera that was enabled last; none when there is none.
    static Camera* Main();

    /// Its part of the screen or of its target, in pixels.
    Rect PixelRect() const;
    float Aspect() const;
    Mat4 ViewMatrix() const;
    Mat4 ProjectionMatrix(float aspect) const;

    /// Begins on the near plane.
    Ray ScreenPointToRay(Vec2 pixel) const;
    Ray ViewportPointToRay(Vec2 point) const;
    /// In all three, z is the distance in front of the camera, in metres.
    Vec3 WorldToScreenPoint(Vec3 world) const;
    Vec3 WorldToViewportPoint(Vec3 world) const;
    Vec3 ViewportToWorldPoint(Vec3 point) const;
    /// Half the width and height of what it sees at a distance.
    Vec2 HalfViewAt(float distance) const;

private:
    void OnEnabled() override { Enlist(); }
    void OnDisabled() override { Delist(); }

    BOOST_DESCRIBE_CLASS(Camera, (Component),
                         (FieldOfView, OrthographicSize, Near, Far, LayerMask, Depth, IsMain, ClearsColour, Background,
                          Viewport, IsForMonitor),
                         (), ())
};

}  // namespace engine
