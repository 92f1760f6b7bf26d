#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/assets/Material.h"
#include "input/FourWayDirectionHUD.h"
#include "input/PlayerController.h"
#include "input/pointer/QvMouseCursor.h"
#include "input/view/FixedCameraRig.h"
#include "input/view/LookAt.h"
#include "platform/AndroidPlatformUtil.h"
#include "platform/DesktopPlatformUtil.h"
#include "platform/ScreenUtil.h"
#include "platform/localization/Localization.h"
#include "support/GameTest.h"

using namespace game;
using engine::GameObject;
using engine::Vec3;

namespace {

/// The small components that fit an authored object to the device or the view.
class Adapters : public GameTest {
protected:
    struct Swapping : DesktopPlatformUtil {
        bool SwapControllerDiagramButtons() const override { return true; }
    };

    static void Use(const std::string& device) {
        if (device == "desktop") return AbstractPlatformUtil::SetInstance(std::make_unique<DesktopPlatformUtil>());
        if (device == "swapping") return AbstractPlatformUtil::SetInstance(std::make_unique<Swapping>());
        AbstractPlatformUtil::SetInstance(std::make_unique<AndroidPlatformUtil>(AndroidDevice::Simulate(device)));
        AbstractPlatformUtil::Instance().Initialize();
    }

    static engine::Camera& CreatePlayer() {
        AbstractPlatformUtil::Instance().Initialize();
        return PlayerController::Current()->GetMainCamera();
    }
};

TEST_F(Adapters, TogglesHideOrRemoveTheirObject) {
    const char* vr = R"("type": "VRToggle", "DestroyInVR": true, "DisableInVR": true, "DisableInNonVR": true)";
    const char* platform = R"("type": "PlatformToggle", "DestroyOnAndroid": true, "DisableOnLinux": true)";
    const char* foreign = R"("type": "PlatformToggle", "DestroyOnWindows": true, "DisableOnAndroid": true)";
    const char* swapped = R"("type": "SwappedButtonToggle", "DestroyWhenSwapped": true, "DisableWhenNotSwapped": true)";
    const std::array<const char*, 3> cases[] = {
        {vr, "quest", "gone"},           {vr, "phone", "hidden"},        {platform, "phone", "gone"},
        {platform, "desktop", "hidden"}, {foreign, "phone", "hidden"},   {foreign, "desktop", "shown"},
        {swapped, "swapping", "gone"},   {swapped, "desktop", "hidden"},
    };
    for (const auto& [toggle, device, expected] : cases) {
        Use(device);
        const engine::Ptr object = &Make(fmt::format(R"({{"components": [{{{}}}]}})", toggle));
        RunFrames();
        EXPECT_STREQ(!object ? "gone" : object->IsActiveSelf() ? "shown" : "hidden", expected) << toggle << device;
    }
}

TEST_F(Adapters, APoseIsTakenOnlyForTheModeThatHasOne) {
    for (const auto& [device, scale] : {std::pair("quest", 2.0f), std::pair("phone", 1.0f)}) {
        Use(device);
        const GameObject& object = Make(R"({"components": [{"type": "VRTransformOverride", "VRTransform": "VR"}],
                                            "children": [{"name": "VR", "scale": [2, 2, 2]}]})");
        EXPECT_EQ(object.LocalScale(), Vec3(scale)) << device;
    }
}

TEST_F(Adapters, TheFirstScenesArtIsPlacedOnceThePlatformKnowsItsHeadset) {
    struct LateHeadset : DesktopPlatformUtil {
        bool IsFound = false;

        void Initialize() override {
            DesktopPlatformUtil::Initialize();
            IsFound = true;
        }
        bool IsVRMode() const override { return IsFound; }
    };
    AbstractPlatformUtil::SetInstance(std::make_unique<LateHeadset>());
    const GameObject& scene = Make(R"({
        "components": [{"type": "Preloader", "TitleLogo": "Art", "ArtOffsetOverride": "Art"}],
        "children": [{"name": "Art", "components": [{"type": "VRTransformOverride", "VRTransform": "../InHeadset"}]},
                     {"name": "InHeadset", "position": [0, 0, 3]}]})");
    EXPECT_EQ(scene.Find("Art")->LocalPosition().z, 3);
}

TEST_F(Adapters, ADiagramChangesOnlyWhereItsButtonsAreSwapped) {
    for (const bool isSwapped : {false, true}) {
        Use(isSwapped ? "swapping" : "desktop");
        GameObject& sign = Make(R"({"sphere": 0.01, "material": "red", "components": [
            {"type": "SwappedButtonMaterial", "SwappedButtonMat": "blue"},
            {"type": "SwappedButtonTransform", "SwappedButtonTrans": "Other"}], "children": [
            {"name": "Other", "position": [1, 0, 0], "components": [
              {"type": "Text"}, {"type": "Localize", "Term": "Controls/pickUpMouse"},
              {"type": "SwappedButtonText", "SwappedButtonTerm": "Controls/defused"}]}]})");
        const engine::MaterialPtr authored = sign.GetComponent<engine::Renderer>()->SharedMaterial();
        RunFrames();
        EXPECT_EQ(sign.GetComponent<engine::Renderer>()->SharedMaterial() != authored, isSwapped);
        EXPECT_EQ(sign.LocalPosition().x == 1, isSwapped);
        EXPECT_EQ(Localization::GetTerm(*sign.Find("Other")) == "Controls/defused", isSwapped);
    }
}

TEST_F(Adapters, APhoneWithMorePixelsOfTheSameSizeIsATablet) {
    Use("phone");
    engine::Screen::SetSize(1280, 720);
    EXPECT_NEAR(ScreenUtil::GetPhysicalScreenSize(), 5.65f, 0.01f);
    EXPECT_FALSE(ScreenUtil::IsScreenTabletSized());
    engine::Screen::SetSize(1920, 1080);
    EXPECT_TRUE(ScreenUtil::IsScreenTabletSized());
}

TEST_F(Adapters, OneLooksAtTheEyesAndOneAwayFromTheOrigin) {
    CreatePlayer().Owner().SetPosition({3, 2, 0});
    GameObject& watcher = Make(R"({"position": [0, 2, 0], "components": [{"type": "LookAtPlayerCenterEye"}]})");
    GameObject& sign = Make(R"({"position": [3, 0, 4], "components": [{"type": "LookAtOrigin"}]})");
    sign.GetComponent<LookAtOrigin>()->Look();
    RunFrames();
    EXPECT_LT(glm::distance(watcher.Forward(), engine::RIGHT), 1e-4f);
    EXPECT_LT(glm::distance(sign.Forward(), Vec3(0.6f, 0, 0.8f)), 1e-4f);
    EXPECT_LT(glm::distance(sign.Up(), engine::UP), 1e-4f);
}

TEST_F(Adapters, WithoutTrackingTheViewStaysWhereverTheHeadGoes) {
    GameObject& eye = CreatePlayer().Owner();
    const Vec3 place = eye.Position();
    Make(R"({"components": [{"type": "DisableTracking"}]})");
    eye.SetLocalPosition({0.2f, 0.1f, 0});
    eye.SetLocalEulerAngles({10, 70, 5});
    RunFrames();
    EXPECT_LT(glm::distance(eye.Position(), place), 1e-5f);
    EXPECT_LT(engine::Angle(eye.Rotation(), engine::NO_ROTATION), 0.1f);
}

TEST_F(Adapters, TheOrthographicCameraIsSwitchedByTheFlowOrElseGoesWithTheRig) {
    struct Steady : DesktopPlatformUtil {
        bool ShouldDisableOrthogonalCamera() const override { return false; }
    };
    auto& original = *engine::Templates::Get("input/FixedCameraRig").GetComponent<FixedCameraRig>();
    original.NonVROrthoCameraTemplate =
        engine::Templates::Parse(R"({"components": [{"type": "Camera", "OrthographicSize": 0.5}]})")
            .GetComponent<engine::Camera>();
    const engine::Camera& eye = CreatePlayer();
    const auto cameras = [] { return engine::World::FindComponents<engine::Camera>(engine::Search::WithInactive); };
    ASSERT_EQ(cameras().size(), 2u);
    EXPECT_EQ(engine::Camera::Main(), &eye);
    const GameObject& flat = (cameras()[0] == &eye ? cameras()[1] : cameras()[0])->Owner();
    AbstractCameraRig& rig = *PlayerController::Current()->CameraRig;
    EXPECT_TRUE(flat.IsActiveSelf());
    rig.EnableOrthogonalCamera(false);
    EXPECT_FALSE(flat.IsActiveSelf());

    AbstractPlatformUtil::SetInstance(std::make_unique<Steady>());
    for (const bool isActive : {false, true}) {
        rig.Owner().SetActive(isActive);
        rig.EnableOrthogonalCamera(!isActive);
        EXPECT_EQ(flat.IsActiveSelf(), isActive);
    }
    engine::Destroy(&rig.Owner());
    RunFrames();
    EXPECT_THAT(cameras(), testing::IsEmpty());
}

TEST_F(Adapters, ASoftwareCursorGlidesOverItsSurface) {
    const engine::Camera& eye = CreatePlayer();
    Make(R"({"position": [0, 0, 2], "layer": 13, "components": [{"type": "BoxCollider", "Size": [20, 20, 2]}]})");
    GameObject& quad = Make(R"({"sphere": 0.01, "components": [
        {"type": "QvMouseCursor", "UseHardwareCursor": false, "ArrowMaterial": "red", "CursorMaterial": "blue"}]})");
    auto& cursor = *quad.GetComponent<QvMouseCursor>();
    const auto& look = *quad.GetComponent<engine::Renderer>();
    engine::Input::FeedPointer({900, 200});
    RunFrames();
    EXPECT_FALSE(engine::Cursor::IsVisible);
    EXPECT_LT(glm::distance(eye.WorldToScreenPoint(quad.Position()), Vec3(900, 200, 1)), 0.1f);

    cursor.SetCursor(QvMouseCursor::CursorModeEnum::Arrow, 90);
    EXPECT_EQ(look.SharedMaterial(), cursor.ArrowMaterial);
    EXPECT_LT(glm::distance(quad.Up(), -engine::RIGHT), 1e-4f);
    cursor.DisableCursor();
    EXPECT_FALSE(look.IsEnabled());
}

TEST_F(Adapters, TheFourWayDisplayLightsOneArrowAndKeepsItWithoutADirection) {
    auto& hud = *Make(R"({"components": [{"type": "FourWayDirectionHUD", "Visible": true, "Background": "B",
        "UpIndicator": "U", "DownIndicator": "D", "LeftIndicator": "L", "RightIndicator": "R"}], "children": [
        {"name": "B", "sphere": 1}, {"name": "U", "sphere": 1}, {"name": "D", "sphere": 1},
        {"name": "L", "sphere": 1}, {"name": "R", "sphere": 1}]})")
                     .GetComponent<FourWayDirectionHUD>();
    const auto alphasFor = [&](Direction direction) {
        hud.Direction = direction;
        RunSeconds(1);
        std::vector<float> alphas;
        for (const auto& part : {hud.Background, hud.UpIndicator, hud.LeftIndicator})
            alphas.push_back(part->OwnMaterial().Colour.A);
        return alphas;
    };
    using testing::ElementsAre;
    EXPECT_THAT(alphasFor(Direction::Up), ElementsAre(0.75f, 0.75f, 0));
    EXPECT_THAT(alphasFor(Direction::Left), ElementsAre(0.75f, 0, 0.75f));
    EXPECT_THAT(alphasFor(Direction::None), ElementsAre(0.75f, 0, 0.75f));
    hud.Visible = false;
    EXPECT_THAT(alphasFor(Direction::None), ElementsAre(0, 0, 0));
}

}  // namespace
