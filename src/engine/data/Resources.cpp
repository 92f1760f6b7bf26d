#include "engine/data/Resources.h"

#include <fstream>
#include <set>

#include "engine/data/ContentError.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

std::vector<fs::path> StandardRoots() {
    const fs::path program = Resources::ProgramFolder();
    for (fs::path folder = program; folder.has_relative_path(); folder = folder.parent_path())
        if (fs::is_directory(folder / "content")) return {folder / "content", program / "packaged"};
    return {"content", program / "packaged"};
}

std::vector<fs::path>& Roots() {
    static std::vector<fs::path> roots = StandardRoots();
    return roots;
}

}  // namespace

void Resources::AddRoot(const fs::path& root) {
    Roots().insert(Roots().begin(), root);
}

fs::path Resources::ProgramFolder() {
    std::error_code unknown;
    return fs::read_symlink("/proc/self/exe", unknown).parent_path();
}

std::optional<fs::path> Resources::Find(const std::string& name) {
    const fs::path relative = fs::path(name).lexically_normal();
    if (relative.empty() || relative.is_absolute() || *relative.begin() == "..") return std::nullopt;
    std::error_code unreadable;
    for (const fs::path& root : Roots())
        if (fs::exists(root / relative, unreadable)) return root / relative;
    return std::nullopt;
}

std::string Resources::Read(const std::string& name) {
    std::optional<std::string> bytes = TryRead(name);
    if (!bytes) throw ContentError(name, "there is no such file");
    return std::move(*bytes);
}

std::optional<std::string> Resources::TryRead(const std::string& name) {
    const auto path = Find(name);
    return path ? ReadFile(*path) : std::nullopt;
}

std::vector<std::string> Resources::List(const std::string& folder, const std::string& ending) {
    std::set<std::string> names;
    for (const fs::path& root : Roots()) {
        std::error_code missing;
        for (const auto& entry : fs::recursive_directory_iterator(root / folder, missing)) {
            std::string name = entry.path().lexically_relative(root).generic_string();
            if (entry.is_regular_file() && name.ends_with(ending)) names.insert(std::move(name));
        }
    }
    return {names.begin(), names.end()};
}

std::optional<std::string> ReadFile(const fs::path& path) {
    std::error_code unreadable;
    const auto size = fs::file_size(path, unreadable);
    if (unreadable) return std::nullopt;
    std::string bytes(size, '\0');
    std::ifstream file(path, std::ios::binary);
    if (!file.read(bytes.data(), static_cast<std::streamsize>(size))) return std::nullopt;
    return bytes;
}

void WriteFile(const fs::path& path, std::string_view bytes) {
    if (path.has_parent_path()) fs::create_directories(path.parent_path());
    std::ofstream file(path, std::ios::binary);
    file << bytes;
    file.close();
    if (!file) throw std::runtime_error(path.string() + " cannot be written");
}

}  // namespace engine
