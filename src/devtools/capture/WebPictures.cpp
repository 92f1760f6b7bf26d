#include "devtools/capture/WebPictures.h"

#include "devtools/capture/ControlsMockups.h"
#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/Texture.h"
#include "platform/logging/LogMan.h"

namespace game {
namespace {

const engine::Logger posterCaptureLog("ControlsPosterScreenshotCapture");

constexpr float PREVIEW_PIXELS_PER_METRE = 300;

void CaptureWebPicture(DefuseBotScreenshotCapture& capture, const engine::Component& tool, const std::string& name) {
    const engine::TexturePtr target = tool.NeedComponent<engine::Camera>().Target;
    if (!target) throw std::logic_error(tool.Describe() + " needs a camera with a render target");
    capture.TakeCroppedScreenshotAllLanguages(
        {"Screenshots/codexaweb/img/lang/LANG/" + name, {target->Width(), target->Height()}},
        /*initializeRules=*/false);
}

}  // namespace

ENGINE_REGISTER(RenderTarget);
ENGINE_REGISTER(BulkMultiLanguageScreenCapture);
ENGINE_REGISTER(ControlsPosterScreenshotCapture);

void RenderTarget::OnCreated() {
    NeedComponent<engine::Camera>().Target = std::make_shared<engine::Texture>(Width, Height);
}

void BulkMultiLanguageScreenCapture::CaptureCodexaWebImagesInAllLanguages() {
    LogMan::SetupInitialLogging();
    DefuseBotScreenshotCapture capture;
    capture.Initialize();
    capture.ImageType = ImageType;
    capture.TransparentBackground = TransparentBackground;

    const std::vector<engine::GameObject*> objects = ObjectsToCaptureParent->Children();
    for (engine::GameObject* object : objects) object->SetActive(false);
    for (engine::GameObject* object : objects) {
        object->SetActive(true);
        CaptureWebPicture(capture, *this, object->Name + ".png");
        object->SetActive(false);
    }
    if (!objects.empty()) objects.front()->SetActive(true);
}

void ControlsPosterScreenshotCapture::CaptureCodexaWebImagesInAllLanguages() {
    LogMan::SetupInitialLogging();
    DefuseBotScreenshotCapture capture;
    capture.Initialize();
    capture.ImageType = DefuseBotScreenshotCapture::ImageTypeEnum::JPEG;

    ControlsPosterMockup& mockup = *engine::Ptr(engine::World::FindComponent<ControlsPosterMockup>());
    for (const ControlsMockEnum type : engine::ValuesOf<ControlsMockEnum>()) {
        if (!mockup.HasPoster(type)) {
            posterCaptureLog.Warn("There is no poster for {0}. Skipping it.", engine::NameOf(type));
            continue;
        }
        mockup.ChangeControlsMockType(type);
        switch (type) {
            case ControlsMockEnum::PS4Gamepad: SetPS4(); break;
            case ControlsMockEnum::XboxOneGamepad: SetTall(); break;
            default: SetNormal();
        }
        CaptureWebPicture(capture, *this, fmt::format("Controls-{0}.jpg", engine::NameOf(type)));
    }
}

void ControlsPosterScreenshotCapture::LayOut(float cameraY, float orthographicSize, int width, int height) {
    const engine::Vec3 place = Owner().Position();
    Owner().SetPosition({place.x, cameraY, place.z});
    NeedComponent<engine::Camera>().OrthographicSize = orthographicSize;
    SetSize(width, height);
}

void ControlsPosterScreenshotCapture::SetSize(int width, int height) {
    const auto target = std::make_shared<engine::Texture>(width, height);
    NeedComponent<engine::Camera>().Target = target;
    Preview->SetLocalScale(engine::Vec3(width, height, 0) / PREVIEW_PIXELS_PER_METRE);
    Preview->Name = fmt::format("Preview-{0}x{1}", width, height);
    Preview->NeedComponent<engine::Renderer>().OwnMaterial().Texture = target;
}

}  // namespace game
