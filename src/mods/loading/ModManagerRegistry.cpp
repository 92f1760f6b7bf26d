// What the loaded mods bring, as the `ModManager` tells it to the rest of the game.

#include "core/generation/BombFace.h"
#include "engine/Engine.h"
#include "mods/adapters/ModBomb.h"
#include "mods/adapters/ModHoldable.h"
#include "mods/adapters/ModModules.h"
#include "mods/adapters/ModRooms.h"
#include "mods/adapters/ModServices.h"
#include "mods/adapters/ModWidget.h"
#include "mods/api/JxFramework.h"
#include "mods/loading/Mod.h"
#include "mods/loading/ModManager.h"
#include "mods/loading/ModProblem.h"
#include "mods/loading/ModSource.h"

namespace game {
namespace {

const engine::Logger modRegistryLog("ModManager");

constexpr int MODULES_OF_OWN_CASE = 11;
constexpr int MODULES_OF_OWN_FRONT_FACE = 5;

template <class Base, class Adapter>
std::vector<Base*> AsBases(const std::vector<Adapter*>& adapters) {
    return {adapters.begin(), adapters.end()};
}

/// A mod's own class that derives from one of the API has no adapter until it is asked for.
template <class Adapter, class Proxy>
std::vector<Adapter*> AdaptersOf(const std::vector<Proxy*>& proxies) {
    std::vector<Adapter*> adapters;
    for (const Proxy* proxy : proxies) adapters.push_back(&proxy->Owner().template GetOrAddComponent<Adapter>());
    return adapters;
}

template <class Room>
std::vector<Room*> Filled(std::vector<Room*> rooms) {
    for (Room* room : rooms) room->CopySettingsFromProxy();
    return rooms;
}

std::vector<ModHoldable*> AvailableIn(JxHoldable::HoldableAvailabilityEnum room, std::vector<ModHoldable*> holdables) {
    std::erase_if(holdables, [room](const ModHoldable* holdable) {
        const auto availability = holdable->NeedComponent<JxHoldable>().HoldableAvailability;
        return availability != room && availability != JxHoldable::HoldableAvailabilityEnum::ALL;
    });
    return holdables;
}

int MostModulesOf(const std::vector<JxBomb*>& cases, bool frontFaceOnly) {
    int most = -1;
    for (const JxBomb* bombCase : cases) most = std::max(most, SlotsOf(*bombCase, frontFaceOnly) - 1);
    return most;
}

}  // namespace

template <class T>
std::vector<T*> ModManager::GetAllModObjects() const {
    std::vector<T*> all;
    for (const auto& mod : loadedMods) std::ranges::copy(mod->GetModObjects<T>(), std::back_inserter(all));
    return all;
}

void ModManager::AddModContent(Mod& mod) {
    for (const ModService* service : mod.GetModObjects<ModService>())
        mod.AddServiceObject(engine::Instantiate(service->Owner(), &Owner()));
    for (const JxBombModule* module : mod.GetModObjects<JxBombModule>())
        if (!RegisterModule(module->ModuleType, module->GetComponent<ModBombComponent>()))
            ReportModProblem(modRegistryLog, engine::LogLevel::Warn,
                             "Duplicate mod module with ID \"{0}\" found! Skipping.", module->ModuleType);
    for (const JxNeedyModule* module : mod.GetModObjects<JxNeedyModule>())
        if (!RegisterModule(module->ModuleType, module->GetComponent<ModNeedyComponent>()))
            ReportModProblem(modRegistryLog, engine::LogLevel::Warn,
                             "Duplicate mod needy module with ID \"{0}\" found! Skipping.", module->ModuleType);
}

void ModManager::RemoveModContent(const Mod& mod) {
    mod.RemoveServiceObjects();
    for (const JxBombModule* module : mod.GetModObjects<JxBombModule>()) UnregisterModule(module->ModuleType);
    for (const JxNeedyModule* module : mod.GetModObjects<JxNeedyModule>()) UnregisterModule(module->ModuleType);
}

/// False when the type is taken.
bool ModManager::RegisterModule(const std::string& type, BombComponent* module) {
    if (HasBombComponent(type)) return false;
    if (freeModulePlaces.empty()) {
        loadedBombComponents.push_back({type, module});
    } else {
        loadedBombComponents[freeModulePlaces.back()] = {type, module};
        freeModulePlaces.pop_back();
    }
    return true;
}

void ModManager::UnregisterModule(const std::string& type) {
    for (std::size_t place = 0; place < loadedBombComponents.size(); ++place) {
        if (!loadedBombComponents[place].Template || loadedBombComponents[place].Type != type) continue;
        loadedBombComponents[place] = {};
        freeModulePlaces.push_back(place);
    }
}

void ModManager::LogLoadedModules() const {
    std::string lines;
    for (const auto& [type, module] : loadedBombComponents)
        if (module) lines += fmt::format("Mod: {0} ModuleID: {1}\n", module->NeedComponent<ModSource>().ModName, type);
    if (!lines.empty()) modRegistryLog.Debug("Loaded modules:\n{0}", lines);
}

std::vector<ModBombComponent*> ModManager::GetSolvableBombModules() const {
    std::vector<ModBombComponent*> modules;
    for (const RegisteredModule& entry : loadedBombComponents)
        if (auto* module = dynamic_cast<ModBombComponent*>(entry.Template.Get());
            module && !module->GetComponent<JxNeedyModule>())
            modules.push_back(module);
    return modules;
}

std::vector<ModNeedyComponent*> ModManager::GetNeedyModules() const {
    std::vector<ModNeedyComponent*> modules;
    for (const RegisteredModule& entry : loadedBombComponents)
        if (auto* module = dynamic_cast<ModNeedyComponent*>(entry.Template.Get())) modules.push_back(module);
    return modules;
}

bool ModManager::HasBombComponent(const std::string& moduleName) const {
    return std::ranges::any_of(loadedBombComponents, [&](const RegisteredModule& entry) {
        return entry.Template && entry.Type == moduleName;
    });
}

std::vector<Bomb*> ModManager::GetBombs() const {
    return AsBases<Bomb>(AdaptersOf<ModBomb>(GetAllModObjects<JxBomb>()));
}

std::vector<Widget*> ModManager::GetWidgets() const {
    return AsBases<Widget>(AdaptersOf<ModWidget>(GetAllModObjects<JxWidget>()));
}

std::vector<GameplayRoom*> ModManager::GetGameplayRooms() const {
    return AsBases<GameplayRoom>(Filled(GetAllModObjects<ModGameplayRoom>()));
}

std::vector<SetupRoom*> ModManager::GetSetupRooms() const {
    return AsBases<SetupRoom>(Filled(GetAllModObjects<ModSetupRoom>()));
}

std::vector<ModHoldable*> ModManager::GetSetupRoomHoldables() const {
    return AvailableIn(JxHoldable::HoldableAvailabilityEnum::SETUP, GetAllModObjects<ModHoldable>());
}

std::vector<ModHoldable*> ModManager::GetGameplayRoomHoldables() const {
    return AvailableIn(JxHoldable::HoldableAvailabilityEnum::GAMEPLAY, GetAllModObjects<ModHoldable>());
}

int ModManager::GetMaximumModules() const {
    return MostModulesOf(GetAllModObjects<JxBomb>(), /*frontFaceOnly=*/false);
}

int ModManager::GetMaximumModulesFrontFace() const {
    return MostModulesOf(GetAllModObjects<JxBomb>(), /*frontFaceOnly=*/true);
}

int ModManager::LargestBomb(bool frontFaceOnly) {
    const int own = frontFaceOnly ? MODULES_OF_OWN_FRONT_FACE : MODULES_OF_OWN_CASE;
    return Instance ? std::max(own, MostModulesOf(Instance->GetAllModObjects<JxBomb>(), frontFaceOnly)) : own;
}

void ModManager::BackupSoundOverride(JxSoundOverride::SoundEffect effect, const engine::SoundGroup& group) {
    soundOverrideBackups.try_emplace(effect, group);
}

const engine::SoundGroup* ModManager::GetSoundOverrideBackup(JxSoundOverride::SoundEffect effect) const {
    const auto found = soundOverrideBackups.find(effect);
    return found == soundOverrideBackups.end() ? nullptr : &found->second;
}

}  // namespace game
