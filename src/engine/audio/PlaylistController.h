#pragma once

#include <deque>

#include "engine/audio/Audio.h"
#include "engine/scene/Component.h"
#include "engine/time/Tween.h"

namespace engine {

class Channel;

/// Plays the songs of one playlist at a time. A song loops until another is asked for; a queued one follows without
/// a gap, to the sample. Songs overlap by the playlist's crossfade time, and a cut is a fade too short to hear.
class PlaylistController : public Component {
public:
    /// Throws for a name that the audio manager does not know. Unless the first song is to play, what plays goes on.
    void ChangePlaylist(const std::string& name, bool playFirstSong = true);
    /// Empty before the first change.
    const std::string& PlaylistName() const { return playlistName; }
    const std::vector<Playlist::Song>& Songs() const { return playlist.Songs; }

    /// At once and from its beginning. Empties the queue. Throws when the playlist has no such song.
    void PlaySong(int index);
    /// The one after the last that played, going round; after a change of playlist, the first.
    void PlayNextSong();
    /// Plays the first song again.
    void Restart() { PlaySong(0); }
    void Stop();
    bool IsPlaying() const { return current.Channel != nullptr; }
    /// The index of the song that plays or played last; -1 when none of this playlist has.
    int CurrentSong() const { return current.Index; }

    /// Takes over at the end of the song that plays; when nothing plays, at once.
    void QueueSong(const std::string& name);
    void ClearQueue();

    float Volume() const { return volume; }
    /// Ends a fade.
    void SetVolume(float level);
    /// In real seconds; 0.1 or less is at once.
    void FadeToVolume(float level, float seconds);

private:
    struct Playing {
        int Index = -1;
        std::shared_ptr<engine::Channel> Channel;
    };

    void OnStep() override;
    void OnDisabled() override;

    /// Starts a song at that time, and lets the current one end there.
    Playing HandOver(int index, double time, bool isAtSongsEnd);
    /// Moves on to a scheduled song whose time has come, and schedules the next of the queue.
    void Advance();
    void ApplyVolume(float level);

    std::string playlistName;
    Playlist playlist;
    Playing current;
    Playing scheduled;  ///< already with the mixer, waiting for its start
    std::shared_ptr<Channel> leaving;
    std::deque<int> queue;
    float volume = 1;
    Tween fade;

    BOOST_DESCRIBE_CLASS(PlaylistController, (Component), (), (), ())
};

}  // namespace engine
