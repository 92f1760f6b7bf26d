#include "flow/states/SetupState.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/HoldableTarget.h"
#include "core/interaction/InteractionHint.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "flow/SceneManager.h"
#include "flow/music/MusicManager.h"
#include "flow/props/ElevatorSwitch.h"
#include "flow/rooms/SetupRoom.h"
#include "flow/states/GameplayState.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"
#include "input/pointer/TouchControls.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/contents/MissionTableOfContentsPageManager.h"
#include "manual/viewer/InGameManual.h"
#include "manual/web/WebManual.h"
#include "menus/hud/BackUI.h"
#include "menus/tournaments/TournamentDetailPage.h"
#include "menus/tournaments/TournamentWhiteboard.h"
#include "mods/adapters/ModHoldable.h"
#include "mods/loading/ModManager.h"
#include "platform/objects/ObjectPool.h"
#include "progress/DemoManager.h"
#include "progress/ProgressionManager.h"
#include "progress/missions/MissionManager.h"
#include "progress/tournaments/TournamentManager.h"

namespace game {
namespace {

const engine::Logger setupStateLog("State");

void SetShown(const engine::Component* thing, bool shown) {
    if (thing) thing->Owner().SetActive(shown);
}

}  // namespace

ENGINE_REGISTER(SetupState);

bool SetupState::ShouldAllowFreeplayDevice() {
    return ProgressionManager::Instance().CanPlayFreeplay() && !DemoManager::Instance().Settings.HideFreeplayDevice;
}

void SetupState::OnCreated() {
    // A mod's room has no whiteboard.
    const engine::Ptr<engine::GameObject> roomTemplate =
        TournamentManager::Instance().IsActive ? RoomTemplatePool->Default.Get() : RoomTemplatePool->GetRandomObject();
    Room = &game::Room::CreateHidden(*roomTemplate, Owner()).NeedComponent<SetupRoom>();
    if (TournamentManager::Instance().IsActive)
        ConfigureForTournamentPlay();
    else
        ConfigureForNormalPlay();
    Room->CentreRow();
    CreateDemoInstructions();
    Room->CombineStaticBatches();
    engine::Audio::UnmuteAll();
}

void SetupState::ConfigureForNormalPlay() {
    const SetupSpawnPoints& points = Room->CurrentSetupSpawnPoints();
    const bool showsCatalogue = ProgressionManager::Instance().CanPlayFreeplay() && ModManager::Instance &&
                                ModManager::Instance->ShouldShowModBrochure();
    SetShown(Room->HoldableAt(points.FreePlay), ShouldAllowFreeplayDevice());
    SetShown(Room->ElevatorSwitch, ShouldAllowFreeplayDevice() && QvInputManager::IsMotionControlMode());
    SetShown(Room->HoldableAt(points.Mods), showsCatalogue);
    SetShown(Room->TournamentWhiteboard, false);
    SpawnModHoldables();
    Room->LayOutGrid();
}

void SetupState::ConfigureForTournamentPlay() {
    TournamentManager::Instance().CheckMissions();
    const SetupSpawnPoints& points = Room->CurrentSetupSpawnPoints();
    for (const auto& point : {points.FreePlay, points.Bombs, points.Mods}) SetShown(Room->HoldableAt(point), false);
    SetShown(Room->ElevatorSwitch, false);

    Selectable& root = Room->NeedComponent<Selectable>();
    const auto offer = [&root](const engine::Component* thing) {
        const int cell = root.GetNextEmptyChildIndex();
        if (thing && thing->Owner().IsActiveSelf() && cell >= 0)
            root.Children[cell] = &thing->NeedComponent<Selectable>();
    };
    if (Room->TournamentWhiteboard) offer(Room->TournamentWhiteboard->TournamentDetailPage->StartButton);
    offer(Room->HoldableAt(points.Menu));
    offer(Room->HoldableAt(points.Manual));
    root.AllowSelectionWrapX = true;  // the manual has the last cell, but lies on the left
    root.DefaultSelectableIndex = 0;
    root.Init();
}

void SetupState::SpawnModHoldables() {
    if (!ModManager::Instance || !ModManager::Instance->AreModsEnabled()) return;
    const auto templates = ModManager::Instance->GetSetupRoomHoldables();
    const auto& places = Room->CurrentSetupSpawnPoints().AdditionalSpawnPoints;
    for (std::size_t i = 0; i < std::min(templates.size(), places.size()); ++i) {
        auto& holdable = Room->SpawnHoldable(templates[i]->Owner(), *places[i]).NeedComponent<ModHoldable>();
        holdable.HoldableTarget = &holdable.CreateHoldableTargetWithParent(places[i]->Owner());
    }
}

void SetupState::CreateDemoInstructions() {
    const engine::GameObject& binder = Room->BombBinder->Owner();
    if (!binder.IsActiveSelf() || !DemoInstructionsTemplate) return;
    if (!DemoManager::Instance().Settings.ShouldShowDemoInstruction) return;
    demoInstructions = &engine::Instantiate(*DemoInstructionsTemplate, &Owner());
    const engine::Vec3 place = demoInstructions->Position();
    demoInstructions->SetPosition({binder.Position().x, place.y, place.z});
    ShowDemoInstructions(false);
    binder.NeedComponent<Selectable>().OnInteract.Add(this, [this] {
        ShowDemoInstructions(false);
        return true;
    });
}

void SetupState::ShowDemoInstructions(bool shown) {
    if (demoInstructions) demoInstructions->SetActive(shown);
}

void SetupState::EnterState() {
    setupStateLog.Info("Enter SetupState");
    isEntered = true;
    GameplayState::BombSeedToUse = GameplayState::RANDOM_SEED;  // a seed is asked for one round, not for all to come
    SceneManager::Instance->PlayerController->SetPosition(Room->PlayerSpawnPosition->Position(), /*isMenu=*/false);
    CreateWebManual();
    Room->Owner().SetActive(true);
    Room->SetInitialState();
    // A lesson in the hall may have been the last that the next section asks for.
    if (MissionManager::Instance().UpdateSectionUnlocks())
        Room->BombBinder->MissionTableOfContentsPageManager->ForceFullRefresh();
    else
        Room->BombBinder->MissionTableOfContentsPageManager->RefreshEntries();
    Room->BombBinder->ShowInitialPage(/*select=*/false);

    InteractionHint::Instance().DisableHints();
    QvInputManager::Instance->SetRootSelectable(&Room->NeedComponent<Selectable>());
    QvInputManager::Instance->SelectRootDefault();
    InteractionHint::Instance().EnableHints();

    MusicManager& music = *MusicManager::Instance;
    music.PlaySetupMusic();
    if (music.MusicController) music.MusicController->ShouldFade = true;
    ShowDemoInstructions(DemoManager::Instance().Settings.ShouldShowDemoInstruction);
    if (QvInputManager::CurrentControlType() == ControlType::Touch && !backUI) CreateBackButton();
}

void SetupState::CreateBackButton() {
    backUI = &engine::Instantiate(*BackUITemplate, &Owner(), engine::Hide);
    backUI->OnBack.Add(TouchControls::Find(), &TouchControls::HandleBackButtonPress);
    for (FloatingHoldable* holdable : Room->Owner().GetComponentsInChildren<FloatingHoldable>()) {
        holdable->OnHoldComplete.Add(backUI.Get(), &BackUI::FadeIn);
        holdable->OnLetGo.Add(backUI.Get(), &BackUI::FadeOut);
    }
}

void SetupState::OnFadeInComplete() {
    isReady = true;
    const QvInputManager& input = *QvInputManager::Instance;
    if (input.RootSelectable() == input.SelectableManager->GetCurrentParent()) InteractionHint::Instance().StartHint();
}

void SetupState::PrepareForExitState() {
    setupStateLog.Info("Preparing to exit setup state");
    isReady = false;
    // The parts of what is held must not be left to be pressed through its cover, should the room be entered again.
    // Hands know no levels, and would find them dead.
    Selectable* parent = QvInputManager::Instance->SelectableManager->GetCurrentParent();
    if (parent && !QvInputManager::IsMotionControlMode())
        parent->DeactivateChildSelectableAreas(&Room->NeedComponent<Selectable>());
    QvInputManager::Instance->ClearSelection();
    if (backUI) backUI->FadeOut();
}

void SetupState::ExitState() {
    setupStateLog.Info("Exit setup state");
    isEntered = false;
    DropInGameManual();
    Room->Owner().SetActive(false);
    MusicManager::Instance->StopMusic();
    QvInputManager::Instance->LetGo();
    ShowDemoInstructions(false);
    InteractionHint::Instance().StopHint();
}

}  // namespace game
