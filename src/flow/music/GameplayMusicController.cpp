#include "flow/music/GameplayMusicController.h"

#include "engine/Engine.h"
#include "engine/audio/PlaylistController.h"
#include "flow/SceneManager.h"
#include "flow/states/GameplayState.h"

namespace game {
namespace {

constexpr float LAST_SONG_SECONDS = 30;

}  // namespace

ENGINE_REGISTER(GameplayMusicController);

void GameplayMusicController::OnCreated() {
    controller = &NeedComponent<engine::PlaylistController>();
}

void GameplayMusicController::ChangeSettings(GameplayPlaylistSettings settings) {
    Settings = std::move(settings);
    hasPlayedStinger = false;
}

void GameplayMusicController::PlayMusic() {
    controller->ChangePlaylist(Settings.PlaylistName);
    playlistLength = std::ssize(controller->Songs());
    isPlaying = true;
}

void GameplayMusicController::StopMusic() {
    isPlaying = false;
    controller->Stop();
    stingerResult.Stop();
}

void GameplayMusicController::OnStep() {
    if (!isPlaying || Settings.PlaylistName.empty() || !SceneManager::Instance) return;
    const GameplayState* round = SceneManager::Instance->GameplayState;
    if (!round) return;
    FollowRound({round->GetTimeRemaining(), round->GetTotalRoundTime(), round->AdjustTime(Settings.StingerTime),
                 round->Bomb() != nullptr});
}

void GameplayMusicController::FollowRound(const RoundTime& time) {
    if (!isPlaying) return;
    const bool isStingerDue = time.Remaining < LAST_SONG_SECONDS + time.Stinger;
    if (isStingerDue && !hasPlayedStinger && !Settings.StingerName.empty())
        stingerResult = engine::Audio::PlayAt(Settings.StingerName, Owner().Position());
    hasPlayedStinger = isStingerDue;  // a bomb that is left when another is defused may have more time

    const int song = SongFor(time);
    if (std::exchange(songIndex, song) == song) return;
    controller->ClearQueue();
    if (time.Remaining < LAST_SONG_SECONDS)
        controller->PlaySong(song);
    else
        controller->QueueSong(controller->Songs()[song].Name);
}

int GameplayMusicController::SongFor(const RoundTime& time) const {
    if (time.Remaining < LAST_SONG_SECONDS) return playlistLength - 1;
    if (!Settings.useCrossfade && !time.HasBomb) return songIndex;

    const int songsOnTheWay = Settings.useCrossfade ? playlistLength : playlistLength - 1;
    const float song = playlistLength - time.Remaining / time.Total * songsOnTheWay;
    return static_cast<int>(std::max(0.0f, std::min(song, songsOnTheWay - 1.0f)));
}

void GameplayMusicController::FadeToVolume(float targetVolume, float fadeTime) {
    controller->FadeToVolume(Settings.MaxVolume * targetVolume * volumeLevel, fadeTime);
}

void GameplayMusicController::SetVolume(float level, bool updateVolume) {
    volumeLevel = level;
    if (updateVolume) controller->SetVolume(Settings.MaxVolume * level);
}

}  // namespace game
