#include "engine/render/Renderer.h"
#include "flow/ScreenFaderUtil.h"
#include "input/PlayerController.h"
#include "input/VisualPing.h"
#include "input/view/FollowCamera.h"
#include "platform/AndroidPlatformUtil.h"
#include "support/RoundTest.h"

using namespace game;
using engine::Vec3;

namespace {

using ViewTest = RoundTest;

TEST_F(ViewTest, AZoomMovesTheEyeAlongItsViewUntilTheViewIsReset) {
    EnterRound({ComponentTypeEnum::Keypad});
    RunFrames();
    PlayerController& player = *PlayerController::Current();
    const Vec3 before = player.GetActiveCenterTransform().Position();
    const auto advance = [&] {
        return glm::dot(player.GetActiveCenterTransform().Position() - before, player.GetForward());
    };

    player.CameraRig->SetZoomLevel(1, /*fastZoom=*/false);
    RunSeconds(0.2f);
    EXPECT_TRUE(player.CameraRig->IsZooming());
    RunSeconds(0.1f);
    EXPECT_FALSE(player.CameraRig->IsZooming());
    EXPECT_NEAR(advance(), 1, 1e-4f);

    player.CameraRig->SetZoomLevel(2, /*fastZoom=*/true);
    player.ResetView();
    RunSeconds(1);
    EXPECT_NEAR(advance(), 0, 1e-4f);
}

TEST_F(ViewTest, AHeadsetRecentresBehindOneFade) {
    AbstractPlatformUtil::SetInstance(std::make_unique<AndroidPlatformUtil>(AndroidDevice::Simulate("quest")));
    AbstractPlatformUtil::Instance().Initialize();
    int fades = 0;
    ScreenFaderUtil::CosmeticFader().OnStartFadeToBlack.Add([&] { ++fades; });
    for (const float seconds : {0.1f, 1.0f, 1.0f}) {
        PlayerController::Current()->FadeAndRecenterCamera();
        RunSeconds(seconds);
    }
    EXPECT_EQ(fades, 2) << "the second request came during the first fade";
    EXPECT_FALSE(ScreenFaderUtil::CosmeticFader().IsFading());
}

TEST_F(ViewTest, AFollowerComesRoundToWhereTheHeadLooks) {
    engine::GameObject& head = Make(R"({"position": [1, 1.6, 0]})");
    engine::GameObject& logo = Make(R"({"components": [{"type": "FollowCamera", "FollowDistance": 3}]})");
    logo.GetComponent<FollowCamera>()->SetTransformToFollow(&head);
    head.SetLocalEulerAngles({0, 90, 20});
    RunSeconds(10);
    EXPECT_LT(glm::distance(logo.Position(), Vec3(4, 0, 0)), 0.02f);
    EXPECT_LT(engine::Angle(logo.Rotation(), engine::Euler(0, 90, 0)), 1);
}

TEST_F(ViewTest, APingShowsUntilItsLaterTweenEnds) {
    engine::GameObject& ring = Make(R"({"sphere": 0.01, "components": [{"type": "VertexColor"},
        {"type": "VisualPing", "MaxScale": [2, 2, 2], "ScaleDuration": 0.2, "FadeDuration": 1}]})");
    const auto isShown = [&] { return ring.GetComponent<engine::Renderer>()->IsEnabled(); };
    EXPECT_FALSE(isShown());
    for (int i = 0; i < 2; ++i) {
        ring.GetComponent<VisualPing>()->Ping(0);
        RunSeconds(0.4f);
    }
    EXPECT_TRUE(isShown());
    EXPECT_EQ(ring.LocalScale(), Vec3(2));
    RunSeconds(0.3f);
    EXPECT_FALSE(isShown());
}

}  // namespace
