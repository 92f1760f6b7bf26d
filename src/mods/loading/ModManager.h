#pragma once

#include <chrono>
#include <map>
#include <set>

#include "engine/audio/Audio.h"
#include "engine/render/assets/Assets.h"
#include "engine/scene/Component.h"
#include "mods/api/JxSoundOverride.h"
#include "mods/loading/ModInfo.h"

namespace game {

class Bomb;
class BombComponent;
class GameplayRoom;
class Mod;
class ModBombComponent;
class ModDefaultTemplates;
class ModHoldable;
class ModNeedyComponent;
class SetupRoom;
class Widget;
struct Mission;
struct TableOfContentsMetaData;

/// Owns every mod of a run: finds their folders, keeps the list of those that are switched off, loads and unloads
/// them, and answers the rest of the game's questions about what they bring. A mod is named by the path of its folder.
/// The manager outlives every scene; a test or a picture may have none.
class ModManager : public engine::Component {
public:
    struct LoadingStatus {
        enum class State { Loading, Disabling, BuildingManual, LoadComplete };
        BOOST_DESCRIBE_NESTED_ENUM(State, Loading, Disabling, BuildingManual, LoadComplete)

        State CurrentState = State::Loading;
        std::string CurrentModName;
        int CurrentItemNum = 0;  ///< from 1
        int TotalItemNum = 0;
        std::string CurrentFileName;  ///< the mod's path
        ModSourceEnum CurrentModType = ModSourceEnum::Invalid;
    };
    using Paths = std::vector<std::string>;

    static constexpr int MOD_QUALITY_INDEX = 2;
    /// Relative to the working folder.
    static constexpr const char* MOD_PATH = "mods";
    static inline engine::Ptr<ModManager> Instance;

    engine::TexturePtr PlaceHolderTexture;  ///< for a mod without a picture
    bool slowModLoading = false;            ///< waits a second after each mod, to look at the loading screen

    engine::Ptr<game::ModDefaultTemplates> ModDefaultTemplates;  ///< once mods have been enabled
    bool HaveModsEverBeenUnloaded = false;
    std::vector<std::shared_ptr<Mission>> ModMissions;
    std::vector<std::shared_ptr<TableOfContentsMetaData>> ModMissionToCs;
    /// By path, as of the last `ReloadModMetaData`.
    std::map<std::string, ModInfo> InstalledModInfos;
    /// The paths of those that the last loading run could not load, or not whole.
    std::set<std::string> FaultyMods;
    engine::Event<void(const LoadingStatus&)> OnLoadingStatusChange;

    // What is installed, and what of it is wanted (ModManager.cpp). None of this runs a mod's code.

    /// The player has accepted the warning.
    void EnableMods();
    /// Unloads nothing.
    void DisableMods();
    bool AreModsEnabled() const;
    /// Whether there is any folder that could be a mod.
    bool ModsFound() const;
    bool ShouldShowModBrochure() const;

    void ReloadModMetaData();
    /// Logs why there is none.
    std::optional<ModInfo> GetModInfoFromPath(const std::string& path, ModSourceEnum source) const;
    std::string GetModTitle(const std::string& modPath) const;
    engine::TexturePtr GetLocalPreviewTexture(const ModInfo& info);

    Paths GetAllModPathsFromSource(ModSourceEnum source) const;
    Paths GetModPathsFromFolder() const;
    Paths GetModPathsFromService() const;
    Paths GetEnabledModPaths(ModSourceEnum source) const;
    Paths GetDisabledModPaths() const;
    bool IsModEnabled(const std::string& modPath) const;
    // Both are saved at once, and take effect with the next loading run.
    void AddModToDisabledList(const std::string& modPath);
    void RemoveModFromDisabledList(const std::string& modPath);

    // The loading run (ModManagerLoading.cpp).

    /// Unloads the disabled mods and loads the enabled ones. Does nothing unless mods are enabled, or while another
    /// run goes on.
    engine::Task CheckAndLoadMods();
    void UpdateLoadingStatus(const LoadingStatus& status) const;

    // What the loaded mods bring (ModManagerRegistry.cpp). These are all templates.

    /// In the order in which they finished loading.
    const std::vector<std::shared_ptr<game::Mod>>& LoadedMods() const { return loadedMods; }
    std::vector<ModBombComponent*> GetSolvableBombModules() const;
    std::vector<ModNeedyComponent*> GetNeedyModules() const;
    bool HasBombComponent(const std::string& moduleName) const;
    std::vector<Bomb*> GetBombs() const;
    std::vector<Widget*> GetWidgets() const;
    std::vector<GameplayRoom*> GetGameplayRooms() const;
    std::vector<SetupRoom*> GetSetupRooms() const;
    std::vector<ModHoldable*> GetSetupRoomHoldables() const;
    std::vector<ModHoldable*> GetGameplayRoomHoldables() const;
    // Of the largest case that a mod brings, less the timer's slot; -1 without any.
    int GetMaximumModules() const;
    int GetMaximumModulesFrontFace() const;
    /// The same of all cases, the game's own among them. Needs no `Instance`.
    static int LargestBomb(bool frontFaceOnly);

    /// Keeps the game's own group of an effect; only the first call for each counts.
    void BackupSoundOverride(JxSoundOverride::SoundEffect effect, const engine::SoundGroup& group);
    const engine::SoundGroup* GetSoundOverrideBackup(JxSoundOverride::SoundEffect effect) const;

private:
    struct RegisteredModule {
        std::string Type;
        engine::Ptr<BombComponent> Template;  ///< empty in a free place
    };

    void OnCreated() override;
    void CreateDefaultTemplates();

    engine::Task UnloadDisabledMods();
    engine::Task LoadModSource(ModSourceEnum source);
    engine::Task LoadModSourceParallel(ModSourceEnum source);
    engine::Task LoadMod(std::string modPath, ModSourceEnum source);
    std::shared_ptr<game::Mod> TakeUnloadedMod(const std::string& modPath);
    bool ClaimID(const std::shared_ptr<game::Mod>& mod);
    engine::Task LoadNewMod(std::string modPath, ModSourceEnum source);
    engine::Task LoadModAssetBundles(std::shared_ptr<game::Mod> mod);
    engine::Task LoadBundleInBackground(std::shared_ptr<game::Mod> mod, std::string path);
    engine::Task UnloadMod(std::string modPath);
    engine::Task WorkUntil(std::function<bool()> isDone);
    engine::Task EndFrameWhenDue();
    /// Of the exception that is being handled.
    void ReportFailureOf(game::Mod& mod, const std::string& place);
    Paths GetPathsToLoad(ModSourceEnum source) const;
    std::shared_ptr<game::Mod> FindLoadedMod(const std::string& modPath) const;

    void AddModContent(game::Mod& mod);
    void RemoveModContent(const game::Mod& mod);
    bool RegisterModule(const std::string& type, BombComponent* module);
    void UnregisterModule(const std::string& type);
    void LogLoadedModules() const;
    template <class T>
    std::vector<T*> GetAllModObjects() const;

    bool modsEnabled = false;
    std::weak_ptr<void> loadingRun;  ///< lives as long as the task
    std::int64_t workingFrame = -1;
    std::chrono::steady_clock::time_point workingSince;

    std::map<std::string, std::shared_ptr<game::Mod>> modsByID;  ///< those that are loaded, or are being
    std::vector<std::shared_ptr<game::Mod>> loadedMods;
    std::map<std::string, std::shared_ptr<game::Mod>> unloadedMods;
    /// Never used again, since a new version has replaced them or they were not whole. Their code stays loaded.
    std::vector<std::shared_ptr<game::Mod>> retiredMods;
    /// Seeds pick by place in this list. A new module takes the place that was freed last.
    std::vector<RegisteredModule> loadedBombComponents;
    std::vector<std::size_t> freeModulePlaces;
    std::map<JxSoundOverride::SoundEffect, engine::SoundGroup> soundOverrideBackups;
    std::map<std::string, engine::TexturePtr> localPreviewImageCache;

    BOOST_DESCRIBE_CLASS(ModManager, (engine::Component), (PlaceHolderTexture, slowModLoading), (), ())
};

}  // namespace game
