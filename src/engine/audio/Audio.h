#pragma once

#include <string>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/audio/Voice.h"
#include "engine/scene/GameObject.h"

namespace engine {

/// One sound effect: its takes, of which one is drawn each time, and how it is played.
struct SoundGroup {
    struct Variation {
        AudioClip Clip;
        float Weight = 1;
    };

    std::vector<Variation> Variations;
    int Voices = 1;  ///< how many sound at once; one more takes the place of the oldest
    float Volume = 1;
    float PitchSpread = 0;  ///< 0.03 is up to 3 % higher or lower
    bool Loops = false;
    std::string Bus = "Normal";
};

/// Songs for a `PlaylistController`.
struct Playlist {
    struct Song {
        std::string Name;
        AudioClip Clip;
    };

    std::vector<Song> Songs;
    float CrossfadeSeconds = 0;
};

/// The audio manager: plays sound effects by the name of their group, and keeps the playlists. The game's own come from
/// "sounds/sounds.json". All of it works without a sound card, where voices live and end by the engine's real clock.
class Audio {
public:
    /// Of the sound groups. Playlists and audio sources have volumes of their own.
    static inline float MasterVolume = 1;

    // A group that does not exist is a warning in the log, and gives an empty voice. A stereo clip brings its own
    // space and is always flat.
    static Voice Play(const std::string& group, float volume = 1);
    static Voice PlayAt(const std::string& group, Vec3 position, float volume = 1);
    /// When the object goes away a looping voice stops, and any other plays to its end where it is.
    static Voice PlayFollowing(const std::string& group, const GameObject& object, float volume = 1);

    /// The voices of a muted bus go on, unheard.
    static void MuteBus(const std::string& bus, bool muted = true);
    static bool IsBusMuted(const std::string& bus);
    static void UnmuteAll();
    static void StopBus(const std::string& bus);
    static void StopGroup(const std::string& group);
    /// Stops every voice and every playlist.
    static void StopAll();
    static int CountVoices(const std::string& group);

    static const SoundGroup* FindGroup(const std::string& name);
    /// Throws when the name is taken or the group has no clip.
    static void CreateGroup(const std::string& name, SoundGroup group);
    /// Stops its voices. Nothing happens for a name that is not taken.
    static void DeleteGroup(const std::string& name);

    static const Playlist* FindPlaylist(const std::string& name);
    /// Replaces one of the same name.
    static void AddPlaylist(const std::string& name, Playlist playlist);

    /// Seconds on the clock by which sounds start: the sound card's, or without one the engine's real clock.
    static double Clock();

private:
    friend class Application;

    static void Step();
};

}  // namespace engine
