#pragma once

#include "support/ModTest.h"

/// Base of the tests that feed every device at random: mouse, fingers, keys, gamepads, and a headset with its
/// controllers. Another `--gtest_random_seed` makes another monkey.
class MonkeyBusiness : public ModTest {
protected:
    void HaveAFit(int frames = 900);
    void LetGoOfEverything();
    /// For each frame of a fit.
    virtual void AfterFrame() = 0;

    bool OneIn(int count) { return dice.Range(0, count) == 0; }

    engine::Random dice{GTEST_FLAG_GET(random_seed)};

private:
    engine::Vec2 Anywhere(float reach);
    /// Half of the time, something that can be pressed.
    engine::Vec2 Aim();
    void DoSomething();
    void FeedFinger();
    void FeedKey();
    void UsePads();
    void UseHeadset();
    /// Or a round that the monkey starts would differ from run to run.
    void ChooseNextBomb();

    engine::Vec2 pointer{0};
    const testing::ScopedTrace seedInFailures{__FILE__, __LINE__,
                                              fmt::format("--gtest_random_seed={}", GTEST_FLAG_GET(random_seed))};
};
