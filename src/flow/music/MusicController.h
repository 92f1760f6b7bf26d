#pragma once

#include "engine/scene/Component.h"

namespace engine {
class PlaylistController;
}

namespace game {

/// Plays the music outside the rounds, through the playlist controller beside it.
class MusicController : public engine::Component {
public:
    /// While this is clear, fades are ignored and the intro carries on into the setup room.
    bool ShouldFade = true;
    float MaxVolume = 0.25f;  ///< of the playlist, at full music level

    void PlayTitleMusic();
    void PlayIntroMusic();
    /// The intro's second song.
    void PlaySetupMusic();
    void PlayPostGameWinMusic();
    void PlayPostGameLoseMusic();
    void PlayPlaylist(const std::string& playlistName);
    void StopPlaylist();

    /// To a fraction of the player's level.
    void FadeToVolume(float targetVolume, float fadeTime);
    /// The player's level, from 0 to 1. Without `updateVolume` it counts from the next fade on.
    void SetVolume(float level, bool updateVolume);

private:
    void OnCreated() override;

    engine::Ptr<engine::PlaylistController> playlistController;
    float volumeLevel = 0;

    BOOST_DESCRIBE_CLASS(MusicController, (engine::Component), (MaxVolume), (), ())
};

}  // namespace game
