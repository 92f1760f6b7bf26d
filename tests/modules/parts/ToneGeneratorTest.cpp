#include "modules/parts/ToneGenerator.h"

#include "support/GameTest.h"
#include "support/Listening.h"

class ToneGeneratorTest : public GameTest {
protected:
    int CountWaves(double from, double to) const {
        const auto samples = Listening::Between(ears.Left, from, to);
        int waves = 0;
        for (std::size_t i = 1; i < samples.size(); ++i) waves += samples[i - 1] < 0 && samples[i] >= 0;
        return waves;
    }

    /// A little above the steepest step of the highest note that the tests play.
    static constexpr float SMOOTH_STEP = 0.02f;

    Listening ears;
    game::ToneGenerator& generator = engine::GameObject::Create("Tone").AddComponent<game::ToneGenerator>();
};

TEST_F(ToneGeneratorTest, PlaysATuneWithGapsAndWithoutClicks) {
    generator.PlayTune({440, 660});
    ears.RunSeconds(1.3);
    EXPECT_TRUE(generator.IsPlaying());
    EXPECT_EQ(generator.GetTuneIndex(), 1);
    ears.RunSeconds(0.2);
    EXPECT_FALSE(generator.IsPlaying());

    EXPECT_NEAR(CountWaves(0.1, 0.4), 132, 1);
    EXPECT_EQ(Listening::Peak(Listening::Between(ears.Left, 0.53, 0.68)), 0);
    EXPECT_NEAR(CountWaves(0.8, 1.1), 198, 1);
    EXPECT_NEAR(Listening::Peak(ears.Left), 0.2f, 1e-3);
    EXPECT_LT(Listening::LargestStep(ears.Left), SMOOTH_STEP);
}

TEST_F(ToneGeneratorTest, ANoteStruckAgainWhileItSoundsIsHeardAgain) {
    generator.PlayTune({660});
    ears.RunSeconds(0.2);
    generator.PlayTune({660});
    ears.RunSeconds(0.2);
    EXPECT_LT(Listening::Peak(Listening::Between(ears.Left, 0.207, 0.209)), 0.02f);
    EXPECT_NEAR(Listening::Peak(Listening::Between(ears.Left, 0.22, 0.23)), 0.2f, 1e-3);
    EXPECT_LT(Listening::LargestStep(ears.Left), SMOOTH_STEP);
}

TEST_F(ToneGeneratorTest, IsSilentWhileTheGameStandsStill) {
    generator.PlayFrequency(555);
    ears.RunSeconds(0.2);
    engine::Time::Scale = 0;
    ears.RunSeconds(0.2);
    engine::Time::Scale = 1;
    ears.RunSeconds(0.2);
    EXPECT_EQ(Listening::Peak(Listening::Between(ears.Left, 0.3, 0.39)), 0);
    EXPECT_NEAR(Listening::Peak(Listening::Between(ears.Left, 0.5, 0.6)), 0.2f, 1e-3);
}

TEST_F(ToneGeneratorTest, ItsLevelCountsFromTheFirstSampleAndBesideTheVolume) {
    generator.Level = 0.5f;
    generator.SetVolume(0.5f);
    generator.PlayFrequency(555);
    ears.RunSeconds(0.2);
    EXPECT_NEAR(Listening::Peak(ears.Left), 0.05f, 1e-3);
}

TEST_F(ToneGeneratorTest, FadesOutWhenDestroyedInTheMiddleOfATone) {
    generator.SetVolume(0.5f);
    generator.PlayFrequency(555);
    ears.RunSeconds(0.5);
    engine::Destroy(&generator.Owner());
    ears.RunSeconds(0.5);
    EXPECT_NEAR(Listening::Peak(ears.Left), 0.1f, 1e-3);
    EXPECT_EQ(Listening::Peak(Listening::Between(ears.Left, 0.52, 1)), 0);
    EXPECT_LT(Listening::LargestStep(ears.Left), SMOOTH_STEP);
}
