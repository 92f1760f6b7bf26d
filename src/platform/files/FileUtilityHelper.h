#pragma once

#include <filesystem>
#include <functional>
#include <string>

#include "engine/data/Type.h"

namespace game {

/// Does the file store's work on disk. A save either replaces the whole file or leaves the old one, whenever the
/// process ends; a damaged file of the player's is never overwritten. Failures are logged and go to `SaveProblems`.
class FileUtilityHelper {
public:
    /// For a run that only shows something: the player's files are read, and the data folder stays as it is.
    static inline bool OnlyReads = false;

    /// Takes the data folder for this run. Where another game has it, the player is told, and nothing is saved until
    /// that game has ended.
    static void LockDataFolder();
    /// False while another game has the data folder, and in a run that only reads. Once it is free, the first call
    /// joins what both have played.
    static bool CanSave();
    /// What joins it: `PlayerData`, which alone knows what is in the files.
    static inline void (*OnFolderInherited)() = nullptr;

    static bool LoadFile(const std::string& path, const engine::Type& type, void* value, bool usePersistentDataPath);
    static bool Save(const std::string& path, const engine::Type& type, const void* value, bool usePersistentDataPath);
    /// The same for a text as it stands.
    static bool SaveText(const std::string& path, const std::string& text, bool usePersistentDataPath);

    /// Renames a damaged file of the player's to NAME.bad, or NAME.bad2 and so on where earlier ones lie.
    static void SetAside(const std::string& path, const std::string& reason);

private:
    /// What `write` throws counts as a failure to save.
    static bool SaveBytes(const std::string& path, bool usePersistentDataPath,
                          const std::function<std::string()>& write);
};

}  // namespace game
