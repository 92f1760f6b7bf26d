#pragma once

#include "devtools/capture/DefuseBotScreenshotCapture.h"
#include "engine/scene/Component.h"

// The batches of pictures for the manual's web site, each in every language.

namespace game {

/// Lets the camera beside it draw into a picture of this size instead of the screen.
class RenderTarget : public engine::Component {
public:
    int Width = 512;
    int Height = 512;

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(RenderTarget, (engine::Component), (Width, Height), (), ())
};

/// Pictures one object after the other through the main camera, as large as the target of the camera beside it.
class BulkMultiLanguageScreenCapture : public engine::Component {
public:
    /// Its children's names become those of the files.
    engine::Ptr<engine::GameObject> ObjectsToCaptureParent;
    bool TransparentBackground = false;
    DefuseBotScreenshotCapture::ImageTypeEnum ImageType = DefuseBotScreenshotCapture::ImageTypeEnum::PNG;

    void CaptureCodexaWebImagesInAllLanguages();

    BOOST_DESCRIBE_CLASS(BulkMultiLanguageScreenCapture, (engine::Component),
                         (ObjectsToCaptureParent, TransparentBackground, ImageType,
                          CaptureCodexaWebImagesInAllLanguages),
                         (), ())
};

/// Pictures the scene's `ControlsPosterMockup` for each kind of controls. The camera beside it is the main one.
class ControlsPosterScreenshotCapture : public engine::Component {
public:
    /// A square that shows what the camera sees.
    engine::Ptr<engine::GameObject> Preview;

    void CaptureCodexaWebImagesInAllLanguages();
    void SetNormal() { LayOut(0.087f, 0.33f, 500, 500); }
    void SetTall() { LayOut(0.087f, 0.33f, 550, 700); }
    void SetPS4() { LayOut(-0.022f, 0.48f, 480, 700); }
    void SetSize(int width, int height);

private:
    void OnCreated() override { SetNormal(); }

    void LayOut(float cameraY, float orthographicSize, int width, int height);

    BOOST_DESCRIBE_CLASS(ControlsPosterScreenshotCapture, (engine::Component),
                         (Preview, CaptureCodexaWebImagesInAllLanguages, SetNormal, SetTall, SetPS4), (), ())
};

}  // namespace game
