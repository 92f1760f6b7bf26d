#include "platform/files/FileUtilityHelper.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <set>

#include "engine/Application.h"
#include "engine/data/Resources.h"
#include "engine/data/Xml.h"
#include "engine/log/Logger.h"
#include "platform/files/SaveProblems.h"

namespace game {
namespace {

namespace fs = std::filesystem;

const engine::Logger fileUtilityLog("FileUtilityHelper");

/// Damaged files that could not be set aside yet.
std::set<fs::path> stillDamaged;

enum class FolderLock {
    Ours,     ///< or one that cannot be locked
    Missing,  ///< there is no folder to lock yet
    AnotherGames,
};
FolderLock folderLock = FolderLock::Ours;

fs::path FullPath(const std::string& path, bool usePersistentDataPath) {
    return usePersistentDataPath ? engine::Application::PersistentDataPath / path : fs::path(path);
}

/// Only "no such file" is missing: a link that leads nowhere is not, nor a file that can't be examined.
bool IsMissing(const fs::path& path) {
    std::error_code unknown;
    return fs::symlink_status(path, unknown).type() == fs::file_type::not_found;
}

/// What a working link leads to; else the path itself.
fs::path Followed(const fs::path& path) {
    std::error_code error;
    const fs::path target = fs::canonical(path, error);
    return error ? path : target;
}

std::error_code LastError() {
    return {errno, std::generic_category()};
}

FolderLock AskForFolder(const fs::path& folder) {
    std::error_code toldByTheSave;
    fs::create_directories(folder, toldByTheSave);
    const int descriptor = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (descriptor < 0) return FolderLock::Missing;
    // The lock ends with the process, however that ends, so the descriptor stays open.
    if (::flock(descriptor, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return FolderLock::Ours;
    ::close(descriptor);
    return FolderLock::AnotherGames;
}

std::error_code MoveAside(const fs::path& file) {
    fs::path aside = file.string() + ".bad";
    std::error_code error;
    for (int number = 2; !IsMissing(aside); ++number) {
        if (!fs::exists(fs::symlink_status(aside, error))) return error;
        aside = fmt::format("{}.bad{}", file.string(), number);
    }
    if (!IsMissing(file)) fs::rename(file, aside, error);
    if (error) return error;
    stillDamaged.erase(file);
    fileUtilityLog.Warn("Set \"{0}\" aside as \"{1}\".", file.string(), aside.string());
    return {};
}

std::error_code WriteAndFlush(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t written = ::write(file, bytes.data(), bytes.size());
        if (written >= 0)
            bytes.remove_prefix(static_cast<std::size_t>(written));
        else if (errno != EINTR)
            return LastError();
    }
    return ::fdatasync(file) == 0 ? std::error_code() : LastError();
}

/// Writes beside the file, flushes, and renames. Throws.
void Replace(const fs::path& file, std::string_view bytes) {
    std::error_code error;
    if (file.has_parent_path()) fs::create_directories(file.parent_path(), error);
    if (!error && stillDamaged.contains(file)) error = MoveAside(file);
    if (error) throw std::system_error(error);

    const fs::path target = Followed(file);
    const fs::path draft = target.string() + ".tmp";
    const int descriptor = ::open(draft.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0666);
    if (descriptor < 0) throw std::system_error(LastError());
    error = WriteAndFlush(descriptor, bytes);
    if (::close(descriptor) != 0 && !error) error = LastError();
    if (!error) fs::rename(draft, target, error);
    if (!error) return;
    ::unlink(draft.c_str());
    throw std::system_error(error);
}

}  // namespace

void FileUtilityHelper::LockDataFolder() {
    const fs::path& folder = engine::Application::PersistentDataPath;
    folderLock = AskForFolder(folder);
    if (folderLock == FolderLock::AnotherGames) SaveProblems::Report({SaveProblem::Kind::InUse, folder});
}

bool FileUtilityHelper::CanSave() {
    if (OnlyReads) return false;
    if (folderLock == FolderLock::Ours) return true;
    const fs::path& folder = engine::Application::PersistentDataPath;
    folderLock = AskForFolder(folder);
    if (folderLock != FolderLock::Ours) return folderLock != FolderLock::AnotherGames;
    SaveProblems::Report({SaveProblem::Kind::WorksAgain, folder});
    if (OnFolderInherited) OnFolderInherited();
    return true;
}

bool FileUtilityHelper::LoadFile(const std::string& path, const engine::Type& type, void* value,
                                 bool usePersistentDataPath) {
    const fs::path file = FullPath(path, usePersistentDataPath);
    fileUtilityLog.Info("Attempting to load \"{0}\"...", file.string());
    try {
        const std::optional<std::string> bytes = engine::ReadFile(file);
        if (!bytes) throw std::runtime_error(IsMissing(file) ? "there is no such file" : "it cannot be read");
        engine::ReadXmlText(*bytes, type, value);
    } catch (const std::exception& failure) {
        fileUtilityLog.Warn("Failed to load \"{0}\": {1}", file.string(), failure.what());
        if (IsMissing(file)) return false;
        if (usePersistentDataPath)
            SetAside(path, failure.what());
        else
            SaveProblems::Report({SaveProblem::Kind::Unreadable, file, failure.what()});
        return false;
    }
    stillDamaged.erase(file);  // another game may have replaced it
    fileUtilityLog.Info("Successfully loaded \"{0}\".", file.string());
    return true;
}

bool FileUtilityHelper::Save(const std::string& path, const engine::Type& type, const void* value,
                             bool usePersistentDataPath) {
    return SaveBytes(path, usePersistentDataPath, [&] { return engine::WriteXmlText(type, value); });
}

bool FileUtilityHelper::SaveText(const std::string& path, const std::string& text, bool usePersistentDataPath) {
    return SaveBytes(path, usePersistentDataPath, [&] { return text; });
}

bool FileUtilityHelper::SaveBytes(const std::string& path, bool usePersistentDataPath,
                                  const std::function<std::string()>& write) {
    const fs::path file = FullPath(path, usePersistentDataPath);
    if (usePersistentDataPath && !CanSave()) return false;
    fileUtilityLog.Info("Attempting to save \"{0}\"...", file.string());
    try {
        Replace(file, write());
    } catch (const std::exception& failure) {
        fileUtilityLog.Error("Failed to save \"{0}\": {1}", file.string(), failure.what());
        SaveProblems::Report({SaveProblem::Kind::NotSaved, file, failure.what()});
        return false;
    }
    fileUtilityLog.Info("Successfully saved \"{0}\".", file.string());
    SaveProblems::NoteSaved(file);
    return true;
}

void FileUtilityHelper::SetAside(const std::string& path, const std::string& reason) {
    const fs::path file = FullPath(path, true);
    stillDamaged.insert(file);
    const bool isStuck = OnlyReads || folderLock == FolderLock::AnotherGames || MoveAside(file);
    SaveProblems::Report({isStuck ? SaveProblem::Kind::Unreadable : SaveProblem::Kind::SetAside, file, reason});
}

}  // namespace game
