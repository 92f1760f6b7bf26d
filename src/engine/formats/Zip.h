#pragma once

#include <filesystem>
#include <map>
#include <string>

namespace engine {

/// The files of a zip archive by name, unpacked into memory. Throws a `ContentError` for an archive that is damaged or
/// too large, or that has a name which leads out of it. May be called on any thread.
std::map<std::string, std::string> Unzip(std::string_view archive);
/// The same from a file, which the error names.
std::map<std::string, std::string> UnzipFile(const std::filesystem::path& path);

}  // namespace engine
