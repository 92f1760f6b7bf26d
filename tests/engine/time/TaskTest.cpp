#include "support/GameTest.h"

namespace {

using namespace engine;
using testing::ElementsAre;

class Tasks : public GameTest {
protected:
    Component& host = GameObject::Create("host").AddComponent<Component>();
    std::vector<std::int64_t> frames;

    void Mark() { frames.push_back(Time::FrameCount()); }
};

TEST_F(Tasks, EachWaitEndsInItsFrame) {
    Time::Scale = 2;
    host.StartTask([this]() -> Task {
        Mark();
        co_await Until([] { return true; });
        Mark();
        co_await NextFrame();
        Mark();
        co_await EndOfFrame();
        Mark();
        co_await EndOfFrame();
        Mark();
        co_await Seconds(1);
        Mark();
        co_await RealSeconds(1);
        Mark();
        co_await host.StartTask([]() -> Task { co_await Seconds(1); });
        Mark();
    });
    RunFrames(200);
    EXPECT_THAT(frames, ElementsAre(0, 0, 1, 1, 2, 32, 92, 123));
}

TEST_F(Tasks, StoppedFromInsideItRunsToItsNextWaitAndFreesWhatIsNested) {
    const auto held = std::make_shared<int>();
    const auto nested = [this](std::shared_ptr<int>) -> Task {
        co_await NextFrame();
        host.Owner().SetActive(false);
        Mark();
        co_await NextFrame();
        Mark();
    };
    const TaskHandle task = host.StartTask([&]() -> Task { co_await nested(held); });
    EXPECT_GT(held.use_count(), 1);
    RunFrames();
    host.Owner().SetActive(true);
    RunFrames(3);
    EXPECT_THAT(frames, ElementsAre(1));
    EXPECT_FALSE(task.IsRunning());
    EXPECT_EQ(held.use_count(), 1);
}

TEST_F(Tasks, AnExceptionLeavesNestedTasksAndBecomesAnError) {
    const auto failing = []() -> Task {
        co_await NextFrame();
        throw std::runtime_error("oops");
    };
    host.StartTask([&]() -> Task {
        co_await failing();
        Mark();
    });
    RunFrames(2);
    EXPECT_THAT(frames, ElementsAre());
    EXPECT_THAT(TakeErrors(), ElementsAre("oops"));
}

}  // namespace
