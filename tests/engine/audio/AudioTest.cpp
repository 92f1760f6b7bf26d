#include "engine/audio/Audio.h"

#include <SDL.h>
#include <fcntl.h>
#include <sys/stat.h>

#include <csignal>
#include <numbers>
#include <thread>

#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/PlaylistController.h"
#include "engine/data/ContentCheck.h"
#include "support/GameTest.h"
#include "support/Listening.h"

using namespace engine;

class AudioTest : public GameTest {
protected:
    /// A mono WAV file of a cosine; at 0 Hz, of a constant level.
    AudioClip Wave(const std::string& name, double seconds, float level, double hertz = 0, int rate = SAMPLE_RATE) {
        std::string bytes;
        const auto put = [&](std::uint32_t number, int size) { bytes.append(reinterpret_cast<char*>(&number), size); };
        const int frames = std::lround(seconds * rate);
        bytes += "RIFF";
        put(36 + 2 * frames, 4);
        bytes += "WAVEfmt ";
        for (int word : {16, 0x10001, rate, 2 * rate, 0x100002}) put(word, 4);
        bytes += "data";
        put(2 * frames, 4);
        for (int i = 0; i < frames; ++i)
            put(std::lround(32767 * level * std::cos(2 * std::numbers::pi * hertz * i / rate)), 2);
        AddResource(name + ".wav", bytes);
        return AudioClip::Load(name + ".wav");
    }

    /// Three songs of one second, each known by its level.
    PlaylistController& PlayLevels(float crossfade = 0) {
        Audio::AddPlaylist(
            "Levels", {{{"a", Wave("a", 1, 0.1f)}, {"b", Wave("b", 1, 0.2f)}, {"c", Wave("c", 1, 0.3f)}}, crossfade});
        auto& controller = object.AddComponent<PlaylistController>();
        controller.ChangePlaylist("Levels");
        return controller;
    }

    /// SDL's card that writes into a file, here into a pipe, of which this is the other end.
    int OpenPipeAsCard() const {
        std::signal(SIGPIPE, SIG_IGN);
        mkfifo(card.c_str(), 0600);
        const int reader = open(card.c_str(), O_RDONLY | O_NONBLOCK);
        fcntl(reader, F_SETPIPE_SZ, 1 << 18);  // SDL 3 fills it with silence even before the game plays
        setenv("SDL_AUDIODRIVER", "disk", /*replace=*/true);
        setenv("SDL_DISKAUDIOFILE", card.c_str(), /*replace=*/true);
        AudioDevice::Open();
        return reader;
    }

    static auto AllNear(float level) { return testing::Each(testing::FloatNear(level, 1e-3)); }
    static std::vector<float> Heard(const Listening& ears, double from, double to) {
        const auto samples = Listening::Between(ears.Left, from, to);
        return {samples.begin(), samples.end()};
    }

    GameObject& object = GameObject::Create("Thing");
    const std::filesystem::path card = Folder / "card";
};

TEST_F(AudioTest, WithoutASoundCardVoicesEndByTheClockAndLeaveTheLogicStreamAlone) {
    const auto draws = Random::Logic().Draws();
    const Voice stinger = Audio::Play("Stinger");
    const Voice looped = Audio::Play("snip").SetLooping(true);
    RunSeconds(6.9f);
    EXPECT_TRUE(stinger.IsPlaying());
    RunSeconds(1);
    EXPECT_FALSE(stinger.IsPlaying());
    EXPECT_TRUE(looped.IsPlaying());
    looped.SetLooping(false);
    RunSeconds(1);
    EXPECT_FALSE(looped.IsPlaying());
    EXPECT_EQ(Random::Logic().Draws(), draws);
}

TEST_F(AudioTest, AFullGroupGivesUpItsOldestVoiceAndADeletedOneAll) {
    Audio::CreateGroup("pair", {{{Wave("a", 1, 0.1f)}}, 2});
    EXPECT_THROW(Audio::CreateGroup("pair", *Audio::FindGroup("snip")), std::exception);
    const Voice first = Audio::Play("pair"), second = Audio::Play("pair"), third = Audio::Play("pair");
    EXPECT_FALSE(first.IsPlaying());
    EXPECT_TRUE(second.IsPlaying() && third.IsPlaying());
    Audio::DeleteGroup("pair");
    EXPECT_FALSE(third.IsPlaying());
    EXPECT_FALSE(Audio::Play("pair").IsPlaying());
}

TEST_F(AudioTest, VariationsAreDrawnByWeight) {
    Audio::CreateGroup("mixed", {{{Wave("long", 1, 0.1f), 3}, {Wave("short", 0.01, 0.1f), 1}}, 1000});
    for (int i = 0; i < 1000; ++i) Audio::Play("mixed");
    RunFrames(2);
    EXPECT_NEAR(Audio::CountVoices("mixed"), 750, 90);
}

TEST_F(AudioTest, ADamagedFileCostsOnlyItsSound) {
    AddResource("bad.ogg", "OggS and nothing more");
    Audio::CreateGroup("bad", {{{AudioClip::Load("bad.ogg")}}});
    EXPECT_FALSE(Audio::Play("bad").IsPlaying());
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("bad.ogg")));
}

TEST_F(AudioTest, TheContentCheckNamesAFileThatNoSoundComesFrom) {
    AddResource("sounds/bell.mp3", "");
    AddResource("sounds/sounds.json", R"({ "groups": { "bell": { "files": ["bell.mp3"] } } })");
    EXPECT_THAT(ContentCheck::Run().Errors(), testing::Contains(testing::HasSubstr("bell: bell.mp3: a sound is")));
}

TEST_F(AudioTest, WhenItsObjectGoesOnlyALoopOrATiedVoiceStops) {
    const Voice loop = Audio::PlayFollowing("alarm_clock_beep", object);
    const Voice tied = Audio::PlayFollowing("needy_warning", object).StopWithObject();
    const Voice free = Audio::PlayFollowing("strike", object);
    RunFrames();
    EXPECT_TRUE(loop.IsPlaying() && tied.IsPlaying());
    Destroy(&object);
    RunFrames();
    EXPECT_FALSE(loop.IsPlaying() || tied.IsPlaying());
    EXPECT_TRUE(free.IsPlaying());
}

TEST_F(AudioTest, PlaceMasterVolumeAndBusShapeAVoiceWithoutClicks) {
    Listening ears;
    GameObject::Create("Head").AddComponent<AudioListener>();
    Audio::CreateGroup("hum", {.Variations = {{Wave("hum", 0.1, 0.4f)}}, .Loops = true, .Bus = "Distraction"});
    Audio::MasterVolume = 0.5f;
    Audio::PlayFollowing("hum", object);
    ears.RunSeconds(1);
    object.SetPosition(RIGHT);
    ears.RunSeconds(1);
    object.SetPosition(6.0f * FORWARD);
    ears.RunSeconds(1);
    Audio::MuteBus("Distraction");
    ears.RunSeconds(1);
    Audio::UnmuteAll();
    ears.RunSeconds(1);
    Audio::StopAll();
    ears.RunSeconds(1);

    const auto at = [](const std::vector<float>& ear, double second) { return ear[(second + 0.5) * SAMPLE_RATE]; };
    EXPECT_NEAR(at(ears.Left, 0), 0.2f, 1e-3);
    EXPECT_GT(at(ears.Right, 1), 2 * at(ears.Left, 1));
    EXPECT_NEAR(at(ears.Left, 2), 0.1f, 1e-3);
    EXPECT_EQ(at(ears.Left, 3), 0);
    EXPECT_NEAR(at(ears.Left, 4), 0.1f, 1e-3);
    EXPECT_EQ(at(ears.Left, 5), 0);
    EXPECT_LT(Listening::LargestStep(ears.Left), 1e-3);
}

TEST_F(AudioTest, WhatIsMadeToRepeatFallsSilentWithTheUsualBus) {
    Listening ears;
    Audio::CreateGroup("boom", {.Variations = {{Wave("boom", 0.1, 0.4f)}}, .Bus = "Outcome"});
    Audio::Play("boom").SetLooping(true);
    Audio::MuteBus("Normal");
    ears.RunSeconds(1);
    EXPECT_EQ(ears.Left[SAMPLE_RATE / 2], 0);
}

TEST_F(AudioTest, ALoopIsQuieterAmongOthersOfItsGroup) {
    Listening ears;
    Audio::CreateGroup("hum", {.Variations = {{Wave("hum", 0.1, 0.1f)}}, .Voices = 4, .Loops = true});
    const Voice last = Audio::Play("hum");
    std::vector<Voice> others(3);
    for (Voice& other : others) other = Audio::Play("hum");
    ears.RunSeconds(1);
    for (Voice& other : others) other.Stop();
    ears.RunSeconds(1);
    EXPECT_THAT(Heard(ears, 0.5, 1), AllNear(0.2f));
    EXPECT_THAT(Heard(ears, 1.5, 2), AllNear(0.1f));
}

TEST_F(AudioTest, ASourceStartsOnItsSampleAndLoopsAnotherRateWithoutASeam) {
    Listening ears;
    auto& source = object.AddComponent<AudioSource>();
    source.Clip = Wave("tone", 0.1, 0.5f, 440, 32000);
    source.Loops = true;
    source.PlayScheduled(1234.0 / SAMPLE_RATE);
    ears.RunSeconds(1);
    EXPECT_EQ(ears.Left[1233], 0);
    for (std::size_t i = 2; i + 1234 < ears.Left.size(); ++i)
        ASSERT_NEAR(ears.Left[i + 1234], 0.5 * std::cos(2 * std::numbers::pi * 440 * i / SAMPLE_RATE), 1e-3) << i;
}

TEST_F(AudioTest, TheLimiterTurnsALoudSumDownWithoutBendingIt) {
    Listening ears;
    Audio::CreateGroup("rumble", {{{Wave("rumble", 1, 0.9f, 50)}}, 3});
    for (int i = 0; i < 3; ++i) Audio::Play("rumble");
    ears.RunSeconds(1);
    EXPECT_LE(Listening::Peak(ears.Left), Limiter::CEILING + 1e-4);
    for (int i = 0; i < SAMPLE_RATE / 2; ++i)
        ASSERT_NEAR(ears.Left[i], Limiter::CEILING * std::cos(2 * std::numbers::pi * 50 * i / SAMPLE_RATE), 1e-3) << i;
}

TEST_F(AudioTest, QueuedSongsFollowToTheSampleAndAClearedOneNever) {
    Listening ears;
    PlaylistController& controller = PlayLevels();
    controller.QueueSong("c");
    ears.RunSeconds(0.5);
    controller.ClearQueue();
    ears.RunSeconds(1);
    controller.QueueSong("b");
    controller.QueueSong("c");
    ears.RunSeconds(2);
    EXPECT_THAT(Heard(ears, 0, 2), AllNear(0.1f));
    EXPECT_THAT(Heard(ears, 2, 3), AllNear(0.2f));
    EXPECT_THAT(Heard(ears, 3, 4), AllNear(0.3f));
    EXPECT_EQ(controller.CurrentSong(), 2);
}

TEST_F(AudioTest, SongsCrossfadeAndTheVolumeFades) {
    Listening ears;
    PlaylistController& controller = PlayLevels(/*crossfade=*/1);
    ears.RunSeconds(1);
    controller.PlaySong(2);
    ears.RunSeconds(1);
    controller.FadeToVolume(0, 1);
    ears.RunSeconds(1.5);
    EXPECT_NEAR(ears.Left[1.5 * SAMPLE_RATE], 0.2f, 1e-3);
    EXPECT_NEAR(ears.Left[2.5 * SAMPLE_RATE], 0.15f, 1e-2);
    EXPECT_EQ(ears.Left.back(), 0);
    EXPECT_LT(Listening::LargestStep(ears.Left), 1e-4);
}

TEST_F(AudioTest, AStreamedSongRepeatsExactly) {
    Listening ears;
    auto& controller = object.AddComponent<PlaylistController>();
    controller.ChangePlaylist("GameRoomA");
    const AudioClip& clip = controller.Songs()[0].Clip;
    ASSERT_TRUE(clip.IsStreamed());
    ears.RunSeconds(clip.Length() + 2);
    const auto first = Heard(ears, 0.001, 1);
    EXPECT_GT(Listening::Peak(first), 0.01f);
    EXPECT_THAT(Heard(ears, clip.Length() + 0.001, clip.Length() + 1),
                testing::Pointwise(testing::FloatNear(1e-4), first));
}

TEST_F(AudioTest, ALostSoundCardIsReplaced) {
    const int reader = OpenPipeAsCard();
    unsetenv("SDL_AUDIODRIVER");  // the next card must come from the same driver, not from SDL's choice
    SDL_PumpEvents();
    SDL_FlushEvent(SDL_AUDIODEVICEADDED);
    std::filesystem::remove(card);
    close(reader);  // which makes it lost
    const auto hasPlayed = [&] { return std::filesystem::exists(card) && std::filesystem::file_size(card) > 0; };
    for (int tries = 0; tries < 1000 && !hasPlayed(); ++tries)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_TRUE(hasPlayed());
    SDL_PumpEvents();
    EXPECT_TRUE(SDL_HasEvent(SDL_AUDIODEVICEADDED)) << "The driver looks for its server only when it starts.";
    EXPECT_TRUE(AudioDevice::Close());
}

TEST_F(AudioTest, ASoundCardThatNeverClosesDoesNotKeepTheGameFromEnding) {
    OpenPipeAsCard();
    for (double clock = -1; clock != Audio::Clock();) {  // until the pipe is full
        clock = Audio::Clock();
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
    EXPECT_FALSE(AudioDevice::Close());
    std::_Exit(HasFailure());  // as the game does, since a return would wait for the card again
}
