// How the defuser starts a round: from the binder or the freeplay device.

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "devtools/defuser/Attempts.h"
#include "devtools/defuser/DefuseBot.h"
#include "devtools/testing/TestMissionData.h"
#include "engine/Engine.h"
#include "flow/rooms/SetupRoom.h"
#include "flow/states/GameplayState.h"
#include "flow/states/SetupState.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/MissionDetailPage.h"
#include "manual/binder/TutorialDetailPage.h"
#include "manual/binder/contents/MissionTableOfContentsMissionEntry.h"
#include "manual/binder/contents/MissionTableOfContentsPage.h"
#include "manual/binder/contents/MissionTableOfContentsPageManager.h"
#include "manual/binder/contents/MissionTableOfContentsToCEntry.h"
#include "menus/freeplay/FreeplayDevice.h"
#include "modules/parts/KeypadButton.h"
#include "modules/parts/ToggleSwitch.h"
#include "progress/FreeplayMissionGenerator.h"
#include "progress/missions/MissionManager.h"

namespace game {
namespace {

using engine::Ptr;
using engine::Task;

/// Where a binder has several tables, this one lists the others.
constexpr int LIST_OF_TABLES = 0;

SetupRoom& WatchRoom() {
    return *SceneManager::Instance->SetupState->Room;
}

MissionTableOfContentsPageManager& Contents() {
    return *WatchRoom().BombBinder->MissionTableOfContentsPageManager;
}

const DetailPage* OpenDetailPage() {
    return WatchRoom().BombBinder->GetComponentInChildren<DetailPage>();
}

bool IsLeavingSetupRoom() {
    return !SceneManager::Instance->SetupState->IsReady();
}

/// The page of the list of tables, and the line on it, that lead to a table.
std::pair<int, const MissionTableOfContentsToCEntry*> LineOfTable(int tocIndex) {
    for (int index = 0; const auto* page = Contents().GetPage(LIST_OF_TABLES, index); ++index)
        for (const auto* line :
             page->GetComponentsInChildren<MissionTableOfContentsToCEntry>(engine::Search::WithInactive))
            if (Contents().GetToC(line->ToCID)->Pages.front() == Contents().GetPage(tocIndex, 0)) return {index, line};
    throw std::logic_error(fmt::format("No line of the binder leads to table {}", tocIndex));
}

}  // namespace

Task DefuseBot::StartMission(std::shared_ptr<TestMissionData> missionData) {
    logger.Debug("StartMission: {0}", missionData->ToString());
    currentMissionData = missionData;
    missionData->ActualBombSeed = GameplayState::RANDOM_SEED;
    co_await WaitForSetupRoom();
    if (missionData->CustomMission) {
        SetBombSeed();
        SceneManager::Instance->StartCustomMission(*missionData->CustomMission, GameplayState::BombSeedToUse);
    } else if (missionData->MissionID == FreeplayMissionGenerator::FREEPLAY_MISSION_ID) {
        co_await StartFreeplayMission();
    } else {
        co_await StartBombBinderMission();
    }
}

void DefuseBot::SetBombSeed() const {
    GameplayState::BombSeedToUse =
        currentMissionData->OverrideBombSeed ? currentMissionData->RequestedBombSeed : GameplayState::RANDOM_SEED;
}

Task DefuseBot::TakeFromTable(const engine::Component& thing) {
    if (!thing.Owner().IsActiveInHierarchy()) throw std::logic_error(thing.Name() + " is not on the table");
    return PickupHoldable(thing.NeedComponent<FloatingHoldable>());
}

Task DefuseBot::StartFreeplayMission() {
    const FreeplaySettings wanted = currentMissionData->FreeplaySettings.value();
    logger.Debug(
        "StartFreeplayMission with configuration: ModuleCount: {0} Time: {1} IsHardCore: {2} HasNeedy: {3} OnlyMods: "
        "{4}",
        wanted.ModuleCount, wanted.Time, wanted.IsHardCore, wanted.HasNeedy, wanted.OnlyMods);
    const FreeplayDevice& device = *WatchRoom().FreeplayDevice;
    const FreeplaySettings& shown = device.CurrentSettings();
    co_await TakeFromTable(device);
    co_await PressUntil(*device.TimeIncrement, [&] { return shown.Time >= wanted.Time; });
    co_await PressUntil(*device.TimeDecrement, [&] { return shown.Time <= wanted.Time; });
    co_await PressUntil(*device.ModuleCountIncrement, [&] { return shown.ModuleCount >= wanted.ModuleCount; });
    co_await PressUntil(*device.ModuleCountDecrement, [&] { return shown.ModuleCount <= wanted.ModuleCount; });
    co_await PressUntil(*device.NeedyToggle, [&] { return shown.HasNeedy == wanted.HasNeedy; });
    co_await PressUntil(*device.HardcoreToggle, [&] { return shown.IsHardCore == wanted.IsHardCore; });
    SetBombSeed();
    co_await PressUntil(*device.StartButton, IsLeavingSetupRoom);
}

Task DefuseBot::StartBombBinderMission() {
    logger.Debug("StartBombBinderMission");
    co_await GoToDetailPage(/*shouldBeLocked=*/false);
    const DetailPage* page = OpenDetailPage();
    if (!page) co_return;
    if (page != WatchRoom().BombBinder->TutorialDetailPage) SetBombSeed();
    co_await PressUntil(*page->StartButton, IsLeavingSetupRoom);
}

Task DefuseBot::GoToMissionDetailPage(std::shared_ptr<TestMissionData> missionData, bool shouldBeLocked) {
    logger.Debug("GoToMissionDetailPage: {0}", missionData->ToString());
    currentMissionData = missionData;
    co_await WaitForSetupRoom();
    co_await GoToDetailPage(shouldBeLocked);
}

Task DefuseBot::GoToDetailPage(bool shouldBeLocked) {
    const std::string id = currentMissionData->MissionID;
    logger.Debug("GoToDetailPage: {0}", id);
    co_await TakeFromTable(*WatchRoom().BombBinder);
    if (const DetailPage* page = OpenDetailPage())
        co_await PressUntil(*page->BackButton, [] { return !OpenDetailPage(); });

    int tocIndex = 0, pageIndex = 0;
    MissionTableOfContentsMissionEntry* found = nullptr;
    if (!MissionManager::Instance().GetMission(id) || !Contents().FindMissionInBinder(id, tocIndex, pageIndex, found)) {
        logger.Error("Failed to find mission in binder: {0}", id);
        co_return;
    }
    const Ptr entry = found;
    co_await TurnToTable(tocIndex);
    co_await TurnToPage(pageIndex);

    if (!entry)
        logger.Error("Failed to find mission in ToC: {0}", id);
    else if (shouldBeLocked && entry->IsUnlocked)
        logger.Error("Mission {0} is unlocked but we expected to be locked!", id);
    else if (shouldBeLocked)
        logger.Debug("Mission {0} is locked as expected!", id);
    else if (!entry->IsUnlocked)
        logger.Error("Mission is locked and cannot be run right now!: {0}", id);
    else
        co_await PressUntil(*entry->Selectable, OpenDetailPage);
}

Task DefuseBot::TurnToTable(int tocIndex) {
    const auto isOpen = [&] { return Contents().GetCurrentToCIndex() == tocIndex; };
    if (isOpen()) co_return;
    Attempts attempts("turn to the list of tables");
    while (Contents().GetCurrentToCIndex() != LIST_OF_TABLES && attempts.Next()) co_await TurnPage(/*forward=*/false);
    const auto line = LineOfTable(tocIndex);
    co_await TurnToPage(line.first);
    co_await PressUntil(*line.second->Selectable, isOpen);
}

Task DefuseBot::TurnToPage(int pageIndex) {
    Attempts attempts(fmt::format("turn to page {} of the binder", pageIndex + 1));
    while (Contents().GetCurrentPage() != pageIndex && attempts.Next())
        co_await TurnPage(Contents().GetCurrentPage() < pageIndex);
}

Task DefuseBot::TurnPage(bool forward) {
    const MissionTableOfContentsPage& page = *Contents().CurrentToCPage();
    return ChangeToAndSelect((forward ? page.NextButton : page.PreviousButton)->NeedComponent<Selectable>());
}

}  // namespace game
