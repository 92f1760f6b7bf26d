#include "engine/data/Resources.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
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

std::optional<std::string> ReadBytes(int file, std::size_t count) {
    std::string bytes(count, '\0');
    for (std::size_t read = 0; read < count;) {
        const ssize_t more = ::read(file, bytes.data() + read, count - read);
        if (more > 0)
            read += static_cast<std::size_t>(more);
        else if (more == 0 || errno != EINTR)
            return std::nullopt;
    }
    return bytes;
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
    // Another file may take this one's place at any time, so everything is asked of the one that is open.
    const int file = ::open(path.c_str(), O_RDONLY | O_NONBLOCK | O_CLOEXEC);
    if (file < 0) return std::nullopt;
    struct stat status{};
    std::optional<std::string> bytes;
    if (::fstat(file, &status) == 0 && S_ISREG(status.st_mode)) bytes = ReadBytes(file, status.st_size);
    ::close(file);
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
