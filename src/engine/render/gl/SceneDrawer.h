#pragma once

#include "engine/render/Graphics.h"
#include "engine/render/Lighting.h"
#include "engine/render/gl/DrawPlan.h"
#include "engine/render/gl/Shader.h"
#include "engine/render/gl/Textures.h"

namespace engine::gl {

/// Where a camera's picture goes.
struct Destination {
    GLuint Framebuffer = 0;
    glm::ivec2 Corner{0}, Size{0};
};

/// Draws what one camera sees: the key light's shadow maps if they are out of date, then the calls of the plan.
class SceneDrawer {
public:
    SceneDrawer(Textures& textures, DrawStatistics& statistics);

    /// Builds what the level needs; nothing happens while it stays the same.
    void SetLevel(QualityLevel level);
    void Prepare(const Mesh& mesh);
    void Rehearse(const Texture& distanceField, const Destination& destination);
    void Draw(const Camera& camera, const DrawList& list, const Destination& destination);

private:
    void SetShadowSize(int size);
    void Draw(const DrawList& list, const Sight& sight, const Lighting& lighting, std::optional<Color> background,
              const Destination& destination);
    void DrawShadowMap(const DrawPlan::Call& call, const Sight& key, int map);
    void SetLight(Shader& shader, const Lighting& lighting, const std::vector<ShadowView>& views) const;
    void DrawCalls();
    void Issue(const DrawPlan::Call& call);

    Textures& textures;
    DrawStatistics& statistics;
    bool isSoftware = IsSoftwareDriver();
    GeometryPool pool;
    DrawPlan plan{pool};
    bool isFine = false;
    std::optional<Shader> solid;
    Shader painted{"painted"}, shadow{"shadow"};
    TextureHandle grain, shadowMaps;
    FramebufferHandle shadowFramebuffers[DrawPlan::SHADOW_MAPS];
    int shadowSize = 0;
};

}  // namespace engine::gl
