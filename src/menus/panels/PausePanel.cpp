#include "menus/panels/PausePanel.h"

#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/data/Resources.h"
#include "flow/SceneManager.h"
#include "flow/states/GameplayState.h"
#include "input/QvInputManager.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/localization/Localization.h"

namespace game {
namespace {

/// Sounds keep real time, and alarms ring until somebody answers them.
void MuteRound(bool muted) {
    for (const char* bus : {"Distraction", "Normal"}) engine::Audio::MuteBus(bus, muted);
}

std::string ManualFolder() {
    return engine::Resources::ProgramFolder() / "packaged/Codexa" / Localization::GetCurrentLanguageCode();
}

}  // namespace

ENGINE_REGISTER(PausePanel);

void PausePanel::Show() {
    Quit->Owner().SetActive(AbstractPlatformUtil::Instance().ShowQuitButton());
    Open(*Resume);
    Localization::SetParameter("FOLDER", ManualFolder(), *ManualPlace);
    Freeze();
}

void PausePanel::Freeze() {
    if (timeScaleBefore) return;
    timeScaleBefore = std::exchange(engine::Time::Scale, 0);
    MuteRound(true);
    QvInputManager::Instance->StopVibrate();
    QvInputManager::Instance->DisableInteraction();
}

void PausePanel::Unfreeze() {
    if (!timeScaleBefore) return;
    engine::Time::Scale = *std::exchange(timeScaleBefore, std::nullopt);
    MuteRound(false);
    if (QvInputManager::Instance) QvInputManager::Instance->EnableInteraction();
}

void PausePanel::OnChosen(const engine::Button& button) {
    Unfreeze();
    if (&button == Resume) return;

    // The round's record stays incomplete: it is neither won nor lost.
    SceneManager& scene = *SceneManager::Instance;
    scene.GameplayState->ExitState();
    if (&button == Quit)
        scene.QuitGame();
    else
        scene.EnterGameplayState(/*isRetry=*/true);
}

}  // namespace game
