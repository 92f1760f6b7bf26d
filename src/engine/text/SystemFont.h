#pragma once

#include <optional>
#include <string>

namespace engine {

/// A font that is installed on this machine, for letters that the game has no font for: a team's name, a mod's title.
struct SystemFont {
    std::string File;
    int Index = 0;  ///< within a collection

    /// The one that suits these characters best, which may still lack some. The machine is first asked at the first
    /// call.
    static std::optional<SystemFont> For(std::u32string_view characters, const std::string& language, bool isBold);

    auto operator<=>(const SystemFont&) const = default;
};

}  // namespace engine
