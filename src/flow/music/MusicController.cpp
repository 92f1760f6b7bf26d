#include "flow/music/MusicController.h"

#include "engine/Engine.h"
#include "engine/audio/PlaylistController.h"

namespace game {
namespace {

constexpr const char* INTRO = "Intro";

}  // namespace

ENGINE_REGISTER(MusicController);

void MusicController::OnCreated() {
    playlistController = &NeedComponent<engine::PlaylistController>();
}

void MusicController::PlayTitleMusic() {
    playlistController->ChangePlaylist("Title");
}

void MusicController::PlayIntroMusic() {
    playlistController->ChangePlaylist(INTRO);
}

void MusicController::PlaySetupMusic() {
    if (playlistController->PlaylistName() != INTRO) playlistController->ChangePlaylist(INTRO, /*playFirstSong=*/false);
    playlistController->PlaySong(1);
}

void MusicController::PlayPostGameWinMusic() {
    playlistController->ChangePlaylist("PostGameWin");
}

void MusicController::PlayPostGameLoseMusic() {
    playlistController->ChangePlaylist("PostGameLose");
}

void MusicController::PlayPlaylist(const std::string& playlistName) {
    playlistController->Stop();
    playlistController->ChangePlaylist(playlistName, /*playFirstSong=*/false);
    playlistController->PlayNextSong();
}

void MusicController::StopPlaylist() {
    playlistController->Stop();
}

void MusicController::FadeToVolume(float targetVolume, float fadeTime) {
    if (ShouldFade) playlistController->FadeToVolume(MaxVolume * targetVolume * volumeLevel, fadeTime);
}

void MusicController::SetVolume(float level, bool updateVolume) {
    volumeLevel = level;
    if (updateVolume) playlistController->SetVolume(MaxVolume * level);
}

}  // namespace game
