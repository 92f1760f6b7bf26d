#include "mods/adapters/ModGameCommands.h"

#include <sstream>

#include "core/Bomb.h"
#include "core/TimerComponent.h"
#include "core/interaction/HoldableSpawnPoint.h"
#include "engine/Engine.h"
#include "flow/SceneManager.h"
#include "flow/rooms/GameplayRoom.h"
#include "flow/states/GameplayState.h"
#include "mods/adapters/ModInfoServices.h"
#include "mods/adapters/Proxy.h"
#include "mods/api/JxGameCommands.h"
#include "mods/loading/ModMission.h"
#include "mods/loading/ModProblem.h"
#include "mods/loading/ModSource.h"
#include "progress/FreeplayMissionGenerator.h"
#include "progress/RecordManager.h"
#include "progress/missions/MissionManager.h"

namespace game {
namespace {

int ParseSeed(const std::string& text) {
    std::istringstream words(text);
    int seed = 0;
    char more = 0;
    if (!(words >> seed) || words >> more) throw std::invalid_argument(fmt::format("\"{}\" is no seed", text));
    return seed;
}

GeneratorSetting SettingFor(const std::string& missionId, const JxGeneratorSetting* own) {
    if (missionId == FreeplayMissionGenerator::FREEPLAY_MISSION_ID && GameplayState::FreeplaySettings)
        return FreeplayMissionGenerator::Generate(*GameplayState::FreeplaySettings)->GeneratorSetting;
    if (const auto mission = missionId.empty() ? nullptr : MissionManager::Instance().GetMission(missionId))
        return mission->GeneratorSetting;
    if (!own) throw std::invalid_argument("A bomb needs a mission or a generator setting");
    return ModMission::CreateGeneratorSettingsFromMod(*own);
}

void Refuse(const std::string& mod, const std::string& reason) {
    ReportModProblem(engine::Logger("Mod-" + mod), engine::LogLevel::Warn,
                     "Mod \"{0}\" cannot start a mission now: {1}", mod, reason);
}

}  // namespace

ENGINE_REGISTER(ModGameCommands);

void ModGameCommands::OnCreated() {
    auto& proxy = ProxyOf<JxGameCommands>(*this);
    proxy.OnStartMission.Add(this, &ModGameCommands::StartMission);
    proxy.OnCauseStrike.Add(CauseStrike);
    proxy.OnStartCustomMission.Add(this, &ModGameCommands::StartCustomMission);
    proxy.OnGetBombs.Add(GetBombs);
    proxy.OnCreateBomb.Add(CreateBomb);
    proxy.OnRemoveSolvedBomb.Add(RemoveSolvedBomb);
}

void ModGameCommands::StartMission(const std::string& missionId, const std::string& seed) const {
    const int parsedSeed = ParseSeed(seed);
    if (missionId != ModMission::CUSTOM_MISSION_ID && !MissionManager::Instance().GetMission(missionId))
        return Refuse(ModSource::NameFor(*this), fmt::format("there is no \"{}\"", missionId));
    StartRound([missionId, parsedSeed] { SceneManager::Instance->StartMission(missionId, parsedSeed); });
}

void ModGameCommands::StartCustomMission(const JxMission& mission, const std::string& seed) const {
    ModMission custom;
    custom.ConfigureFrom(mission, ModMission::CUSTOM_MISSION_ID);
    custom.ID = ModMission::CUSTOM_MISSION_ID;
    StartRound([custom, seed = ParseSeed(seed)] { SceneManager::Instance->StartCustomMission(custom, seed); });
}

void ModGameCommands::StartRound(std::function<void()> start) const {
    if (!SceneManager::Instance) return;
    SceneManager::Instance->WhenRoundCanStart(std::move(start), [mod = ModSource::NameFor(*this)] {
        Refuse(mod, fmt::format("the game's state is {}", engine::NameOf(SceneManager::Instance->CurrentState())));
    });
}

void ModGameCommands::CauseStrike(const std::string& reason) {
    Bomb* bomb = ModBombInfo::GetBomb();
    if (!bomb || bomb->HasDetonated()) return;
    RecordManager::Instance().RecordStrike(
        {ComponentTypeEnum::Mod, reason, InteractionTypeEnum::Other, bomb->GetTimer()->TimeElapsed()});
    bomb->OnStrike(nullptr);
}

std::vector<JxBomb*> ModGameCommands::GetBombs() {
    std::vector<JxBomb*> bombs;
    if (const GameplayState* round = GameplayState::Current())
        for (const auto& bomb : round->Bombs)
            if (bomb) bombs.push_back(&bomb->Owner().GetOrAddComponent<JxBomb>());
    return bombs;
}

JxBomb* ModGameCommands::CreateBomb(const std::string& missionId, const JxGeneratorSetting* generatorSettings,
                                    engine::GameObject* spawnTarget, const std::string& seed) {
    GameplayState* round = GameplayState::Current();
    if (!round || !round->IsUnderWay()) return nullptr;
    const int bombSeed = ParseSeed(seed);
    const GeneratorSetting setting = SettingFor(missionId, generatorSettings);
    HoldableSpawnPoint& spawnPoint = engine::Ptr(spawnTarget)->AddComponent<HoldableSpawnPoint>();
    spawnPoint.HoldableTarget = round->Room->BombSpawnPosition->HoldableTarget;  // it is held where the first one is
    spawnPoint.SelectableIndexX = 2;
    spawnPoint.SelectableIndexY = 3;
    Bomb* bomb = round->SpawnBomb(setting, spawnPoint, bombSeed);
    if (!bomb) return nullptr;
    round->Room->AddToGridInUse(bomb->Owner(), spawnPoint);
    return &bomb->Owner().GetOrAddComponent<JxBomb>();
}

bool ModGameCommands::RemoveSolvedBomb(JxBomb* bomb) {
    Bomb* ours = bomb ? bomb->GetComponent<Bomb>() : nullptr;
    return GameplayState::Current() && ours && GameplayState::Current()->RemoveBomb(*ours);
}

}  // namespace game
