#include "flow/music/MusicManager.h"

#include "engine/audio/PlaylistController.h"
#include "engine/data/Resources.h"
#include "platform/DesktopPlatformUtil.h"
#include "progress/PlayerSettingsManager.h"
#include "support/GameTest.h"

using engine::Audio;
using engine::PlaylistController;

class MusicManagerTest : public GameTest {
protected:
    /// Counts a round of five minutes down to this time.
    void PlayUntil(float remaining) {
        for (; left > remaining; left -= 0.25f) {
            music.GameplayMusicController->FollowRound({left, 300, 7});
            RunFrames(15);
        }
    }

    game::MusicManager& music =
        *engine::Instantiate(engine::Templates::Get("flow/MusicManager")).GetComponent<game::MusicManager>();
    PlaylistController& rooms = *music.MusicController->GetComponent<PlaylistController>();
    PlaylistController& rounds = *music.GameplayMusicController->GetComponent<PlaylistController>();
    float left = 300;
};

TEST_F(MusicManagerTest, ARoundClimbsThroughItsSongsToTheStingerAndTheLastOne) {
    music.PlayTitleMusic();
    music.LoadCurrentGameplayMusic();
    music.PlayGameplayMusic();
    EXPECT_FALSE(rooms.IsPlaying());

    // Each song waits for the end of the one before, and they last 24 seconds.
    const struct {
        float Remaining;
        int Song;
        int Stingers;
    } STEPS[] = {{277, 0, 0}, {275, 1, 0}, {229, 1, 0}, {227, 2, 0},  {131, 4, 0},
                 {37, 5, 0},  {36, 5, 1},  {30, 5, 1},  {29.5f, 6, 1}};
    for (const auto& step : STEPS) {
        PlayUntil(step.Remaining);
        EXPECT_EQ(rounds.CurrentSong(), step.Song) << step.Remaining;
        EXPECT_EQ(Audio::CountVoices("Stinger"), step.Stingers) << step.Remaining;
    }
}

TEST_F(MusicManagerTest, TheEndOfARoundCutsTheStinger) {
    music.LoadCurrentGameplayMusic();
    music.PlayGameplayMusic();
    music.GameplayMusicController->FollowRound({40, 300, 10.5f});
    EXPECT_EQ(Audio::CountVoices("Stinger"), 1);
    music.PlayPostGameWinMusic();
    EXPECT_EQ(Audio::CountVoices("Stinger"), 0);
    EXPECT_FALSE(rounds.IsPlaying());
    EXPECT_TRUE(rooms.IsPlaying());
}

TEST_F(MusicManagerTest, TheStingerComesAgainForABombThatHasMoreTime) {
    music.LoadCurrentGameplayMusic();
    music.PlayGameplayMusic();
    for (const float remaining : {40, 200, 40}) {
        music.GameplayMusicController->FollowRound({remaining, 300, 10.5f});
        EXPECT_EQ(Audio::CountVoices("Stinger"), remaining == 40);
        EXPECT_TRUE(RunUntil([] { return Audio::CountVoices("Stinger") == 0; }, 60));
    }
}

TEST_F(MusicManagerTest, WithoutFadingTheIntroCarriesOnIntoTheSetupRoom) {
    music.SetVolume(0.8f, true);
    music.PlayIntroMusic();
    music.MusicController->ShouldFade = false;
    music.FadeToVolume(0, 0);
    music.PlaySetupMusic();
    EXPECT_EQ(rooms.PlaylistName(), "Intro");
    EXPECT_EQ(rooms.CurrentSong(), 1);
    EXPECT_FLOAT_EQ(rooms.Volume(), 0.2f);

    music.MusicController->ShouldFade = true;
    music.FadeToVolume(0.5f, 0.1f);
    music.PlaySetupMusic();
    EXPECT_THAT(rooms.PlaylistName(), testing::StartsWith("SetupRoom"));
    EXPECT_FLOAT_EQ(rooms.Volume(), 0.1f);
}

TEST_F(MusicManagerTest, GivesWayToThePlatformsOwnMusic) {
    static bool isRadioOn = true;
    struct Radio : game::DesktopPlatformUtil {
        bool IsPlatformMusicPlaying() const override { return isRadioOn; }
    };
    game::AbstractPlatformUtil::SetInstance(std::make_unique<Radio>());
    game::PlayerSettingsManager::Instance().Initialize();
    game::PlayerSettingsManager::Instance().PlayerSettings().MusicVolume = 40;

    RunFrames();
    EXPECT_EQ(rooms.Volume(), 0);
    isRadioOn = false;
    RunFrames();
    EXPECT_FLOAT_EQ(rooms.Volume(), 0.1f);
}

TEST_F(MusicManagerTest, AFolderOfOneSongPlaysThroughARound) {
    AddResource("mods/music/gameplay/Mine/song.ogg", engine::Resources::Read("sounds/effects/snip-1.ogg"));
    AddResource("mods/music/gameplay/Mine/doggerel.txt", "no music");
    AddResource("mods/music/gameplay/Silent/notes.txt", "no music");
    std::filesystem::current_path(engine::Resources::Find("mods/music")->parent_path().parent_path());
    music.LoadMusic();
    for (int i = 0; i < 20; ++i) music.NextGameplaySong();
    EXPECT_EQ(music.GetCurrentGameplayTitle(), "Mine");

    music.LoadCurrentGameplayMusic();
    music.PlayGameplayMusic();
    PlayUntil(0);
    EXPECT_EQ(rounds.Songs().size(), 1u);
    EXPECT_TRUE(rounds.IsPlaying());
}
