#include "flow/states/GameplayState.h"

#include <limits>
#include <utility>

#include "core/Bomb.h"
#include "core/TimerComponent.h"
#include "core/generation/BombGenerator.h"
#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/HoldableSpawnPoint.h"
#include "core/interaction/InteractionHint.h"
#include "core/interaction/InteractiveObject.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "flow/SceneManager.h"
#include "flow/music/MusicManager.h"
#include "flow/pacing/PaceMaker.h"
#include "flow/rooms/GameplayRoom.h"
#include "flow/states/TouchDisplays.h"
#include "input/AbstractCameraRig.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"
#include "manual/secondscreen/MirroredDisplayOverlay.h"
#include "mods/adapters/ModHoldable.h"
#include "mods/loading/ModManager.h"
#include "platform/objects/ObjectPool.h"
#include "platform/objects/SceneTemplates.h"
#include "progress/FreeplayMissionGenerator.h"
#include "progress/ProgressionManager.h"
#include "progress/RecordManager.h"
#include "progress/missions/MissionManager.h"

namespace game {
namespace {

using engine::Audio;
using engine::GameObject;
using engine::Ptr;

const engine::Logger gameplayStateLog("State");

// The steps of a round's start, each counted from the one before.
constexpr float SECONDS_TO_TIMER_DISPLAY = 2;
constexpr float SECONDS_TO_LIGHTS = 4;
constexpr float SECONDS_TO_COUNTDOWN = 2;

/// From the defusal on, for a look at the last module.
constexpr float SECONDS_TO_STEP_BACK = 1;

TimerComponent& TimerOf(const Bomb& bomb) {
    return *Ptr(bomb.GetTimer());
}

void SwitchOn(Bomb& bomb) {
    bomb.WidgetManager.ActivateAllWidgets();
    bomb.ActivateComponents();
}

}  // namespace

ENGINE_REGISTER(GameplayState);

GameplayState* GameplayState::Current() {
    return SceneManager::Instance ? SceneManager::Instance->GameplayState.Get() : nullptr;
}

void GameplayState::ChooseMission(const std::string& missionId, int seed) {
    MissionToLoad = missionId;
    FreeplaySettings.reset();
    BombSeedToUse = seed;
}

void GameplayState::ChooseCustomMission(const game::Mission& mission, int seed) {
    const GeneratorSetting& setting = mission.GeneratorSetting;
    ChooseMission(CUSTOM_MISSION_ID, seed);
    FreeplaySettings = {
        .ModuleCount = setting.GetComponentCount(), .Time = setting.TimeLimit, .IsHardCore = setting.NumStrikes == 1};
    CustomMission = std::make_shared<game::Mission>(mission);
}

std::shared_ptr<const Mission> GameplayState::FindMissionToLoad() {
    if (MissionToLoad == CUSTOM_MISSION_ID) return CustomMission;
    if (MissionToLoad != FreeplayMissionGenerator::FREEPLAY_MISSION_ID)
        return MissionManager::Instance().GetMission(MissionToLoad);
    return FreeplaySettings ? FreeplayMissionGenerator::Generate(*FreeplaySettings) : nullptr;
}

void GameplayState::OnCreated() {
    // The room follows from the seed too, since it may bring a case of its own.
    if (BombSeedToUse != RANDOM_SEED) engine::Random::Logic().Seed(BombSeedToUse);
    const Ptr<GameObject> roomTemplate =
        GameplayRoomTemplateOverride ? GameplayRoomTemplateOverride.Get() : GameplayRoomPool->GetRandomObject();
    Room = &game::Room::CreateHidden(*roomTemplate, Owner()).NeedComponent<GameplayRoom>();
    paceMaker = &GameObject::Create("PaceMaker", &Owner()).AddComponent<PaceMaker>();
    MusicManager::Instance->LoadRandomGameplayMusic();
    bombGenerator =
        &engine::Instantiate(*SceneTemplates::Instance->BombGenerator, &Owner()).NeedComponent<BombGenerator>();
    bombGenerator->BombTemplateOverride = Room->CaseForRound();
}

void GameplayState::EnterState() {
    gameplayStateLog.Info("Enter GameplayState");
    if (!MissionToLoad.empty()) Mission = FindMissionToLoad();
    if (!Mission) {
        gameplayStateLog.Error("There is no mission \"{0}\". Returning to setup.", MissionToLoad);
        SceneManager::Instance->ReturnToSetupState();
        return;
    }
    Room->Owner().SetActive(true);
    roundStarted = false;

    if (BombSeedToUse != RANDOM_SEED) gameplayStateLog.Info("Using custom bomb seed: {0}", BombSeedToUse);
    const int seed = BombSeedToUse == RANDOM_SEED ? engine::Random::FreshSeed() : BombSeedToUse;
    if (!SpawnBomb(Mission->GeneratorSetting, *Room->BombSpawnPosition, seed)) {
        Room->Owner().SetActive(false);
        SceneManager::Instance->ReturnToSetupState();
        return;
    }
    game::Bomb& bomb = *Bombs.back();
    Selectable& root = Room->NeedComponent<Selectable>();
    root.DefaultSelectableIndex = Room->AddToGrid(bomb.Owner(), *Room->BombSpawnPosition);
    SpawnModHoldables();
    if (QvInputManager::CurrentControlType() == ControlType::Touch) CreateTouchDisplays();

    SceneManager::Instance->PlayerController->SetPosition(Room->PlayerSpawnPosition->Position(), /*isMenu=*/false);
    Room->CombineStaticBatches();
    Room->SetInitialState();
    TimerOf(bomb).ShowDisplay(false);
    SelectQuietly(root);

    // A round from the command line comes without the fade to black that silences what played before.
    MusicManager::Instance->FadeToVolume(0, 0);
    MusicManager::Instance->PlayGameplayMusic();
    MusicManager::Instance->FadeToVolume(1, FadeInTime);
    RecordManager::Instance().StartNewRound(*Mission, bomb, FreeplaySettings);
    StartTask(StartRound());
}

Bomb* GameplayState::SpawnBomb(const GeneratorSetting& setting, HoldableSpawnPoint& spawnPoint, int seed) {
    game::Bomb& bomb = bombGenerator->CreateBomb(setting, spawnPoint, seed);
    const bool wouldNeverEnd = Bombs.empty() && bomb.IsSolved();  // the timer of a solved bomb does not start
    if (bomb.GetTimer() && !wouldNeverEnd) {
        if (!Bombs.empty()) bomb.StartTask(JoinRound(bomb));
        return Bombs.emplace_back(&bomb).Get();
    }
    gameplayStateLog.Error("{0} has {1}, and cannot be played.", bomb.Name(),
                           bomb.GetTimer() ? "nothing to solve" : "no timer");
    engine::Destroy(&bomb.Owner());
    return nullptr;
}

void GameplayState::SpawnModHoldables() {
    if (!ModManager::Instance || !ModManager::Instance->AreModsEnabled()) return;
    const auto templates = ModManager::Instance->GetGameplayRoomHoldables();
    for (std::size_t i = 0; i < std::min(templates.size(), Room->HoldableSpawnPoints.size()); ++i)
        Room->SpawnHoldable(templates[i]->Owner(), *Room->HoldableSpawnPoints[i]);
}

void GameplayState::CreateTouchDisplays() {
    touchDisplays = &engine::Instantiate(*TouchDisplaysTemplate, &Owner());
    touchDisplays->WatchHoldables(Room->Owner());
    for (const auto& bomb : Bombs) touchDisplays->WatchBomb(bomb->Owner());
}

void GameplayState::SelectQuietly(Selectable& root) {
    QvInputManager& input = *QvInputManager::Instance;
    InteractionHint::Instance().DisableHints();
    input.SetRootSelectable(&root);
    input.SelectRootDefault();
    InteractionHint::Instance().EnableHints();
    if (Selectable* selected = input.GetCurrentSelectable()) selected->SetHighlight(false);
}

engine::Task GameplayState::StartRound() {
    AbstractCameraRig& rig = *SceneManager::Instance->PlayerController->CameraRig;
    if (MirroredDisplayOverlay* overlay = rig.GetMirroredDisplayOverlay()) overlay->ShowSpecatorWarning();
    realTimeRoundStart = engine::Time::RealNow();
    Room->StartRound();
    rig.EnableOrthogonalCamera(false);
    co_await engine::Seconds(SECONDS_TO_TIMER_DISPLAY);
    // A mod may put another bomb in place of the first, which joins by itself.
    if (Bombs.front()) TimerOf(*Bombs.front()).ShowDisplay(true);
    co_await engine::Seconds(SECONDS_TO_LIGHTS);
    TurnOnTheLights();
    co_await engine::Seconds(SECONDS_TO_COUNTDOWN);
    if (Bombs.front()) TimerOf(*Bombs.front()).StartTimer();
    roundStarted = true;
    paceMaker->StartRound(*Mission);
}

/// A bomb that comes later, even from a handler of the first one's start, follows the round by itself.
engine::Task GameplayState::JoinRound(game::Bomb& bomb) {
    co_await engine::NextFrame();  // its modules have to start first
    RecordManager::Instance().ExpectStrikes(bomb.NumStrikesToLose);
    co_await engine::Until([this] { return haveLightsComeOn; });
    SwitchOn(bomb);
    if (QvInputManager::IsMotionControlMode()) bomb.NeedComponent<Selectable>().ActivateMotionControls();
    co_await engine::Until([this] { return roundStarted; });
    bomb.JoinedAt = TimePlayed();
    TimerOf(bomb).TimerTick.Add(paceMaker.Get(), &PaceMaker::OnTimerTick);
    TimerOf(bomb).StartTimer();
}

void GameplayState::TurnOnTheLights() {
    if (Bombs.front()) SwitchOn(*Bombs.front());
    haveLightsComeOn = true;
    Room->ActivateCeilingLights();

    QvInputManager& input = *QvInputManager::Instance;
    if (input.RootSelectable() == input.SelectableManager->GetCurrentParent()) InteractionHint::Instance().StartHint();
    OnLightsOnEvent();
    const Selectable* parent = input.SelectableManager->GetCurrentParent();
    if (QvInputManager::IsMotionControlMode())
        input.SelectableManager->EnableMotionControls();
    else if (!parent || parent == input.RootSelectable())
        input.SelectRootDefault();
}

void GameplayState::OnBombSolved() {
    std::erase(Bombs, nullptr);  // a mod may have taken one away
    const bool isWon =
        std::ranges::all_of(Bombs, [](const auto& bomb) { return bomb->IsSolved() && !bomb->HasDetonated(); });
    // One tap too many on a bomb that is defused could still lose the round.
    for (const auto& bomb : Bombs)
        if (isWon || bomb->IsDefused())
            for (InteractiveObject* part : bomb->GetComponentsInChildren<InteractiveObject>()) part->SetEnabled(false);
    if (!isWon) return;
    Audio::Play("GameOver_Fanfare");
    OnRoundEnd();
    // Nothing is left to press.
    for (const auto& bomb : Bombs)
        for (Highlightable* highlight : bomb->GetComponentsInChildren<Highlightable>()) highlight->SetEnabled(false);
    if (!QvInputManager::IsMotionControlMode()) StartTask(ShowDefusedBomb());
    if (touchDisplays) touchDisplays->ShowDefused();
    RecordManager::Instance().SetResult(GameResultEnum::Defused, TimePlayed(), GetElapsedRealTime());
    Audio::MuteBus("Distraction");
    SceneManager::Instance->BombDefused([this] {
        Room->OnRoundEnd();
        ProgressionManager::Instance().RecordBeatMission(Mission->ID);
    });
}

float GameplayState::TimePlayed() const {
    if (Bombs.empty()) return GetElapsedRealTime();
    float elapsed = 0;
    for (const auto& bomb : Bombs)
        if (bomb) elapsed = std::max(elapsed, bomb->JoinedAt + TimerOf(*bomb).TimeElapsed());
    // One that a mod has added may have had more time than the mission.
    return std::min(elapsed, GetTotalRoundTime());
}

engine::Task GameplayState::ShowDefusedBomb() {
    co_await engine::Seconds(SECONDS_TO_STEP_BACK);
    SelectableManager& selection = *QvInputManager::Instance->SelectableManager;
    const Selectable* module = selection.GetCurrentParent();
    while (module && !module->FocusOnInteraction) module = module->Parent;
    if (!module) co_return;
    selection.Select(module->GetCurrentChild(), /*playSound=*/false);  // out of a panel that a mod's module may have
    selection.StepBackForPlayer();
    co_await engine::Seconds(game::Bomb::SOLVED_BLINK_SECONDS - SECONDS_TO_STEP_BACK);
    for (game::Bomb* bomb : Bombs)
        if (bomb) TimerOf(*bomb).Blink(game::Bomb::SOLVED_BLINK_SECONDS);
}

void GameplayState::OnDetonate() {
    StopAllTasks();
    OnRoundEnd();
    Room->OnRoundEnd();
    Audio::MuteBus("Distraction");
    Audio::MuteBus("Normal");
    SceneManager::Instance->BombExploded();
    TakeBombsAway();  // else another one could go off, and its result would stand in the record
}

void GameplayState::OnRoundEnd() {
    gameplayStateLog.Info("OnRoundEnd()");
    realTimeRoundEnd = engine::Time::RealNow();
    MusicManager::Instance->StopMusic();
    paceMaker->EndRound();
    InteractionHint::Instance().DisableHints();
    ClearUI();
}

void GameplayState::ClearUI() {
    if (touchDisplays) touchDisplays->Clear();
}

void GameplayState::ExitState() {
    StopAllTasks();
    if (!realTimeRoundEnd) realTimeRoundEnd = engine::Time::RealNow();  // a mod's key let go later must not strike
    ClearUI();
    if (touchDisplays) engine::Destroy(&touchDisplays->Owner());
    Room->Owner().SetActive(false);
    TakeBombsAway();
    paceMaker->EndRound();
    QvInputManager::Instance->LetGo();
    QvInputManager::Instance->ClearSelection();
    InteractionHint::Instance().StopHint();
}

void GameplayState::TakeBombsAway() const {
    for (const auto& bomb : std::vector(Bombs))  // a mod's hooks may add or remove one
        if (bomb) bomb->Owner().SetActive(false);
}

bool GameplayState::RemoveBomb(game::Bomb& bomb) {
    if (!bomb.IsSolved()) return false;
    TakeOutOfGrid(bomb);
    if (&bomb == Bomb())
        bomb.Owner().SetActive(false);
    else if (std::erase(Bombs, &bomb))
        engine::Destroy(&bomb.Owner());
    return true;
}

/// A player who is in its tree finds the way back to the room's.
void GameplayState::TakeOutOfGrid(const game::Bomb& bomb) const {
    Selectable& root = Room->NeedComponent<Selectable>();
    for (auto& child : root.Children)
        if (child && &child->Owner() == &bomb.Owner()) child = nullptr;
    root.Init();
    QvInputManager& input = *QvInputManager::Instance;
    const Selectable* parent = input.SelectableManager->GetCurrentParent();
    if (!parent || !parent->Owner().IsInside(bomb.Owner())) return;
    input.LetGo();
    input.SelectRootDefault();
}

Bomb* GameplayState::Bomb() const {
    for (game::Bomb* bomb : Bombs)
        if (bomb) return bomb;
    return nullptr;
}

NeedyActivationUI* GameplayState::NeedyActivationUI() const {
    return touchDisplays ? touchDisplays->NeedyActivationUI() : nullptr;
}

const TimerComponent* GameplayState::MostUrgentTimer() const {
    const auto urgency = [](const game::Bomb* bomb) {
        const TimerComponent& timer = TimerOf(*bomb);
        return bomb->IsSolved() ? std::pair(true, -bomb->JoinedAt - timer.TimeElapsed())
                                : std::pair(false, timer.TimeRemaining);
    };
    const game::Bomb* mostUrgent = nullptr;
    for (const game::Bomb* bomb : Bombs)
        if (bomb && (!mostUrgent || urgency(bomb) < urgency(mostUrgent))) mostUrgent = bomb;
    return mostUrgent ? &TimerOf(*mostUrgent) : nullptr;
}

float GameplayState::GetTimeRemaining() const {
    const TimerComponent* timer = MostUrgentTimer();
    return timer ? timer->TimeRemaining : std::numeric_limits<float>::infinity();
}

float GameplayState::AdjustTime(float realSeconds) const {
    return Bomb() ? realSeconds * TimerOf(*Bomb()).GetRate() : realSeconds;
}

float GameplayState::GetTotalRoundTime() const {
    return Mission ? Mission->GeneratorSetting.TimeLimit : 0;
}

float GameplayState::GetElapsedRealTime() const {
    if (!realTimeRoundStart) return 0;
    return static_cast<float>(realTimeRoundEnd.value_or(engine::Time::RealNow()) - *realTimeRoundStart);
}

}  // namespace game
