#pragma once

#include <map>

#include "engine/audio/Audio.h"

namespace engine {

/// The sound groups and playlists by name: those of "sounds/sounds.json", and what is added while the game runs.
struct SoundLibrary {
    std::map<std::string, SoundGroup> Groups;
    std::map<std::string, Playlist> Playlists;

    /// Reads the table on first use, but none of the sound files.
    static SoundLibrary& Instance();
};

}  // namespace engine
