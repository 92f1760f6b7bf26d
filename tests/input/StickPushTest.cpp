#include "input/gamepad/StickPush.h"

#include <gmock/gmock.h>

#include <numbers>

namespace game {
namespace {

using enum Direction;
using engine::Lerp;
using engine::Vec2;
using testing::ElementsAre;

constexpr float SECONDS_FOR_A_MOVE = 0.08f, SECONDS_OF_REST = 0.3f;

/// A thumb that goes from place to place, each given by its degrees from the right and its way from the middle. It
/// trembles by some degrees and by some hundredths of the way.
class Thumb {
public:
    explicit Thumb(int rate) : rate(rate) {}

    Thumb& GoTo(float degrees, float distance) {
        const Vec2 from = place;
        const Vec2 to = At(degrees, distance);
        for (float time = 0; time < SECONDS_FOR_A_MOVE; time += Frame())
            Show(Lerp(from, to, time / SECONDS_FOR_A_MOVE));
        place = to;
        return *this;
    }
    Thumb& Rest() {
        for (float time = 0; time < SECONDS_OF_REST; time += Frame()) Show(place);
        return *this;
    }
    std::vector<Direction> TakePushes() { return std::exchange(pushes, {}); }

private:
    static Vec2 At(float degrees, float distance) {
        return distance * Vec2(std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees)));
    }
    float Frame() const { return 1.0f / static_cast<float>(rate); }

    void Show(Vec2 steady) {
        clock += Frame();
        const float distance = glm::length(steady) * (1 + 0.04f * std::sin(clock * 71));
        const float degrees = glm::degrees(std::atan2(steady.y, steady.x)) + 4 * std::sin(clock * 57);
        if (push.Follow(At(degrees, std::min(distance, 1.0f)))) pushes.push_back(push.Current());
    }

    int rate;
    float clock = 0;
    Vec2 place{0};
    StickPush push;
    std::vector<Direction> pushes;
};

class StickPushes : public testing::TestWithParam<int> {
protected:
    Thumb thumb{GetParam()};
};

TEST_P(StickPushes, CountOnceInWhateverDirectionAndHoweverFar) {
    for (const float distance : {0.75f, 0.9f, 1.0f}) {
        for (float degrees = 0; degrees < 360; degrees += 3) {
            SCOPED_TRACE(testing::Message() << degrees << " degrees, " << distance);
            EXPECT_EQ(thumb.GoTo(degrees, distance).Rest().GoTo(degrees, 0).TakePushes().size(), 1u);
        }
    }
}

TEST_P(StickPushes, CountEachWhenTheThumbComesButHalfWayBackOrRollsOn) {
    thumb.GoTo(20, 1).GoTo(20, 0.45f).GoTo(20, 1).GoTo(20, 0.45f).GoTo(10, 1).GoTo(0, 0);
    EXPECT_THAT(thumb.TakePushes(), ElementsAre(Right, Right, Right));
    for (const float degrees : {0, 45, 90, 135, 180, 225, 270, 315, 360, 360}) thumb.GoTo(degrees, 1);
    EXPECT_THAT(thumb.TakePushes(), ElementsAre(Right, Up, Left, Down, Right));
}

INSTANTIATE_TEST_SUITE_P(AtRate, StickPushes, testing::Values(10, 60, 144));

}  // namespace
}  // namespace game
