#include "mods/loading/ModFiles.h"

#include <fmt/format.h>
#include <strings.h>

#include <algorithm>

#include "engine/data/ContentError.h"
#include "engine/data/Resources.h"

namespace game::ModFiles {
namespace {

namespace fs = std::filesystem;

std::vector<std::string> EntriesIn(const fs::path& folder, fs::file_type type) {
    std::vector<std::string> paths;
    std::error_code unreadable, dangling;
    for (fs::directory_iterator entry(folder, unreadable), end; entry != end; entry.increment(unreadable))
        if (entry->status(dangling).type() == type) paths.push_back(entry->path());
    std::ranges::sort(paths);
    return paths;
}

}  // namespace

std::vector<std::string> FoldersIn(const fs::path& folder) {
    return EntriesIn(folder, fs::file_type::directory);
}

std::vector<std::string> FilesIn(const fs::path& folder, std::string_view ending) {
    std::vector<std::string> paths = EntriesIn(folder, fs::file_type::regular);
    std::erase_if(paths, [ending](const fs::path& path) {
        return strcasecmp(path.extension().c_str(), std::string(ending).c_str()) != 0;
    });
    return paths;
}

std::string Read(const fs::path& file, std::size_t mostMegabytes) {
    std::error_code unreadable;
    if (fs::file_size(file, unreadable) > mostMegabytes << 20 && !unreadable)
        throw engine::ContentError(file, fmt::format("it is longer than {} MB", mostMegabytes));
    std::optional<std::string> bytes = engine::ReadFile(file);
    if (!bytes) throw engine::ContentError(file, unreadable ? unreadable.message() : "it cannot be read");
    return std::move(*bytes);
}

}  // namespace game::ModFiles
