#pragma once

#include "engine/audio/Voice.h"
#include "engine/scene/Component.h"

namespace engine {
class PlaylistController;
}

namespace game {

/// Plays a round's music through the playlist controller beside it. The songs draw tighter as the time runs out, and a
/// stinger leads to the last, which is kept for the last half minute.
class GameplayMusicController : public engine::Component {
public:
    struct GameplayPlaylistSettings {
        std::string PlaylistName;
        bool useCrossfade = false;  ///< spreads all songs evenly over the round
        std::string StingerName;    ///< a sound group; may be empty
        float StingerTime = 0;      ///< real seconds by which it comes before the last half minute
        float MaxVolume = 0.25f;    ///< of the playlist, at full music level
    };
    /// Where a round stands, in seconds of the bomb's timer.
    struct RoundTime {
        float Remaining;
        float Total;
        float Stinger;  ///< what the timer counts during the stinger
        bool HasBomb = true;
    };

    GameplayPlaylistSettings Settings;

    /// Also arms the stinger again.
    void ChangeSettings(GameplayPlaylistSettings settings);
    void PlayMusic();
    void StopMusic();
    /// Chooses song and stinger. Called in every frame of a round.
    void FollowRound(const RoundTime& time);

    /// To a fraction of the player's level.
    void FadeToVolume(float targetVolume, float fadeTime);
    /// The player's level, from 0 to 1. Without `updateVolume` it counts from the next fade on.
    void SetVolume(float level, bool updateVolume);

private:
    void OnCreated() override;
    void OnStep() override;

    int SongFor(const RoundTime& time) const;

    engine::Ptr<engine::PlaylistController> controller;
    int songIndex = 0;  ///< the last one chosen; carries over into the next round
    bool isPlaying = false;
    int playlistLength = 0;
    float volumeLevel = 0;
    engine::Voice stingerResult;
    bool hasPlayedStinger = false;

    BOOST_DESCRIBE_CLASS(GameplayMusicController, (engine::Component), (), (), ())
};

}  // namespace game
