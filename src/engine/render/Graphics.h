#pragma once

#include <string>

#include "engine/render/Quality.h"
#include "engine/render/assets/Texture.h"

namespace engine {

class Camera;
class Mesh;

/// What a frame cost, the shadow map included if it was drawn anew.
struct DrawStatistics {
    int DrawCalls = 0;
    int Triangles = 0;
};

/// The graphics device. Until it is opened nothing is drawn, and everything else works as usual.
/// Opening throws when the machine cannot do it.
class Graphics {
public:
    /// A window of the screen's size, or as near to it as the desktop allows.
    static void OpenWindow(const std::string& title);
    /// Needs no display.
    static void OpenOffScreen();
    /// For a series of pictures while no device is open: keeps one for them, which draws no frames, until `Close`.
    static void PrepareForPictures();
    static void Close();
    static bool IsOpen();

    /// Draws each camera and the overlay, and shows the result.
    static void DrawFrame();
    /// The picture that `DrawFrame` would show now. Without a device, this and `Render` open one off screen for it.
    static Texture Screenshot();
    /// What one camera sees, running or not.
    static Texture Render(Camera& camera, int width, int height);

    /// Does ahead what a mesh needs before it can be drawn.
    static void Prepare(const Mesh& mesh);
    /// Sends a part of a large picture whose levels are prepared, and answers whether all of it has arrived, so that
    /// drawing it costs no more than any other. Ask in every frame, for as long as it is to stay ready.
    static bool Prepare(const Texture& texture);
    /// Whether a window is drawn without a graphics card.
    static bool LacksCard();
    /// The level that is drawn.
    static QualityLevel Level();
    /// Of the last frame or picture.
    static DrawStatistics Statistics();
};

}  // namespace engine
