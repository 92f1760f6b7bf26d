#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

namespace engine {

/// The read-only files that come with the game, named by their path below a root. The roots are `content/`, found
/// in or above the program's folder, and `packaged/` beside the program, where the build puts what it makes.
class Resources {
public:
    /// Adds a root whose files hide those of the same name in the others.
    static void AddRoot(const std::filesystem::path& root);
    static std::filesystem::path ProgramFolder();

    /// None when there is no such file or folder, or when the name leads out of the roots.
    static std::optional<std::filesystem::path> Find(const std::string& name);
    /// The file's bytes. Throws a `ContentError` when it is missing.
    static std::string Read(const std::string& name);
    static std::optional<std::string> TryRead(const std::string& name);
    /// The names of all files in and below a folder that have this ending, sorted.
    static std::vector<std::string> List(const std::string& folder, const std::string& ending = {});
};

/// The bytes of any file; none when it cannot be read.
std::optional<std::string> ReadFile(const std::filesystem::path& path);
/// Makes the file's folder, and replaces a file of that name. Throws when it cannot.
void WriteFile(const std::filesystem::path& path, std::string_view bytes);

}  // namespace engine
