#include "engine/render/gl/SceneDrawer.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/render/Camera.h"
#include "engine/render/Sight.h"
#include "engine/render/assets/MeshRecipes.h"
#include "engine/time/Time.h"

namespace engine::gl {
namespace {

/// A software driver sorts triangles on one core and fills them on all others, but only what has been flushed: handed
/// over in parts of this size, both go on at once.
constexpr std::size_t SOFTWARE_CALL_CORNERS = 15'000;
/// Where the eye of a camera without perspective stands, for gloss.
constexpr float FAR_AWAY = 1000;
constexpr int SHADOW_SIZE = 2048, LOW_SHADOW_SIZE = 1024;
/// How far from a surface its shadow is looked up, in texels of the map.
constexpr float SHADOW_LIFT = 1.0f;
constexpr float SHADOW_SLOPE_BIAS = 1.2f, SHADOW_DEPTH_BIAS = 3;
/// When a machine wakes or changes its console, a card's driver may lose what the card itself has drawn, and tells
/// nobody.
constexpr double LONGEST_KEPT_SECONDS = 1;
/// By quality level.
constexpr std::pair<const char*, const char*> SOLID_SHADERS[] = {
    {"plain", "plain"}, {"plain", "soft"}, {"fine", "fine"}};

void SetSpot(Shader& shader, const std::string& name, const Lighting::Spot& spot) {
    shader.Set(name + ".place", spot.Place);
    shader.Set(name + ".direction", spot.Direction);
    shader.Set(name + ".light", spot.Light);
    shader.Set(name + ".rim", std::cos(glm::radians(spot.Cone / 2)));
}

void SetLamps(Shader& shader, const std::vector<Lighting::Lamp>& lamps) {
    std::vector<Vec4> places;
    std::vector<Vec3> lights;
    for (const Lighting::Lamp& lamp : lamps) {
        places.emplace_back(lamp.Place, 1 / (lamp.Range * lamp.Range));
        lights.push_back(lamp.Light);
    }
    shader.Set("lampCount", static_cast<int>(lamps.size()));
    shader.Set("lampPlaces", places);
    shader.Set("lampLights", lights);
}

Sight SightOf(const Camera& camera, glm::ivec2 size) {
    const GameObject& head = camera.Owner();
    const Vec4 eye = camera.OrthographicSize > 0 ? Vec4(-head.Forward(), 0) : Vec4(head.Position(), 1);
    return {camera.ProjectionMatrix(static_cast<float>(size.x) / size.y) * camera.ViewMatrix(), eye, camera.LayerMask};
}

std::optional<Color> BackgroundOf(const Camera& camera) {
    return camera.ClearsColour ? std::optional(camera.Background) : std::nullopt;
}

Vec2 ScanlineIn(const Destination& destination) {
    const float lowerEdge = 1 - Material::ScanlineOffset * (1 + Material::ScanlineHeight);
    return {destination.Corner.y + lowerEdge * destination.Size.y,
            std::max(Material::ScanlineHeight * destination.Size.y, 1.0f)};
}

void Clear(std::optional<Color> background, const Destination& destination) {
    const auto [framebuffer, corner, size] = destination;
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glViewport(corner.x, corner.y, size.x, size.y);
    glScissor(corner.x, corner.y, size.x, size.y);
    glEnable(GL_SCISSOR_TEST);
    if (background) glClearColor(background->R, background->G, background->B, background->A);
    glClear(GL_DEPTH_BUFFER_BIT | (background ? GL_COLOR_BUFFER_BIT : 0));
    glDisable(GL_SCISSOR_TEST);
}

}  // namespace

SceneDrawer::SceneDrawer(Textures& textures, DrawStatistics& statistics) : textures(textures), statistics(statistics) {}

void SceneDrawer::SetLevel(QualityLevel level, bool isMoving) {
    const int shadowSize = level == QualityLevel::Low ? LOW_SHADOW_SIZE : SHADOW_SIZE;
    const ShadowMaps& maps = shadowMapsBySize.try_emplace(shadowSize, shadowSize).first->second;
    if (std::exchange(shadowMaps, &maps) != &maps) plan.ForgetShadows();
    maps.Use();

    // The steps in a shadow's edge show only while it stands still, and then there is time to soften them.
    if (level == QualityLevel::Low && !isMoving) level = QualityLevel::Medium;
    const auto [vertexName, fragmentName] = SOLID_SHADERS[static_cast<int>(level)];
    const auto [entry, isNew] = solids.try_emplace(level, vertexName, fragmentName);
    solid = &entry->second;
    if (isNew && level == QualityLevel::High) {
        Bind(Unit::Grain, grain);
        Upload(*Texture::Get("models/grain.png"));
        SetSampling(GL_LINEAR_MIPMAP_LINEAR, GL_LINEAR, GL_REPEAT);
    }
}

void SceneDrawer::Prepare(const Mesh& mesh) {
    for (int i = 0; i < std::ssize(mesh.Submeshes()); ++i) pool.EntryOf(mesh, i).Shape.SimplifyShadow(mesh);
}

void SceneDrawer::Rehearse(const Texture& distanceField, const Destination& destination) {
    const MeshPtr quad = MeshRecipes::Quad(Vec2(1));
    const Material plain;
    const MaterialPtr unlit = Material::Unlit(WHITE), clear = Material::Unlit(WHITE, Blending::Transparent);
    const DrawList list{.Items = {{.Mesh = quad.get(), .Material = &plain, .CastsShadow = true},
                                  {.Mesh = quad.get(), .Material = unlit.get()},
                                  {.Mesh = quad.get(), .Material = clear.get()},
                                  {.Mesh = quad.get(), .Material = clear.get(), .Texture = &distanceField}}};
    const Sight sight(Mat4(1), Vec4(-FORWARD, 0), ~0);
    Lighting lighting;
    lighting.Key = {-FORWARD, FORWARD, Vec3(1)};
    ForgetPicture();
    Draw(list, sight, lighting, BLACK, destination);
    plan.ForgetShadows();
}

bool SceneDrawer::Draw(const Camera& camera, const DrawList& list, const Destination& destination) {
    const Sight sight = SightOf(camera, destination.Size);
    const Lighting lighting = camera.IsForMonitor ? Lighting{.Up = Vec3(1), .Down = Vec3(1)} : Lighting::Gather(sight);
    return Draw(list, sight, lighting, BackgroundOf(camera), destination);
}

SceneDrawer::SharedLight::SharedLight(const Camera& camera) {
    const Vec3 head = camera.Owner().Position();
    const Sight around(glm::translate(glm::scale(Mat4(1), Vec3(1 / camera.Far)), -head), Vec4(head, 1),
                       camera.LayerMask);
    Light = Lighting::Gather(around);
    Views = Light.ShadowViews(around);
}

void SceneDrawer::DrawEye(const Camera& camera, const Sight& eye, const DrawList& list, SharedLight& light,
                          const Destination& destination) {
    ForgetPicture();
    Draw(list, eye, light.Light, BackgroundOf(camera), destination, &light);
    ForgetPicture();
}

bool SceneDrawer::Draw(const DrawList& list, const Sight& sight, const Lighting& lighting,
                       std::optional<Color> background, const Destination& destination, SharedLight* shared) {
    if (!isSoftware && Time::RealNow() - lastRenewal >= LONGEST_KEPT_SECONDS) {
        lastRenewal = Time::RealNow();
        ForgetPicture();
        plan.ForgetShadows();
    }
    std::vector<ShadowView> views = shared ? shared->Views : lighting.ShadowViews(sight);
    const std::optional<Sight> focus = views.size() > 1 ? std::optional(views.back().View) : std::nullopt;
    plan.Begin(focus ? &*focus : nullptr);
    plan.PlanCamera(list, sight, isSoftware ? SOFTWARE_CALL_CORNERS : SIZE_MAX);
    if (const std::optional<Bounds> seen = shared ? std::nullopt : plan.SeenInFocus(sight))
        views.back() = views.back().NarrowedTo(*seen, sight);
    const bool needsShadow = lighting.Key.Light != Vec3(0) && !plan.Calls().empty() &&
                             !(shared && std::exchange(shared->AreShadowsDrawn, true));
    std::optional<DrawPlan::Call> shadowCalls[ShadowMaps::COUNT];
    for (int map = 0; needsShadow && map < std::ssize(views); ++map)
        shadowCalls[map] = plan.PlanShadow(list, views[map].View, map);

    const bool isScanning =
        std::ranges::any_of(list.Items, [](const DrawItem& item) { return item.Material->IsScanline; });
    const Setting setting{destination, solid,      sight.ToScreen(),
                          lighting,    background, isScanning ? ScanlineIn(destination) : Vec2(0, 1)};
    if (std::exchange(lastSetting, setting) == setting && plan.ShowsTheSame() && !shadowCalls[0] && !shadowCalls[1])
        return false;
    pool.Send(plan.Corners());

    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glDepthMask(GL_TRUE);
    glDisable(GL_BLEND);
    for (int map = 0; map < ShadowMaps::COUNT; ++map)
        if (shadowCalls[map]) DrawShadowMap(*shadowCalls[map], views[map].View, map);

    Clear(background, destination);
    for (Shader* shader : {solid, &painted}) {
        shader->Use();
        shader->Set("toScreen", sight.ToScreen());
        shader->Set("eye", Vec3(sight.Eye()) * (sight.Eye().w > 0 ? 1 : FAR_AWAY));
        shader->Set("scanline", setting.Scanline);
        SetLight(*shader, lighting, views);
    }
    DrawCalls();
    return true;
}

void SceneDrawer::DrawShadowMap(const DrawPlan::Call& call, const Sight& key, int map) {
    shadowMaps->BeginDrawing(map);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(SHADOW_SLOPE_BIAS, SHADOW_DEPTH_BIAS);
    shadow.Use();
    shadow.Set("toScreen", key.ToScreen());
    Issue(call);
    glDisable(GL_POLYGON_OFFSET_FILL);
}

void SceneDrawer::SetLight(Shader& shader, const Lighting& lighting, const std::vector<ShadowView>& views) const {
    const Mat4 toMap = glm::scale(glm::translate(Mat4(1), Vec3(0.5f)), Vec3(0.5f));
    shader.Set("toShadow", toMap * views.front().View.ToScreen());
    shader.Set("toFocusShadow", toMap * views.back().View.ToScreen());
    shader.Set("shadowFrom", lighting.Key.Place);
    shader.Set("shadowLifts", Vec2(views.front().Spread, views.back().Spread) * (SHADOW_LIFT / shadowMaps->Size()));
    SetSpot(shader, "key", lighting.Key);
    SetSpot(shader, "fill", lighting.Fill);
    SetSpot(shader, "third", lighting.Third);
    SetLamps(shader, lighting.Lamps);
    shader.Set("up", lighting.Up);
    shader.Set("down", lighting.Down);
    shader.Set("door", lighting.Door);
    shader.Set("toDoor", lighting.ToDoor);
    shader.Set("exposure", lighting.Exposure);
}

void SceneDrawer::DrawCalls() {
    DrawPass(DrawPlan::Pass::Solid);
    DrawPass(DrawPlan::Pass::Painted);
    // Their depth first, so that a fading solid does not show its own inside.
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    DrawPass(DrawPlan::Pass::Fading);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);

    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glEnable(GL_BLEND);
    glDepthMask(GL_FALSE);
    DrawPass(DrawPlan::Pass::Fading);
    DrawPass(DrawPlan::Pass::Blended);
    glDepthMask(GL_TRUE);
}

void SceneDrawer::DrawPass(DrawPlan::Pass pass) {
    const bool isSolid = pass == DrawPlan::Pass::Solid;
    for (const DrawPlan::Call& call : plan.Calls()) {
        if (call.Kind != pass) continue;
        (isSolid ? *solid : painted).Use();
        if (!isSolid) textures.Use(call.Texture, call.Wrappings);
        Issue(call);
    }
}

void SceneDrawer::Issue(const DrawPlan::Call& call) {
    if (call.CornerCount == 0) return;
    pool.Draw(call.FirstCorner, call.CornerCount);
    if (isSoftware && call.CornerCount > SOFTWARE_CALL_CORNERS) glFlush();
    ++statistics.DrawCalls;
    statistics.Triangles += static_cast<int>(call.CornerCount / 3);
}

}  // namespace engine::gl
