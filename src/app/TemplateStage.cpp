#include "app/TemplateStage.h"

#include "core/Bomb.h"
#include "core/BombComponent.h"
#include "core/generation/BombGenerator.h"
#include "core/generation/SampleBomb.h"
#include "engine/Application.h"
#include "engine/Engine.h"
#include "engine/data/Bundle.h"
#include "engine/data/ContentCheck.h"
#include "engine/log/Console.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/render/light/Studio.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "input/QvInputManager.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/localization/LocalizationManager.h"

namespace game {
namespace {

using engine::Console;
using engine::GameObject;
using engine::Screen;

constexpr auto EVERYWHERE = engine::Search::WithInactive;
/// Enough for everything to start and take its first steps.
constexpr float SECONDS_TO_START = 0.05f;
/// Enough for keys to rise, and for a module to show its first stage.
constexpr float SECONDS_TO_SETTLE = 3;
/// Both light and dark panels stand out against it.
constexpr engine::Color BACKDROP{0.3f, 0.32f, 0.34f};

void RunFor(float seconds) {
    for (const double end = engine::Time::Now() + seconds; engine::Time::Now() < end;) engine::Application::RunFrame();
}

GameObject& ShowModule(BombGenerator& generator, BombComponent& moduleTemplate) {
    generator.AddTemplate("Shown", &moduleTemplate);
    GeneratorSetting setting;
    setting.ComponentPools = {{.Count = 1, .ModTypes = {"Shown"}}};
    Bomb& bomb = SampleBomb::Build(generator, setting, engine::Random::Logic().Range(0, 1000));
    RunFor(SECONDS_TO_START);
    bomb.ActivateComponents();
    RunFor(SECONDS_TO_SETTLE);
    return (*std::ranges::find(bomb.BombComponents, moduleTemplate.Name(),
                               [](const auto& module) { return module->Name(); }))
        ->Owner();
}

GameObject& ShowObject(const GameObject& prototype) {
    GameObject& object = engine::Instantiate(prototype);
    object.SetActive(true);
    RunFor(SECONDS_TO_SETTLE);
    if (object.IsActiveInHierarchy() && engine::VisibleBoundsOf(object)) return object;

    // It hides until the game has a use for it.
    for (auto* renderer : object.GetComponentsInChildren<engine::Renderer>(EVERYWHERE)) {
        renderer->SetEnabled(true);
        for (GameObject* part = &renderer->Owner(); part; part = part->Parent()) part->SetActive(true);
    }
    return object;
}

bool IsInterface(const GameObject& prototype) {
    return prototype.GetComponent<engine::Canvas>() || prototype.GetComponent<engine::RectTransform>() ||
           prototype.GetComponent<engine::Graphic>();
}

/// A panel waits unseen for its moment, so it is shown as it was authored, with nothing hidden or faded out.
GameObject& ShowInterface(const GameObject& prototype) {
    for (auto* other : engine::World::FindComponents<engine::Canvas>()) other->SetEnabled(false);
    GameObject& canvas = GameObject::Create("Canvas");
    canvas.AddComponent<engine::Canvas>();
    GameObject& panel = engine::Instantiate(prototype, &canvas);
    for (auto* group : panel.GetComponentsInChildren<engine::CanvasGroup>(EVERYWHERE)) {
        group->Owner().SetActive(true);
        if (group->Alpha == 0) group->Alpha = 1;
    }
    panel.SetActive(true);
    return panel;
}

}  // namespace

TemplateStage::TemplateStage(const GameObject& prototype) {
    LocalizationManager::Create();
    // What shows the player's device needs one.
    QvInputManager::Create().SetControlType(AbstractPlatformUtil::Instance().FirstControlType());
    BombGenerator& generator = SampleBomb::CreateGenerator();
    if (auto* module = prototype.GetComponent<BombComponent>()) {
        subject = &ShowModule(generator, *module);
    } else if (prototype.GetComponentInChildren<engine::Renderer>(EVERYWHERE) || prototype.GetComponent<SampleBomb>()) {
        subject = &ShowObject(prototype);
    } else if (IsInterface(prototype)) {
        subject = &ShowInterface(prototype);
        isInterface = true;
    }
}

void TemplateStage::CheckModules(engine::ContentCheck& check) {
    std::string file;
    Console::OnMessage.Add(&check, [&](const std::string& text, const std::string&, engine::LogType type) {
        if (type == engine::LogType::Error || type == engine::LogType::Exception) check.Fail(file + ": " + text);
    });
    Console::PrintsProblems = false;
    for (const std::string& name : engine::Bundle::Game().List("templates", ".json")) {
        const GameObject& prototype = engine::Templates::Read(name);
        if (!prototype.GetComponent<BombComponent>()) continue;
        file = name;
        check.Try([&] { TemplateStage stage(prototype); });
        for (GameObject* root : std::vector(engine::World::Roots()))
            if (!engine::World::IsKept(*root)) engine::Destroy(root);
    }
    Console::PrintsProblems = true;
    Console::OnMessage.Remove(&check);
}

bool TemplateStage::ShowsAnything() const {
    return subject && (isInterface || engine::VisibleBoundsOf(*subject));
}

engine::Texture TemplateStage::TakePicture(engine::Vec2 turn) const {
    if (ShowsAnything() && !isInterface)
        return engine::Studio::Portrait(*subject, Screen::Width(), Screen::Height(), turn);
    auto& camera = GameObject::Create("Backdrop").AddComponent<engine::Camera>();
    camera.Background = BACKDROP;
    return isInterface ? engine::Graphics::Screenshot()
                       : engine::Graphics::Render(camera, Screen::Width(), Screen::Height());
}

}  // namespace game
