#include "progress/PlayerData.h"

#include "engine/Application.h"
#include "platform/files/FileUtilityHelper.h"
#include "progress/DemoManager.h"
#include "progress/ModSettingsManager.h"
#include "progress/PlayerSettingsManager.h"
#include "progress/ProgressionManager.h"
#include "progress/RecordManager.h"
#include "progress/StatsManager.h"

namespace game {

// From the start of a run to its end, whatever scene it is in.
const bool KEEPS_PLAYER_DATA = [] {
    FileUtilityHelper::OnFolderInherited = &PlayerData::Join;
    engine::Application::OnQuitting.Add([] {
        // A round that is over counts, although its results never come. A pause is different: while the game goes on, a
        // defused bomb can still explode.
        RecordManager& records = RecordManager::Instance();
        const auto round = records.GetCurrentRecord();
        if (round && round->Result != GameResultEnum::Incomplete) records.FinalizeRound();
        PlayerData::Save();
    });
    engine::Application::OnPause.Add([](bool paused) {
        if (paused) PlayerData::Save();  // a phone ends a paused game without a word
    });
    return true;
}();

void PlayerData::Save() {
    OnSaving();
    FileUtilityHelper::CanSave();  // what another game has left is to be seen, also where there is nothing to save
    ProgressionManager::Instance().WriteProgressionSaveData();
    RecordManager::Instance().WriteRecordsSaveData();
    StatsManager::Instance().WriteStatsSaveData();
    PlayerSettingsManager::Instance().WriteUnsavedSettings();
    ModSettingsManager::Instance().WriteUnsavedSettings();
    DemoManager::Instance().WriteUnsavedSettings();
}

void PlayerData::Join() {
    PlayerSettingsManager::Instance().JoinSettings();
    ModSettingsManager::Instance().JoinSettings();
    DemoManager::Instance().JoinSettings();
    ProgressionManager& progression = ProgressionManager::Instance();
    progression.JoinSaveData();
    RecordManager::Instance().JoinSaveData();
    StatsManager::Instance().JoinSaveData();
    if (progression.Initialized() && RecordManager::Instance().Initialized()) {
        RecordManager::Instance().UpdateSectionStats();
        StatsManager::Instance().ReplaceStatValue(StatsIDs::STAT_MODULE_TYPE_PROGRESS,
                                                  progression.GetDisarmedComponentTypes().size());
    }
    Save();
}

}  // namespace game
