#pragma once

#include <memory>
#include <set>

#include "engine/render/LevelChooser.h"
#include "engine/render/NoticeBoard.h"
#include "engine/render/gl/Canvas.h"
#include "engine/render/gl/Display.h"
#include "engine/render/gl/EffectDrawer.h"
#include "engine/render/gl/OverlayDrawer.h"

namespace engine {
class Headset;
struct HeadsetEye;
}  // namespace engine

namespace engine::gl {

/// All that lives in one OpenGL context, and the order of a frame: a headset's eyes, then the window with its cameras
/// by depth and its overlay.
class Device {
public:
    explicit Device(std::unique_ptr<Display> display);
    ~Device();

    void DrawFrame();
    Texture Screenshot();
    Texture Render(Camera& camera, glm::ivec2 size);
    void Prepare(const Mesh& mesh) { scene.Prepare(mesh); }
    bool Prepare(const Texture& texture) { return textures.Prepare(texture); }
    /// A frame does so by itself.
    void FreeUnusedTextures() { textures.EndFrame(); }

    QualityLevel Level() const;
    bool LacksCard() const { return chooser.has_value(); }
    const DrawStatistics& Statistics() const { return statistics; }

private:
    int SamplesAt(QualityLevel level) const;
    /// Whether the view, or what is looked at closely, has moved noticeably since this was last asked.
    bool HasMoved();
    /// Draws one pixel in every manner there is, since drivers finish a shader only when it is first used so.
    void Rehearse(GLuint framebuffer, QualityLevel level);
    /// The cameras that draw into a texture.
    void DrawTargets();
    /// Answers whether the headset wanted any.
    bool DrawEyes(Headset& headset);
    /// Hands the picture to the headset.
    void Submit(const Canvas& picture, const HeadsetEye& eye);
    /// With `areEyesDrawn`, a mirror needs only to copy one.
    void DrawScreen(GLuint framebuffer, bool areEyesDrawn = false);
    /// What a simulated headset's window shows over the picture of the head's camera.
    void DrawNoticesInWindow(const Destination& whole);
    /// Draws the cameras into a framebuffer of one sample, by way of one of more if the edges are to be smoothed.
    void DrawCameras(const std::vector<Camera*>& cameras, const Destination& whole, std::optional<Canvas>& smooth);
    void DrawCamera(Camera& camera, const Destination& whole);
    /// The camera's effect and its fades.
    void Finish(Camera& camera, const Destination& part);

    std::unique_ptr<Display> display;            ///< first, since all else needs its context
    std::optional<LevelChooser> chooser;         ///< in a window without a graphics card
    QualityLevel ownLevel = QualityLevel::High;  ///< for when none is asked for
    std::vector<Mat4> lastPoses;
    std::set<std::pair<QualityLevel, int>> rehearsed;  ///< with the samples
    bool isMoving = false;
    bool wasSceneDrawn = false;  ///< or else the last frame's was kept
    DrawStatistics statistics;
    Textures textures;
    SceneDrawer scene{textures, statistics};
    OverlayDrawer overlays{textures, statistics};
    std::optional<EffectDrawer> effects;  ///< made when first needed
    DrawList list;
    std::optional<Canvas> screen;  ///< where there is no window
    std::optional<Canvas> smoothScreen;
    std::optional<Canvas> eyePicture, smoothEye;  ///< used by one eye after the other, the left one last
    FramebufferHandle eyeTarget;
    NoticeBoard noticeBoard;
};

}  // namespace engine::gl
