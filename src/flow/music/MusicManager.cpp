#include "flow/music/MusicManager.h"

#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "platform/AbstractPlatformUtil.h"
#include "progress/PlayerSettingsManager.h"

namespace game {
namespace {

const engine::Logger musicLog("MusicManager");

const MusicManager::PlaylistSettings GAMEPLAY_PLAYLISTS[] = {
    {"GameRoomA", false, "Stinger", 7}, {"GameJam"},
    {"GameRoomC", false, "Stinger", 7}, {"GameRoomD", false, "Stinger", 7},
    {"GameRoomE", false, "Stinger", 7}, {"GameRoomF", false, "Stinger", 7},
    {"GameRoomG", false, "Stinger", 7},
};
constexpr const char* SETUP_PLAYLISTS[] = {"SetupRoom", "SetupRoomD", "SetupRoomE"};

/// What a folder holds, sorted by name; nothing when it cannot be read.
std::vector<std::filesystem::directory_entry> EntriesOf(const std::filesystem::path& folder) {
    std::error_code unreadable;
    std::vector<std::filesystem::directory_entry> entries(std::filesystem::directory_iterator(folder, unreadable), {});
    std::sort(entries.begin(), entries.end());
    return entries;
}

}  // namespace

ENGINE_REGISTER(MusicManager);

void MusicManager::OnCreated() {
    Instance = this;
    engine::World::KeepAcrossScenes(Owner());
    GameplaySettingsList.assign(std::begin(GAMEPLAY_PLAYLISTS), std::end(GAMEPLAY_PLAYLISTS));
}

void MusicManager::OnStep() {
    PlayerSettingsManager& settings = PlayerSettingsManager::Instance();
    if (!settings.Initialized()) return;
    const bool isPlatformPlaying = AbstractPlatformUtil::Instance().IsPlatformMusicPlaying();
    if (std::exchange(backgroundMusicPlaying, isPlatformPlaying) == isPlatformPlaying) return;
    SetVolume(isPlatformPlaying ? 0 : settings.PlayerSettings().MusicVolume / 100.0f, true);
}

void MusicManager::SetVolume(float musicVolume, bool updateVolume) {
    if (GameplayMusicController) GameplayMusicController->SetVolume(musicVolume, updateVolume);
    if (MusicController) MusicController->SetVolume(musicVolume, updateVolume);
}

void MusicManager::FadeToVolume(float volume, float duration) {
    if (GameplayMusicController) GameplayMusicController->FadeToVolume(volume, duration);
    if (MusicController) MusicController->FadeToVolume(volume, duration);
}

void MusicManager::PlayTitleMusic() {
    PlayOther(&game::MusicController::PlayTitleMusic);
}

void MusicManager::PlayIntroMusic() {
    PlayOther(&game::MusicController::PlayIntroMusic);
}

void MusicManager::PlaySetupMusic() {
    StopGameplayMusic();
    if (!MusicController) return;
    if (MusicController->ShouldFade)
        MusicController->PlayPlaylist(SETUP_PLAYLISTS[engine::Random::Cosmetic().Index(std::size(SETUP_PLAYLISTS))]);
    else
        MusicController->PlaySetupMusic();
}

void MusicManager::PlayPostGameWinMusic() {
    PlayOther(&game::MusicController::PlayPostGameWinMusic);
}

void MusicManager::PlayPostGameLoseMusic() {
    PlayOther(&game::MusicController::PlayPostGameLoseMusic);
}

void MusicManager::PlayOther(void (game::MusicController::*play)()) {
    StopGameplayMusic();
    if (MusicController) std::invoke(play, *MusicController);
}

void MusicManager::LoadRandomGameplayMusic() {
    const int index = engine::Random::Cosmetic().Index(GameplaySettingsList.size());
    if (GameplayMusicController) GameplayMusicController->ChangeSettings(GameplaySettingsList.at(index));
}

void MusicManager::LoadCurrentGameplayMusic() {
    if (GameplayMusicController) GameplayMusicController->ChangeSettings(GameplaySettingsList.at(currentGameplaySong));
}

void MusicManager::PlayGameplayMusic() {
    StopOtherMusic();
    if (GameplayMusicController) GameplayMusicController->PlayMusic();
}

void MusicManager::StopGameplayMusic() {
    if (GameplayMusicController) GameplayMusicController->StopMusic();
}

void MusicManager::StopOtherMusic() {
    if (MusicController) MusicController->StopPlaylist();
}

void MusicManager::StopMusic() {
    StopGameplayMusic();
    StopOtherMusic();
}

std::string MusicManager::GetCurrentGameplayTitle() const {
    return GameplaySettingsList.at(currentGameplaySong).PlaylistName;
}

std::string MusicManager::NextGameplaySong() {
    if (currentGameplaySong + 1 < std::ssize(GameplaySettingsList)) ++currentGameplaySong;
    return GetCurrentGameplayTitle();
}

std::string MusicManager::PreviousGameplaySong() {
    if (currentGameplaySong > 0) --currentGameplaySong;
    return GetCurrentGameplayTitle();
}

void MusicManager::LoadMusic() {
    LoadGameplayMusic();
    LoadSetupMusic();
}

void MusicManager::LoadGameplayMusic() {
    for (const auto& entry : EntriesOf(GAMEPLAY_PATH)) {
        if (!entry.is_directory()) continue;
        const std::string name = CreatePlaylist(entry);
        if (!engine::Audio::FindPlaylist(name)->Songs.empty()) GameplaySettingsList.push_back({name});
    }
}

void MusicManager::LoadSetupMusic() const {
    for (const auto& entry : EntriesOf(SETUP_PATH))
        if (entry.is_directory()) musicLog.Debug("Setup music is not loaded: {0}", entry.path().string());
}

std::string MusicManager::CreatePlaylist(const std::filesystem::path& directory) {
    engine::Playlist playlist;
    for (const auto& entry : EntriesOf(directory)) {
        const std::filesystem::path& file = entry.path();
        if (engine::AudioClip::IsSound(file))
            playlist.Songs.push_back({file.stem(), engine::AudioClip::FromFile(std::filesystem::absolute(file))});
    }
    const std::string name = (directory / "").parent_path().filename();
    engine::Audio::AddPlaylist(name, std::move(playlist));
    return name;
}

}  // namespace game
