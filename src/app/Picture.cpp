#include "app/Picture.h"

#include "app/LaunchOptions.h"
#include "engine/Application.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Screen.h"
#include "engine/render/Studio.h"
#include "engine/scene/Cloner.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Templates.h"

namespace game {
namespace {

using engine::Screen;

/// Enough for a scene to load, and for everything to start and take its first step.
constexpr int STARTING_FRAMES = 3;
/// Enough for what moves into place to arrive, like the keys of a bomb.
constexpr int SETTLING_FRAMES = 100;

void RunFrames(int count) {
    for (int frame = 0; frame < count; ++frame) engine::Application::RunFrame();
}

engine::Texture OfTemplate(const LaunchOptions& options) {
    const engine::Ptr<engine::GameObject> subject = &engine::Instantiate(engine::Templates::Get(options.Template));
    subject->SetActive(true);
    RunFrames(SETTLING_FRAMES);
    return engine::Studio::Portrait(*subject, Screen::Width(), Screen::Height(), options.Turn);
}

engine::Texture OfScene(const LaunchOptions& options) {
    engine::Templates::GetScene(options.Scene);  // throws what loading would only log
    engine::Scenes::Load(options.Scene);
    RunFrames(STARTING_FRAMES);
    if (engine::Camera* camera = engine::Camera::Main()) {
        engine::GameObject& head = camera->Owner();
        head.SetRotation(engine::Euler(0, options.Turn.x, 0) * head.Rotation() * engine::Euler(options.Turn.y, 0, 0));
    }
    return engine::Graphics::Screenshot();
}

}  // namespace

void Picture::Take(const LaunchOptions& options) {
    (options.Template.empty() ? OfScene(options) : OfTemplate(options)).SavePng(options.Picture);
}

}  // namespace game
