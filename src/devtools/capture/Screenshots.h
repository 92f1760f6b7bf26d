#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "engine/math/Math.h"

namespace engine {
class Camera;
class Texture;
}  // namespace engine

namespace game {

/// What all tools that take pictures have in common. None needs a display; where nothing can draw, they throw.
class Screenshots {
public:
    // For a trial run, from the command line.
    static inline float Scale = 1;
    static inline std::vector<std::string> OnlyLanguages;

    /// All that the game has, unless `OnlyLanguages` names some. Throws for one of those that it has not.
    static std::vector<std::string> Languages();
    /// The pattern with the code in place of every "LANG".
    static std::string InLanguage(std::string pattern, const std::string& languageCode);
    static glm::ivec2 Scaled(glm::ivec2 size);
    /// A worker reads the manual's pages, which takes longer than a frame.
    static bool ArePagesOnTheirWay();

    /// At the scaled size, and at the best quality unless another was asked for.
    static engine::Texture Render(engine::Camera& camera, glm::ivec2 size, bool antialiasing);

    /// The first of "NAME.png", "NAME_1.png", "NAME_2.png" and so on that does not exist, from that number on.
    static std::filesystem::path NextFree(const std::filesystem::path& name, int number = 0);
    /// The local time, as in 2031-12-24_18-05-59.
    static std::string Timestamp();
};

}  // namespace game
