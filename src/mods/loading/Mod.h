#pragma once

#include "engine/data/Bundle.h"
#include "engine/localization/LanguageSource.h"
#include "engine/log/Logger.h"
#include "mods/loading/ModInfo.h"
#include "mods/loading/ModSounds.h"

namespace game {

struct Mission;
struct TableOfContentsMetaData;

/// One mod folder that has been loaded: its settings, its code, and what its bundles hold, with the game's adapter
/// beside each component of the mod API. It is kept whole when it is unloaded, so that it can come back from memory.
class Mod {
public:
    const std::string ModID;
    const std::string Title;
    const std::string Version;
    /// The roots of its templates, in loading order.
    std::vector<engine::Ptr<engine::GameObject>> ModObjects;
    /// Its pages for the manual: PDF files.
    const std::vector<std::string> ModuleManualPaths, NeedyModuleManualPaths, AppendixManualPaths;
    /// False once anything was left out.
    bool IsWhole = true;

    /// Runs nothing of the mod yet.
    explicit Mod(const ModInfo& info);

    /// Where the player's copies of the mods' settings are kept.
    static std::filesystem::path SettingsFolder();
    const std::string& GetModPath() const { return modDirectory; }

    /// Logs what fails. The mod is not whole then, and without its code nobody could defuse its modules or light its
    /// rooms, so its bundles are better left alone.
    void LoadSettingsAndAssemblies();
    void LoadModSettings();
    void LoadModAssemblies();

    std::vector<std::string> GetAssetBundlePaths() const;
    /// Makes a bundle of an archive's files. Its names resolve in itself, in the mod's earlier bundles, then in the
    /// game.
    engine::Bundle& OpenBundle(engine::Bundle::Files files);
    /// Takes in what the bundle holds. Throws when a template is damaged, or a module's or a room's class missing;
    /// anything else that is damaged gets a line in the log and is left out.
    void LoadBundle(engine::Bundle& bundle);
    /// After the last bundle, which may name the files of any other: frees them all, and makes the mod's terms known.
    void CloseBundles();

    /// Those that stand on the roots of its templates.
    template <class T>
    std::vector<T*> GetModObjects() const {
        std::vector<T*> found;
        for (const auto& object : ModObjects)
            if (T* component = object ? object->GetComponent<T>() : nullptr) found.push_back(component);
        return found;
    }
    void AddServiceObject(engine::GameObject& object) { serviceObjects.emplace_back(&object); }
    void RemoveServiceObjects() const;

    // Its sounds, missions and texts. Modules and services are the manager's matter.
    void Unload() const;
    void Reload() const;

private:
    void LoadSceneObject(engine::GameObject& root, bool isPart);
    void Attempt(const std::function<void()>& load);
    void LoadMissions(const engine::Bundle& bundle);
    void LoadTables(const engine::Bundle& bundle);
    void LoadAudioClips();

    const engine::Logger logger;
    const std::string modDirectory;
    std::string modSettingsPath;
    const std::string modEngineVersion;
    /// The first has no files, and holds the classes of the libraries. Each is the parent of the next.
    std::vector<std::unique_ptr<engine::Bundle>> bundles;
    std::vector<engine::Ptr<engine::GameObject>> serviceObjects;
    ModSounds sounds;
    /// Among the `Localizer`'s sources while the mod is loaded.
    const std::shared_ptr<engine::LanguageSource> terms = std::make_shared<engine::LanguageSource>();
    int tableCount = 0;
    std::size_t tableLines = 0;
    std::vector<std::shared_ptr<TableOfContentsMetaData>> tocs;
    std::vector<std::shared_ptr<Mission>> missions;
};

}  // namespace game
