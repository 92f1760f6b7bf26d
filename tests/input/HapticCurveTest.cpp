#include "input/HapticCurve.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "engine/data/Json.h"

using game::HapticCurve;

TEST(HapticCurve, ItsClipFollowsTheCurveRepeatsItAndOscillates) {
    auto curve = engine::FromJson<HapticCurve>(engine::ParseJson(R"({
        "Curve": [{ "Time": 0, "Value": 0 }, { "Time": 1, "Value": 1 }],
        "TimeScale": 2, "RepeatCount": 1, "IntensityScale": 402 })"));
    HapticCurve::Clip clip = HapticCurve::CreateControllerHapticsClipFromCurve(curve);
    ASSERT_EQ(clip.size(), 320u);
    EXPECT_EQ(clip[40], 100);
    EXPECT_EQ(clip[120], 301 - 256);
    EXPECT_EQ(clip[200], 100);

    curve.OscillationsPerSecond = 8;
    clip = HapticCurve::CreateControllerHapticsClipFromCurve(curve);
    EXPECT_EQ(clip[20], 0);
    EXPECT_EQ(clip[40], 100);

    curve.TimeScale = 0;
    EXPECT_TRUE(HapticCurve::CreateControllerHapticsClipFromCurve(curve).empty());
    EXPECT_TRUE(HapticCurve::CreateControllerHapticsClipFromCurve({}).empty());
}
