#include "flow/loading/GameplayLoadingManager.h"

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "flow/ScreenFaderUtil.h"
#include "flow/loading/AbstractSceneLoader.h"
#include "flow/loading/LoadingOverlay.h"
#include "flow/loading/Preloader.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"
#include "input/gaze/TouchpadControls.h"
#include "menus/widgets/TypewrittenText.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {

ENGINE_REGISTER(GameplayLoadingManager);

void GameplayLoadingManager::OnStarted() {
    AbstractPlatformUtil::Instance().PlayerController->SetPosition(engine::Vec3(0), /*isMenu=*/true);
    Line->TypeText(0);
    ScreenFaderUtil::StateChangeFader().FadeIn(engine::BLACK, FadeInTime, /*hold=*/false, [self = engine::Ptr(this)] {
        if (self) self->StartTask(Preloader::OrGiveUp(self->LoadScene()));
    });
}

engine::Task GameplayLoadingManager::LoadScene() {
    co_await engine::NextFrame();
    const double startTime = engine::Time::RealNow();
    AbstractSceneLoader& loader = AbstractPlatformUtil::Instance().GetSceneLoader();
    loader.StartSceneLoad(SceneName);
    co_await engine::Until([&loader] { return loader.IsLoadComplete(); });
    LoadingOverlay::Instance->Disable();
    listenForContinue = true;
    if (TouchpadControls* touchpad = QvInputManager::Instance->TouchpadControls)
        touchpad->OnTapDown.Add(this, &GameplayLoadingManager::LoadGameplayScene);

    const double timeLeft = MinTotalLoadTime - (engine::Time::RealNow() - startTime);
    if (timeLeft > 0) co_await engine::Seconds(timeLeft);
    LoadGameplayScene();
}

void GameplayLoadingManager::OnStep() {
    if (QvInputManager::CurrentDevice->AnyButtonWasPressed() || engine::Input::WentDown(engine::MouseButton::Left) ||
        QvInputManager::Instance->MenuHotkeyDown())
        LoadGameplayScene();
}

void GameplayLoadingManager::LoadGameplayScene() {
    if (!std::exchange(listenForContinue, false)) return;
    LoadingOverlay::Instance->Enable();
    ScreenFaderUtil::StateChangeFader().FadeToBlack(
        FadeOutTime, /*hold=*/true, [] { AbstractPlatformUtil::Instance().GetSceneLoader().FinishSceneLoad(); });
}

}  // namespace game
