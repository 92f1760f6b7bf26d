#include "engine/audio/SoundLibrary.h"

#include "engine/data/Bundle.h"
#include "engine/data/ContentCheck.h"
#include "engine/data/ContentError.h"
#include "engine/data/Json.h"

namespace engine {
namespace {

const std::string FOLDER = "sounds/";
const std::string TABLE = FOLDER + "sounds";

// The table as the scripts beside it write it.
struct GroupEntry {
    std::vector<std::string> files;
    float volume = 1;
    float pitch = 0;
    int voices = 1;
    bool loop = false;
    std::string bus = SoundGroup().Bus;
};
BOOST_DESCRIBE_STRUCT(GroupEntry, (), (files, volume, pitch, voices, loop, bus))

struct SoundTable {
    std::map<std::string, GroupEntry> groups;
    std::map<std::string, std::vector<std::string>> playlists;
};
BOOST_DESCRIBE_STRUCT(SoundTable, (), (groups, playlists))

AudioClip LoadClip(const std::string& file) {
    if (!AudioClip::IsSound(file)) throw ContentError(file, "a sound is an .ogg or a .wav");
    return AudioClip::Load(FOLDER + file);
}

SoundGroup ReadGroup(const GroupEntry& entry) {
    if (entry.files.empty() || entry.voices < 1) throw ContentError("needs a file and a voice");
    if (entry.pitch < 0 || entry.pitch >= 1) throw ContentError("pitch", "must be from 0 to below 1");
    SoundGroup group{{}, entry.voices, entry.volume, entry.pitch, entry.loop, entry.bus};
    for (const std::string& file : entry.files) group.Variations.push_back({LoadClip(file)});
    return group;
}

Playlist ReadPlaylist(const std::vector<std::string>& files) {
    Playlist playlist;
    for (const std::string& file : files) {
        const AudioClip clip = LoadClip(file);
        playlist.Songs.push_back({clip.Name(), clip});
    }
    return playlist;
}

SoundLibrary ReadLibrary() {
    const Bundle::Scope scope(Bundle::Game());
    SoundLibrary library;
    const auto table = LoadJson<SoundTable>(TABLE);
    for (const auto& group : table.groups)
        library.Groups[group.first] = At(TABLE + ".json: " + group.first, [&] { return ReadGroup(group.second); });
    for (const auto& list : table.playlists)
        library.Playlists[list.first] = At(TABLE + ".json: " + list.first, [&] { return ReadPlaylist(list.second); });
    return library;
}

const bool CHECKS_SOUND_LIBRARY = ContentCheck::Register([](ContentCheck& check) { check.Try(ReadLibrary); });

const bool CHECKS_SOUND_FILES = ContentCheck::RegisterForBundles([](ContentCheck& check) {
    for (const std::string& file : Bundle::Current().List("sounds"))
        if (AudioClip::IsSound(file)) check.Try([&] { AudioClip::Load(file).Length(); });
});

}  // namespace

SoundLibrary& SoundLibrary::Instance() {
    static SoundLibrary library = ReadLibrary();
    return library;
}

}  // namespace engine
