#include "app/Picture.h"

#include "app/ChosenRound.h"
#include "app/FirstScene.h"
#include "app/LaunchOptions.h"
#include "app/TemplateStage.h"
#include "devtools/DevCommands.h"
#include "devtools/capture/Screenshots.h"
#include "devtools/defuser/Whereabouts.h"
#include "engine/Application.h"
#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "flow/SceneManager.h"
#include "flow/states/GameplayState.h"
#include "flow/states/SetupState.h"
#include "mods/screens/ModManagerScreens.h"

namespace game {
namespace {

using engine::Application;

/// Enough for a scene to load, and for everything in it to start and take its first step.
constexpr int FRAMES_TO_SETTLE = 3;
/// Until all of the title has faded in.
constexpr int FRAMES_OF_TITLE = 100;

engine::Texture OfTemplate(const LaunchOptions& options) {
    const TemplateStage stage(engine::Templates::Get(options.Template));
    if (!stage.ShowsAnything())
        fmt::print("{} has nothing to see by itself: the picture is empty.\n", options.Template);
    return stage.TakePicture(options.Turn);
}

/// The title or another screen waits, the setup room has faded in, or the countdown runs.
bool IsLit() {
    const MenuScreen* screen = Whereabouts::ScreenWithInput();
    const bool leadsOn = dynamic_cast<const ModLoadingScreen*>(screen);
    if (Whereabouts::IsTitleListening() || (screen && !leadsOn)) return true;
    const SceneManager* scene = SceneManager::Instance;
    if (scene && scene->SetupState && scene->SetupState->IsReady()) return true;
    return scene && scene->GameplayState && scene->GameplayState->RoundStarted();
}

engine::Texture OfScene(const LaunchOptions& options) {
    FirstScene::Load(options);
    for (int frame = 0; frame < FRAMES_TO_SETTLE; ++frame) Application::RunFrame();
    // Until then, the game shows only darkness.
    if (options.OpensDevScene())
        while (!DevCommands::AreDone() && !Application::IsQuitting()) Application::RunFrame();
    else if (options.AsksForMissionOfMod())
        ChosenRound::BeginThatOfMod();
    else if (FirstScene::IsTheGame(options))
        while (!IsLit() && !Application::IsQuitting()) Application::RunFrame();
    for (int frame = 0; Whereabouts::IsTitleListening() && frame < FRAMES_OF_TITLE; ++frame) Application::RunFrame();
    while (Screenshots::ArePagesOnTheirWay() && !Application::IsQuitting()) Application::RunFrame(/*seconds=*/0);

    if (engine::Camera* camera = engine::Camera::Main()) {
        engine::GameObject& head = camera->Owner();
        head.SetRotation(engine::Euler(0, options.Turn.x, 0) * head.Rotation() * engine::Euler(options.Turn.y, 0, 0));
    }
    return engine::Graphics::Screenshot();
}

}  // namespace

void Picture::Take(const LaunchOptions& options) {
    const engine::Texture picture = options.Template.empty() ? OfScene(options) : OfTemplate(options);
    if (!Application::IsQuitting()) picture.SavePng(options.Picture);  // else a mistake has ended the run
}

}  // namespace game
