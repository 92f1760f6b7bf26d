#include "flow/props/projector/SlideProjector.h"

#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "flow/SceneManager.h"
#include "flow/lighting/LightmapRoom.h"
#include "flow/props/projector/ProjectorControlsOverlay.h"
#include "flow/props/projector/ProjectorRemote.h"
#include "flow/props/projector/ProjectorScreen.h"
#include "flow/rooms/Room.h"
#include "input/QvInputManager.h"

namespace game {
namespace {

using Hint = ProjectorControlsOverlay::OverlayState;

constexpr float SWITCHING_SECONDS = 0.5f;
// The sound of a change: the old slide is drawn out, and the new one drops in.
constexpr float SECONDS_TO_BLANK = 0.2f;
constexpr float SECONDS_BLANK = 0.7f;

void SetLighting(SlideProjector::Lighting lighting) {
    const Room* room = SceneManager::Instance ? SceneManager::Instance->CurrentRoom() : nullptr;
    if (auto* lights = room ? room->GetComponent<LightmapRoom>() : nullptr)
        lights->SetConfig(static_cast<int>(lighting));
}

}  // namespace

ENGINE_REGISTER(SlideProjector);

void SlideProjector::TurnOn() {
    if (std::exchange(isOn, true)) return;
    StopAllTasks();
    StartTask(BeginShow());
}

void SlideProjector::TurnOff() {
    if (!std::exchange(isOn, false)) return;
    StopAllTasks();
    StartTask(EndShow());
}

void SlideProjector::Next() {
    if (changingSlides) return;
    if (!IsAtLastSlide()) {
        ++currentSlide;
        StartTask(ShowCurrentSlide());
    }
    if (!IsAtLastSlide()) return;
    Remote->ShowChangeSelectionNext = true;
    QvInputManager::Instance->UnlockSelection();
}

void SlideProjector::Previous() {
    if (changingSlides || currentSlide == 0) return;
    --currentSlide;
    StartTask(ShowCurrentSlide());
}

engine::Task SlideProjector::BeginShow() {
    changingSlides = true;
    currentSlide = 0;
    SetLighting(Lighting::BlankScreen);
    ControlsOverlay->SetState(Hint::None);
    engine::Audio::PlayFollowing("switch", Owner());
    co_await engine::Seconds(SWITCHING_SECONDS);
    Screen->ShowSlide(nullptr);
    co_await engine::Seconds(SWITCHING_SECONDS);
    co_await ShowCurrentSlide();
}

engine::Task SlideProjector::ShowCurrentSlide() {
    if (currentSlide >= std::ssize(UnlockedGameplaySlides)) co_return;
    changingSlides = true;
    ControlsOverlay->SetState(Hint::None);
    engine::Audio::PlayFollowing("SlideProjector", Owner());
    co_await engine::Seconds(SECONDS_TO_BLANK);
    Screen->ShowSlide(nullptr);
    SetLighting(Lighting::BlankScreen);
    co_await engine::Seconds(SECONDS_BLANK);
    ControlsOverlay->SetState(IsAtLastSlide() ? Hint::DeselectToEnd : Hint::NextSlide);
    Screen->ShowSlide(UnlockedGameplaySlides[currentSlide]);
    SetLighting(Lighting::SlideShown);
    changingSlides = false;
}

engine::Task SlideProjector::EndShow() {
    changingSlides = false;
    currentSlide = 0;
    ControlsOverlay->SetState(Hint::None);
    Screen->ShowSlide(nullptr);
    SetLighting(Lighting::BlankScreen);
    co_await engine::Seconds(SWITCHING_SECONDS);
    engine::Audio::PlayFollowing("switch", Owner());
    SetLighting(Lighting::RoomLit);
}

}  // namespace game
