#pragma once

#include <filesystem>
#include <functional>
#include <string>

namespace engine {

/// What the game asks of the desktop around it.
class Desktop {
public:
    /// The program that is handed a file or a folder. It is empty until a player's run sets it, so tests open nothing.
    static inline std::string Opener;

    /// Has the file or folder opened in whatever the player uses for it. Where nothing can, `onFailure` is called:
    /// at once, or in the frame in which the opener gives up.
    static void Show(const std::filesystem::path& path, std::function<void()> onFailure = {});
    /// The file's URL, which a terminal opens at a click.
    static std::string AddressOf(const std::filesystem::path& file);
};

}  // namespace engine
