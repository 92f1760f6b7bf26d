#pragma once

#include <filesystem>

#include "engine/scene/Component.h"

namespace game {

/// A very large picture through the camera beside it, when asked or at a click on a headset controller's pad.
class CaptureScreenshot : public engine::Component {
public:
    int resWidth = 5120;
    int resHeight = 2880;
    float FieldOfView = 60;

    /// A free name in the player's folder.
    static std::filesystem::path ScreenshotPath(int width, int height);
    void TakeHiResShot() { takeHiResShot = true; }

private:
    void OnLateStep() override;

    bool takeHiResShot = false;

    BOOST_DESCRIBE_CLASS(CaptureScreenshot, (engine::Component), (resWidth, resHeight, FieldOfView, TakeHiResShot), (),
                         ())
};

/// The key P writes the screen into the folder Screenshots, in this scene and all that follow.
class QuickScreenshotTool : public engine::Component {
private:
    void OnCreated() override;
    void OnStep() override;

    engine::Task Shoot();

    BOOST_DESCRIBE_CLASS(QuickScreenshotTool, (engine::Component), (), (), ())
};

/// Writes the next frame of the camera beside it into a file.
class ScreenshotSaver : public engine::Component {
public:
    void RequestScreenshot(const std::string& path);

    BOOST_DESCRIBE_CLASS(ScreenshotSaver, (engine::Component), (RequestScreenshot), (), ())
};

/// One such request. It waits for a frame in which its camera runs, and then removes itself.
class ScreenshotSaverWorker : public engine::Component {
public:
    std::string FilePath;

private:
    void OnCreated() override { StartTask(Save()); }

    engine::Task Save();

    BOOST_DESCRIBE_CLASS(ScreenshotSaverWorker, (engine::Component), (FilePath), (), ())
};

}  // namespace game
