#pragma once

#include <filesystem>

#include "flow/music/GameplayMusicController.h"
#include "flow/music/MusicController.h"

namespace game {

/// The music of every phase of the game, kept across scenes. It chooses the playlists and hands them to its two
/// players, one for the rounds and one for all else; either may be missing.
class MusicManager : public engine::Component {
public:
    using PlaylistSettings = game::GameplayMusicController::GameplayPlaylistSettings;

    /// Folders of a player's own music, below the working folder.
    static constexpr const char* SETUP_PATH = "mods/music/setup";
    static constexpr const char* GAMEPLAY_PATH = "mods/music/gameplay";

    static inline engine::Ptr<MusicManager> Instance;

    engine::Ptr<game::MusicController> MusicController;
    engine::Ptr<game::GameplayMusicController> GameplayMusicController;
    std::vector<PlaylistSettings> GameplaySettingsList;

    /// The player's level, from 0 to 1. Without `updateVolume` it counts from the next fade on.
    void SetVolume(float musicVolume, bool updateVolume);
    /// To a fraction of that level; in 0.1 seconds or less, at once.
    void FadeToVolume(float volume, float duration);

    void PlayTitleMusic();
    void PlayIntroMusic();
    void PlaySetupMusic();
    void PlayPostGameWinMusic();
    void PlayPostGameLoseMusic();

    // These two choose what `PlayGameplayMusic` will play.
    void LoadRandomGameplayMusic();
    void LoadCurrentGameplayMusic();
    void PlayGameplayMusic();

    void StopGameplayMusic();
    void StopOtherMusic();
    void StopMusic();

    // These step through the list for `LoadCurrentGameplayMusic`, and do not change what plays.
    std::string GetCurrentGameplayTitle() const;
    std::string NextGameplaySong();
    std::string PreviousGameplaySong();

    /// Reads a player's own music. The game itself never asks for it.
    void LoadMusic();
    /// Adds a gameplay playlist for each folder in `GAMEPLAY_PATH` that holds music.
    void LoadGameplayMusic();
    /// The setup room takes no music of a player's own: its folders are only named in the log.
    void LoadSetupMusic() const;
    /// Makes the folder's Ogg and WAV files a playlist, and answers its name, which is the folder's.
    static std::string CreatePlaylist(const std::filesystem::path& directory);

private:
    void OnCreated() override;
    void OnStep() override;

    void PlayOther(void (game::MusicController::*play)());

    int currentGameplaySong = 0;
    bool backgroundMusicPlaying = false;

    BOOST_DESCRIBE_CLASS(MusicManager, (engine::Component), (MusicController, GameplayMusicController), (), ())
};

}  // namespace game
