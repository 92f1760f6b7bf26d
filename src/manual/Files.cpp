#include "manual/Files.h"

#include <fstream>

namespace game {

void WriteManualFile(const std::filesystem::path& path, std::string_view bytes) {
    std::filesystem::create_directories(path.parent_path());
    std::ofstream file(path, std::ios::binary);
    file << bytes;
    file.close();
    if (!file) throw std::runtime_error("Could not write " + path.string());
}

}  // namespace game
