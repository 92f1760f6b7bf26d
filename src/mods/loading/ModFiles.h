#pragma once

#include <filesystem>
#include <string>
#include <vector>

/// Looks into folders that strangers have filled.
namespace game::ModFiles {

// The paths of what lies directly in a folder, sorted; none where there is no such folder.
std::vector<std::string> FoldersIn(const std::filesystem::path& folder);
/// The ending is given in lower case, and found in any.
std::vector<std::string> FilesIn(const std::filesystem::path& folder, std::string_view ending);

/// Throws for a file that is missing or longer.
std::string Read(const std::filesystem::path& file, std::size_t mostMegabytes);

}  // namespace game::ModFiles
