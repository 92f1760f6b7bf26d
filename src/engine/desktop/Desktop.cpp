#include "engine/desktop/Desktop.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <optional>

#include "engine/log/Logger.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

const Logger desktopLog("Desktop");

/// No shell reads the path, and an absolute one is never taken for an option. The viewer gets none of the game's
/// files, and a session of its own, so that it outlives a game that is stopped from the terminal.
std::optional<pid_t> StartOpener(std::string program, const std::filesystem::path& path) {
    std::string argument = std::filesystem::absolute(path);
    char* arguments[] = {program.data(), argument.data(), nullptr};

    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_addopen(&files, STDIN_FILENO, "/dev/null", O_RDONLY, 0);
    posix_spawn_file_actions_addopen(&files, STDOUT_FILENO, "/dev/null", O_WRONLY, 0);
    posix_spawn_file_actions_addclosefrom_np(&files, STDERR_FILENO + 1);
    posix_spawnattr_t attributes;
    posix_spawnattr_init(&attributes);
    posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETSID);

    pid_t process = 0;
    const int error = posix_spawnp(&process, program.c_str(), &files, &attributes, arguments, environ);
    posix_spawnattr_destroy(&attributes);
    posix_spawn_file_actions_destroy(&files);
    return error == 0 ? std::optional(process) : std::nullopt;
}

/// An opener may run for as long as the viewer that it started.
class OpenerWatch : public Component {
public:
    pid_t Process = 0;
    std::function<void()> OnFailure;

private:
    void OnStep() override {
        int status = 0;
        if (waitpid(Process, &status, WNOHANG) == 0) return;
        Destroy(&Owner());
        if (status != 0) OnFailure();
    }
};

}  // namespace

void Desktop::Show(const std::filesystem::path& path, std::function<void()> onFailure) {
    const auto fail = [path, onFailure] {
        desktopLog.Warn("Nothing could open {0}", path.string());
        if (onFailure) onFailure();
    };
    std::error_code unreadable;
    const bool canTry = !Opener.empty() && std::filesystem::exists(path, unreadable);
    const std::optional<pid_t> process = canTry ? StartOpener(Opener, path) : std::nullopt;
    if (!process) return fail();

    auto& watch = GameObject::Create("Opener").AddComponent<OpenerWatch>();
    watch.Process = *process;
    watch.OnFailure = fail;
    World::KeepAcrossScenes(watch.Owner());
}

std::string Desktop::AddressOf(const std::filesystem::path& file) {
    constexpr std::string_view PLAIN_SIGNS = "/-._~";
    std::string address = "file://";
    for (const unsigned char byte : std::filesystem::absolute(file).string()) {
        const bool isPlain = byte < 0x80 && (std::isalnum(byte) || PLAIN_SIGNS.find(byte) != PLAIN_SIGNS.npos);
        address += isPlain ? std::string(1, byte) : fmt::format("%{:02X}", byte);
    }
    return address;
}

}  // namespace engine
