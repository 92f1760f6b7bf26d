#pragma once

#include "engine/render/Graphics.h"
#include "engine/render/gl/DrawPlan.h"
#include "engine/render/gl/Shader.h"
#include "engine/render/gl/Textures.h"
#include "engine/render/light/Lighting.h"

namespace engine::gl {

/// Where a camera's picture goes.
struct Destination {
    GLuint Framebuffer = 0;
    glm::ivec2 Corner{0}, Size{0};

    bool operator==(const Destination&) const = default;
};

/// Draws what one camera sees: the key light's shadow maps if they are out of date, then the calls of the plan.
class SceneDrawer {
public:
    /// The light of a frame, and the key's views for its shadows, for both eyes at once.
    struct SharedLight {
        Lighting Light;
        std::vector<ShadowView> Views;
        bool AreShadowsDrawn = false;

        /// For all round the camera, so that nothing changes when the head turns.
        explicit SharedLight(const Camera& camera);
    };

    SceneDrawer(Textures& textures, DrawStatistics& statistics);

    /// Builds what the level needs, and keeps it for when that level comes again.
    void SetLevel(QualityLevel level, bool isMoving);
    void Prepare(const Mesh& mesh);
    void Rehearse(const Texture& distanceField, const Destination& destination);
    /// Answers false, and leaves the destination alone, when it would draw there just what it drew last.
    bool Draw(const Camera& camera, const DrawList& list, const Destination& destination);
    /// The first eye draws the shadow maps for both.
    void DrawEye(const Camera& camera, const Sight& eye, const DrawList& list, SharedLight& light,
                 const Destination& destination);
    /// For when the last picture may no longer be where it was drawn.
    void ForgetPicture() { lastSetting.reset(); }

private:
    /// All that decides a picture besides its plan and its shadows.
    struct Setting {
        Destination Place;
        const Shader* Solid;
        Mat4 ToScreen;
        Lighting Light;
        std::optional<Color> Background;
        Vec2 Scanline;

        bool operator==(const Setting&) const = default;
    };

    bool Draw(const DrawList& list, const Sight& sight, const Lighting& lighting, std::optional<Color> background,
              const Destination& destination, SharedLight* shared = nullptr);
    void DrawShadowMap(const DrawPlan::Call& call, const Sight& key, int map);
    void SetLight(Shader& shader, const Lighting& lighting, const std::vector<ShadowView>& views) const;
    void DrawCalls();
    void DrawPass(DrawPlan::Pass pass);
    void Issue(const DrawPlan::Call& call);

    Textures& textures;
    DrawStatistics& statistics;
    bool isSoftware = IsSoftwareDriver();
    GeometryPool pool;
    DrawPlan plan{pool};
    std::map<QualityLevel, Shader> solids;
    Shader* solid = nullptr;
    std::optional<Setting> lastSetting;
    double lastRenewal = 0;  ///< of all that is kept
    Shader painted{"painted"}, shadow{"shadow"};
    TextureHandle grain;
    std::map<int, ShadowMaps> shadowMapsBySize;
    const ShadowMaps* shadowMaps = nullptr;
};

}  // namespace engine::gl
