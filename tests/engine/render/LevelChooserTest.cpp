/*
 * Feeds LevelChooser made-up frame times and checks when it leaves Medium and when it returns.
 * ShareOfMedium alternates Choose and NoteFrame as a drawing loop would, and the seconds are
 * merely added up, so the outcome does not depend on the speed of the machine.
 */
#include "engine/render/LevelChooser.h"

#include <gtest/gtest.h>

namespace {

using namespace engine;

/// Draws for a while on a machine that needs so long for a frame at Medium. Answers the share of the time at Medium.
float ShareOfMedium(LevelChooser& chooser, float mediumSeconds, bool isMoving, float duration = 60) {
    float all = 0, atMedium = 0;
    while (all < duration) {
        const bool isMedium = chooser.Choose(isMoving) == QualityLevel::Medium;
        const float seconds = isMedium ? mediumSeconds : mediumSeconds / 3;
        chooser.NoteFrame(seconds, /*wasKept=*/false);
        all += seconds;
        atMedium += isMedium * seconds;
    }
    return atMedium / all;
}

TEST(LevelChooserTest, ASlowMachineGivesUpSmoothEdgesInMotionFirst) {
    const struct {
        float MediumSeconds, AtRest, InMotion;
    } MACHINES[] = {{0.02f, 1, 1}, {0.045f, 1, 0}, {0.11f, 0, 0}, {0.3f, 0, 0}};
    for (const auto& machine : MACHINES) {
        SCOPED_TRACE(machine.MediumSeconds);
        LevelChooser chooser;
        // The tolerance of 0.06 leaves about 3.6 of the 60 seconds for trying or giving up a
        // level.
        EXPECT_NEAR(ShareOfMedium(chooser, machine.MediumSeconds, false), machine.AtRest, 0.06f);
        EXPECT_NEAR(ShareOfMedium(chooser, machine.MediumSeconds, true), machine.InMotion, 0.06f);
    }
}

TEST(LevelChooserTest, APictureThatSeldomChangesMayTakeLongerButNotWithoutLimit) {
    for (const auto& [seconds, level] : {std::pair(0.11f, QualityLevel::Medium), std::pair(0.3f, QualityLevel::Low)}) {
        LevelChooser chooser;
        // One frame in ten is drawn and the rest are kept. A drawn frame of 0.11 seconds may stay
        // at Medium here, though drawn without pause it is given up in the test above.
        for (int frame = 0; frame < 200 && chooser.Choose(/*isMoving=*/false) == QualityLevel::Medium; ++frame)
            chooser.NoteFrame(frame % 10 == 0 ? seconds : 0.016f, /*wasKept=*/frame % 10 != 0);
        EXPECT_EQ(chooser.Choose(/*isMoving=*/false), level);
    }
}

TEST(LevelChooserTest, AHitchChangesNothingAndABusySpellIsForgotten) {
    LevelChooser chooser;
    ShareOfMedium(chooser, 0.02f, false);
    // At Medium one frame of a whole second fills the duration, so this is a single hitch.
    ShareOfMedium(chooser, 1, false, 1);
    EXPECT_EQ(ShareOfMedium(chooser, 0.02f, false), 1);

    ShareOfMedium(chooser, 0.2f, false, 10);
    EXPECT_GT(ShareOfMedium(chooser, 0.02f, false), 0.9f);
    EXPECT_EQ(ShareOfMedium(chooser, 0.02f, true), 1);
}

}  // namespace
