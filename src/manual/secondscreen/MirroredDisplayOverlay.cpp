#include "manual/secondscreen/MirroredDisplayOverlay.h"

#include "core/TimerComponent.h"
#include "engine/Engine.h"
#include "engine/text/Text.h"
#include "engine/ui/Label.h"
#include "flow/states/GameplayState.h"
#include "input/AbstractVRDevice.h"
#include "menus/widgets/PulseChildOpacity.h"
#include "progress/DemoManager.h"

namespace game {
namespace {

/// Empty when no bomb shows one.
std::string Countdown() {
    const GameplayState* round = GameplayState::Current();
    const TimerComponent* timer = round ? round->MostUrgentTimer() : nullptr;
    const bool isShown = timer && timer->Owner().IsActiveInHierarchy() && timer->text;
    std::string text = isShown ? timer->text->Content : "";
    std::erase(text, ' ');  // it only keeps the segments of the bomb's own display in their places
    return text;
}

}  // namespace

ENGINE_REGISTER(MirrorOverlayBombTimer);
ENGINE_REGISTER(MirroredDisplayOverlay);

void MirrorOverlayBombTimer::OnLateStep() {
    Text->Content = Countdown();
    ParentGO->SetActive(!Text->Content.empty() && AbstractVRDevice::Instance().IsMirrorDisplay() &&
                        !DemoManager::Instance().Settings.HideTimerInMirrorOverlay);
}

void MirroredDisplayOverlay::OnCreated() {
    if (ScoreboardOverlayTemplate) scoreboardOverlay = &engine::Instantiate(*ScoreboardOverlayTemplate, &Owner());
    Show(showsScoreboard);
}

// Hiding the overlay ends a warning's task, but not the warning.
void MirroredDisplayOverlay::OnEnabled() {
    SpectatorWarning->Owner().SetActive(false);
}

void MirroredDisplayOverlay::Show(bool scoreboard) {
    showsScoreboard = scoreboard;
    BombTimerOverlay->Owner().SetActive(!scoreboard);
    if (scoreboardOverlay) scoreboardOverlay->SetActive(scoreboard);
}

void MirroredDisplayOverlay::ShowSpecatorWarning() {
    if (!AbstractVRDevice::Instance().IsMirrorDisplay()) return;
    warning.Stop();
    warning = StartTask(Warn());
}

engine::Task MirroredDisplayOverlay::Warn() {
    SpectatorWarning->Owner().SetActive(true);
    SpectatorWarning->SetOpacity(0);
    SpectatorWarning->SetAnimation(PulseChildOpacity::AnimationState::FadeIn);
    co_await engine::Seconds(spectatorWarningDisplayTime);
    SpectatorWarning->SetAnimation(PulseChildOpacity::AnimationState::FadeOutAndStop);
    co_await engine::Seconds(SpectatorWarning->AnimationTime);
    SpectatorWarning->Owner().SetActive(false);
}

}  // namespace game
