#include "engine/math/Math.h"

#include <gtest/gtest.h>

namespace {

using namespace engine;

TEST(Math, EulerAnglesTurnAboutZThenXThenYBothWays) {
    EXPECT_LT(glm::distance(Euler(0, 90, 0) * FORWARD, RIGHT), 1e-6f);
    EXPECT_LT(glm::distance(Euler(90, 90, 90) * RIGHT, RIGHT), 1e-6f);
    for (const Vec3 angles : {Vec3(10, 20, 30), Vec3(300, 200, 100), Vec3(90, 40, 0), Vec3(270, 40, 0)})
        EXPECT_LT(glm::distance(EulerAngles(Euler(angles)), angles), 1e-3f) << angles.x;
    EXPECT_LT(Angle(LookRotation(RIGHT), Euler(0, 90, 0)), 1e-3f);
}

}  // namespace
