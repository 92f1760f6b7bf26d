#include "flow/loading/Preloader.h"

#include "engine/Application.h"
#include "engine/Engine.h"
#include "engine/log/Console.h"
#include "engine/scene/Scenes.h"
#include "flow/loading/FailureMessage.h"
#include "flow/loading/LoadingManager.h"
#include "flow/loading/ShortCut.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"
#include "input/view/VRToggle.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/logging/LogMan.h"

namespace game {

ENGINE_REGISTER(Preloader);

void Preloader::OnCreated() {
    Instance = this;
    TitleLogo->SetActive(!ShortCut::SkipsTitle());
    StartTask(OrGiveUp(RenderFirstFrame()));
}

engine::Task Preloader::OrGiveUp(engine::Task load) {
    try {
        co_await load;
    } catch (const std::exception& exception) {
        GiveUp(exception);
    }
}

void Preloader::GiveUp(const std::exception& reason) {
    if (engine::Application::IsQuitting()) return;
    engine::Console::Error(std::string("The game cannot go on: ") + reason.what());
    engine::Application::SetExitCode(1);
    if (!FailureMessage::Show(reason.what())) engine::Application::Quit();
}

engine::Task Preloader::RenderFirstFrame() {
    LogMan::SetupInitialLogging();
    AbstractPlatformUtil& platform = AbstractPlatformUtil::Instance();
    if (!platform.PlayerController) {  // who stays for the whole run
        platform.PrepareSaveData();
        if (platform.LoadPlayerSettingsAndProgressionImmediately())
            co_await LoadingManager::DoLoadPlayerSettingsAndProgression();
        engine::Console::Log("Initializing platform...");
        platform.Initialize();
        if (ArtOffsetOverride) ArtOffsetOverride->Reset();
    }
    platform.SetHardwareLevelsLoading();
    platform.PlayerController->SetPosition(engine::Vec3(0), /*isMenu=*/true);
    co_await engine::EndOfFrame();
    QvInputManager::Create().SetRootSelectable(nullptr);
    engine::Scenes::Load(TITLE_SCENE_NAME, engine::SceneLoad::Mode::Beside);
}

}  // namespace game
