#pragma once

#include <chrono>
#include <map>
#include <string>

#include "engine/render/assets/Assets.h"

namespace engine {
class MeshRenderer;
}

namespace game {

/// Turns what a mod, or a workshop, says of a mod into what the screens show.
struct SteamWorkshopUtil {
    static constexpr const char* ERROR_TERM = "ModManager/error_communicatingWithSteamWorkshop";
    static const std::map<std::string, std::string> TagTermMap;

    /// The rating is from 0 to 1.
    static std::string CalculateRating(int numUp, int numDown, float rating);
    static std::chrono::sys_seconds ConvertUnixTimeStamp(int unixTimeStamp);
    /// Turns "[b]" and its like into rich text, and drops all else that stands in square brackets.
    static std::string ConvertSteamTags(std::string text);
    /// Cuts between two characters and in no tag, and says so with an ellipsis.
    static std::string Shortened(const std::string& text, std::size_t mostCharacters);
    /// What a title or a name becomes, however long it is and whatever size it asks for.
    static std::string AsLine(std::string text);
    /// Shrinks a quad along one side, so that the picture fits it undistorted. Does nothing for no destination.
    static void SetPreviewImagePreservingAspectRatio(engine::MeshRenderer* destination,
                                                     const engine::TexturePtr& texture);
};

}  // namespace game
