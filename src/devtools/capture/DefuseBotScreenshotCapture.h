#pragma once

#include <boost/describe/enum.hpp>
#include <filesystem>

#include "engine/math/Shapes.h"
#include "engine/scene/Ptr.h"
#include "engine/time/Task.h"

namespace engine {
class Camera;
}

namespace game {

struct ScreenshotRequest {
    /// Empty for a name that tells where the game is. In all languages, "LANG" stands for the code of each.
    std::string CustomFilename;
    glm::ivec2 RenderSize{0};
    /// The part that is kept, from 0 to 1 and from the lower left corner.
    engine::Rect ViewRect{{0, 0}, {1, 1}};
    /// It may be a template's. Without one, the main camera.
    engine::Ptr<const engine::Camera> CameraToCopy;
    bool Antialiasing = true;
};

/// Writes what a camera sees into a file, at any size and in every language.
class DefuseBotScreenshotCapture {
public:
    enum class ImageTypeEnum { PNG, JPEG };
    BOOST_DESCRIBE_NESTED_ENUM(ImageTypeEnum, PNG, JPEG)

    ImageTypeEnum ImageType = ImageTypeEnum::PNG;
    int JPEGQuality = 95;
    /// A PNG has an alpha channel, and is clear where the camera's background is.
    bool TransparentBackground = true;

    /// Fixes the date of the folder for pictures without a name. The first capture does so too.
    void Initialize();

    /// The whole screen with its interface, always as a PNG.
    void TakeScreenshot(const std::string& customFilename);
    void TakeCroppedScreenshot(const ScreenshotRequest& request);

    // Both end in the language that they found, also when they throw.
    /// Within the call, so only for what changes with the language at once.
    void TakeCroppedScreenshotAllLanguages(const ScreenshotRequest& request, bool initializeRules);
    /// A language a frame, while game time stands still.
    engine::Task TakeCroppedScreenshotAllLanguagesRoutine(ScreenshotRequest request);

private:
    void TakeInLanguage(ScreenshotRequest request, const std::string& languageCode);
    std::filesystem::path GetFilename() const;

    std::filesystem::path screenshotsDir = "Screenshots";
    bool isInitialized = false;
};

}  // namespace game
