#pragma once

#include <filesystem>
#include <string_view>

namespace game {

/// Makes the file's folder and replaces the file. Throws when that fails.
void WriteManualFile(const std::filesystem::path& path, std::string_view bytes);

}  // namespace game
