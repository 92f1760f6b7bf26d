#include "flow/ScreenFaderUtil.h"
#include "support/GameTest.h"

namespace {

using namespace engine;
using game::ScreenFaderUtil;

class Fades : public GameTest {
protected:
    ScreenFaderUtil& fader = ScreenFaderUtil::StateChangeFader();
    std::string story;
};

TEST_F(Fades, AFadeOfNoTimeShowsAtOnceAndCompletesLater) {
    fader.FadeToBlack(0, /*hold=*/true, [this] { story += "done"; });
    EXPECT_EQ(ScreenFaderUtil::OverlayColor(), BLACK);
    RunFrames(2);
    EXPECT_EQ(story, "");
    RunFrames();
    EXPECT_EQ(story, "done");
    EXPECT_TRUE(fader.IsFading());
}

TEST_F(Fades, AFadeThatCutsInFirstRunsEveryPendingCompletionOnce) {
    fader.FadeToBlack(1, true, [this] {
        story += "a";
        fader.FadeToBlack(1, true, [this] { story += "b"; });
    });
    RunSeconds(0.5f);
    EXPECT_NEAR(fader.CurrentColor().A, 0.5f, 0.02f);
    fader.FadeIn(BLACK, 1, false, [this] { story += "c"; });
    EXPECT_EQ(story, "ab");
    RunSeconds(1.1f);
    EXPECT_EQ(story, "abc");
    EXPECT_EQ(ScreenFaderUtil::OverlayColor(), CLEAR);
}

}  // namespace
