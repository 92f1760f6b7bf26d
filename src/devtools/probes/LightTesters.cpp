#include "devtools/probes/TestButtons.h"
#include "engine/Engine.h"
#include "engine/log/Console.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Overlay.h"
#include "engine/render/assets/Material.h"
#include "engine/text/Text.h"
#include "flow/lighting/LightmapRoom.h"
#include "flow/props/EmergencyLight.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/objects/ObjectFinder.h"

namespace game {

/// Builds a room without a round in it.
class LightmapTestManager : public engine::Component {
public:
    engine::Ptr<LightmapRoom> GameplayRoomTemplate;

private:
    void OnCreated() override { engine::Instantiate(*GameplayRoomTemplate); }

    BOOST_DESCRIBE_CLASS(LightmapTestManager, (engine::Component), (GameplayRoomTemplate), (), ())
};

/// Steps through the light configurations of whatever room is there, and shows its light and its colours apart.
class LightmapPreview : public engine::Component {
public:
    enum class ShaderEnum {
        Normal,
        Preview,     ///< the light alone, on plain surfaces
        NoLightmap,  ///< the colours alone, unlit
    };
    BOOST_DESCRIBE_NESTED_ENUM(ShaderEnum, Normal, Preview, NoLightmap)

    engine::MaterialPtr PreviewMaterial;
    engine::OptionalPtr<game::EmergencyLight> EmergencyLight;  ///< the room's first, if none is given

    void SwitchLightmapsForward() { SwitchLightmaps(1); }
    void SwitchLightmapsBackward() { SwitchLightmaps(-1); }

    void ToggleEmeergency() {
        if (!EmergencyLight) EmergencyLight = engine::World::FindComponent<game::EmergencyLight>();
        if (!EmergencyLight) return;
        emergActive = !emergActive;
        emergActive ? EmergencyLight->Activate() : EmergencyLight->Deactivate();
    }

    void SwapShaders() {
        currentShader = static_cast<ShaderEnum>((static_cast<int>(currentShader) + 1) % 3);
        if (currentShader == ShaderEnum::Preview) FindLitSurfaces();
        for (const Surface& surface : surfaces)
            if (surface.Renderer) surface.Renderer->SetMaterial(ShownInPlaceOf(surface.Original), surface.Index);
        engine::Console::Log("Shading: " + engine::NameOf(currentShader));
    }

private:
    struct Surface {
        engine::Ptr<engine::MeshRenderer> Renderer;
        std::size_t Index;
        engine::MaterialPtr Original;
    };

    void OnCreated() override { engine::World::KeepAcrossScenes(Owner()); }

    void OnStep() override {
        if (TestButtons::RightShoulder().WasPressed()) SwitchLightmapsForward();
        if (TestButtons::LeftShoulder().WasPressed()) SwitchLightmapsBackward();
    }

    void SwitchLightmaps(int step) {
        LightmapRoom* room = engine::World::FindComponent<LightmapRoom>();
        if (!room || room->LightingConfigs.empty()) return;
        const int count = static_cast<int>(room->LightingConfigs.size());
        currentLightConfig = (currentLightConfig + step + count) % count;
        room->SetConfig(currentLightConfig);
        engine::Console::Log("Light configuration: " + room->CurrentLightingConfig()->Name);
    }

    void FindLitSurfaces() {
        surfaces.clear();
        for (const engine::GameObject* root : ObjectFinder::GetActiveRootObjectsInScene())
            for (auto* renderer : root->GetComponentsInChildren<engine::MeshRenderer>(engine::Search::WithInactive))
                AddLitSurfacesOf(*renderer);
    }

    void AddLitSurfacesOf(engine::MeshRenderer& renderer) {
        for (std::size_t index = 0; index < renderer.Materials.size(); ++index) {
            const engine::MaterialPtr& material = renderer.Materials[index];
            if (material && !material->IsUnlit && material->Glow == 0 && material->Blend == engine::Blending::Opaque)
                surfaces.push_back({&renderer, index, material});
        }
    }

    engine::MaterialPtr ShownInPlaceOf(const engine::MaterialPtr& original) const {
        if (currentShader == ShaderEnum::Normal) return original;
        if (currentShader == ShaderEnum::Preview) return PreviewMaterial;
        const engine::MaterialPtr unlit = original->Copy();
        unlit->IsUnlit = true;
        return unlit;
    }

    ShaderEnum currentShader = ShaderEnum::Normal;
    int currentLightConfig = 0;
    bool emergActive = false;
    std::vector<Surface> surfaces;

    BOOST_DESCRIBE_CLASS(LightmapPreview, (engine::Component),
                         (PreviewMaterial, EmergencyLight, SwitchLightmapsForward, SwitchLightmapsBackward,
                          ToggleEmeergency, SwapShaders),
                         (), ())
};

/// While it is switched on, the shoulder buttons scale the room's ambient light, and not its configuration. The text
/// beside it tells what then comes from above.
class AmbientLightTest : public engine::Component {
public:
    void Toggle() {
        thisIsEnabled = !thisIsEnabled;
        if (auto* preview = engine::World::FindComponent<LightmapPreview>()) preview->SetEnabled(!thisIsEnabled);
        if (!thisIsEnabled) return;
        light = engine::AmbientLight::All().empty() ? nullptr : engine::AmbientLight::All().back();
        if (light) base = {light->Up, light->Down, light->Door};
        currentValue = 1;
    }

private:
    static constexpr int TOGGLE_BUTTON = 4;
    static constexpr float STEP = 0.01f;

    void OnCreated() override { text = &NeedComponent<engine::Text>(); }

    void OnStep() override {
        if (TestButtons::Numbered(TOGGLE_BUTTON).WasPressed()) Toggle();
        if (TestButtons::RightShoulder().IsPressed()) currentValue += STEP;
        if (TestButtons::LeftShoulder().IsPressed()) currentValue -= STEP;
        if (!thisIsEnabled || !light) return;

        light->Up = base.Above * currentValue;
        light->Down = base.Below * currentValue;
        light->Door = base.Door * currentValue;
        const auto byte = [](float part) { return std::lround(engine::Clamp01(part) * 255); };
        text->Content = fmt::format("RGBA({}, {}, {}, {})", byte(light->Up.r), byte(light->Up.g), byte(light->Up.b),
                                    byte(currentValue));
    }

    engine::Ptr<engine::Text> text;
    engine::Ptr<engine::AmbientLight> light;
    Ambience base;
    bool thisIsEnabled = false;
    float currentValue = 1;

    BOOST_DESCRIBE_CLASS(AmbientLightTest, (engine::Component), (Toggle), (), ())
};

/// Shades what of the picture of the camera beside it lies outside the area that is sure to be seen.
class TitleSafeVisualizer : public engine::Component {
public:
    engine::Color Color;
    bool OverrideTitleSafeArea = false;
    engine::Vec2 TitleSafeOverride{1};

private:
    void OnCreated() override { NeedComponent<engine::Camera>().OnRendered.Add(this, &TitleSafeVisualizer::DrawFrame); }

    void OnStep() override {
        AbstractPlatformUtil& platform = AbstractPlatformUtil::Instance();
        if (OverrideTitleSafeArea && platform.GetTitleSafePercentage() != TitleSafeOverride)
            platform.SetTitleSafePercentage(TitleSafeOverride);
    }

    void DrawFrame(engine::Overlay& overlay) {
        const engine::Vec2 whole = overlay.Size();
        const engine::Vec2 safe = whole * AbstractPlatformUtil::Instance().GetTitleSafePercentage();
        const engine::Vec2 band = (whole - safe) / 2.0f;
        for (const float y : {0.0f, whole.y - band.y}) overlay.AddRect({{0, y}, {whole.x, band.y}}, Color);
        for (const float x : {0.0f, whole.x - band.x}) overlay.AddRect({{x, band.y}, {band.x, safe.y}}, Color);
    }

    BOOST_DESCRIBE_CLASS(TitleSafeVisualizer, (engine::Component), (Color, OverrideTitleSafeArea, TitleSafeOverride),
                         (), ())
};

/// Changes between a sky and a cheaper one.
class SkySphereTester : public engine::Component {
public:
    engine::Ptr<engine::GameObject> SkySphere, SkySphereLite;

    void ShowFull() { Show(*SkySphere, *SkySphereLite); }
    void ShowLite() { Show(*SkySphereLite, *SkySphere); }

private:
    static void Show(engine::GameObject& shown, engine::GameObject& hidden) {
        shown.SetActive(true);
        hidden.SetActive(false);
    }

    void OnStep() override {
        if (TestButtons::LeftBumper().WasPressed())
            ShowFull();
        else if (TestButtons::RightBumper().WasPressed())
            ShowLite();
    }

    BOOST_DESCRIBE_CLASS(SkySphereTester, (engine::Component), (SkySphere, SkySphereLite, ShowFull, ShowLite), (), ())
};

ENGINE_REGISTER(LightmapTestManager);
ENGINE_REGISTER(LightmapPreview);
ENGINE_REGISTER(AmbientLightTest);
ENGINE_REGISTER(TitleSafeVisualizer);
ENGINE_REGISTER(SkySphereTester);

}  // namespace game
