#include "menus/tutorials/TutorialScreenBase.h"

#include "core/BombComponent.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "flow/SceneManager.h"
#include "flow/batching/StaticCombiner.h"
#include "flow/rooms/Room.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"
#include "menus/diagrams/TutorialController.h"
#include "modules/wires/TutorialWireSetComponent.h"

namespace game {
namespace {

constexpr float START_DELAY = 0.75f;

Room* ShownRoom() {
    return SceneManager::Instance ? SceneManager::Instance->CurrentRoom() : nullptr;
}

}  // namespace

Selectable& TutorialScreenBase::Root() const {
    return NeedComponent<Selectable>();
}

void TutorialScreenBase::OnEnabled() {
    if (Room* room = ShownRoom()) {
        hallAmbience = Ambience::Around(room->Owner());
        AmbientLight.ApplyAround(room->Owner());
        room->ShadowInfo = ShadowInfo;
    }
    // Being hidden has ended the wait.
    if (start == Start::Waiting) StartTask(StartAfterDelay());
}

void TutorialScreenBase::OnDisabled() {
    if (const Room* room = ShownRoom()) hallAmbience.ApplyAround(room->Owner());
}

void TutorialScreenBase::EnterScreenComplete() {
    MenuScreen::EnterScreenComplete();
    ShowController(true);
    start = Start::Waiting;
    StartTask(StartAfterDelay());
}

engine::Task TutorialScreenBase::StartAfterDelay() {
    co_await engine::Seconds(START_DELAY);
    if (paused)
        start = Start::OnResume;
    else
        StartNow();
}

void TutorialScreenBase::StartNow() {
    StartTutorial();
    if (selectionActive) SelectFromTheTop();
    start = Start::Done;
}

void TutorialScreenBase::Pause() {
    MenuScreen::Pause();
    paused = true;
}

void TutorialScreenBase::Resume() {
    MenuScreen::Resume();
    paused = false;
    if (start == Start::OnResume) StartNow();
}

void TutorialScreenBase::SelectFromTheTop() const {
    QvInputManager::Instance->SetRootSelectable(&Root());
    QvInputManager::Instance->SelectRootDefault();
}

void TutorialScreenBase::SetupSelection() {
    MenuScreen::SetupSelection();
    if (start != Start::Done) return;
    if (!pausedRootSelectable || !pausedParentSelectable) return SelectFromTheTop();
    QvInputManager::Instance->SetRootSelectable(pausedRootSelectable);
    QvInputManager::Instance->Select(pausedParentSelectable->GetCurrentChild());
}

void TutorialScreenBase::ReleaseSelection() {
    QvInputManager& input = *QvInputManager::Instance;
    if (start == Start::Done) {
        pausedRootSelectable = input.RootSelectable();
        pausedParentSelectable = input.SelectableManager->GetCurrentParent();
    }
    MenuScreen::ReleaseSelection();
    input.SetRootSelectable(nullptr);
}

void TutorialScreenBase::PlayCorrectSound() {
    engine::Audio::Play("CorrectDigitalChime");
}

void TutorialScreenBase::ShowController(bool visible) {
    const PlayerController* player = PlayerController::Current();
    if (player && player->TutorialController) player->TutorialController->SetVisible(visible);
}

void TutorialScreenBase::BatchBombs(std::initializer_list<Selectable*> bombs) const {
    const auto modules = GetComponentsInChildren<BombComponent>();
    for (BombComponent* module : modules) module->PrepareForBatch();
    for (const Selectable* bomb : bombs) StaticCombiner::CombineStatic(bomb->Owner());
    for (BombComponent* module : modules) module->BatchComplete();
}

void TutorialScreenBase::WhenRightWireIsCut(const Selectable& bomb, Action action) {
    auto& wires = bomb.NeedComponentInChildren<TutorialWireSetComponent>();
    wires.OnWireSnipped.Add(this, [action = std::move(action)](int index) {
        if (index == WIRE_TO_CUT) action();
    });
}

}  // namespace game
