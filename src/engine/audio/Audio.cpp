#include "engine/audio/Audio.h"

#include <set>

#include "engine/audio/AudioListener.h"
#include "engine/audio/Mixer.h"
#include "engine/audio/PlayingVoice.h"
#include "engine/audio/PlaylistController.h"
#include "engine/audio/SoundLibrary.h"
#include "engine/data/ContentError.h"
#include "engine/log/Logger.h"
#include "engine/scene/World.h"
#include "engine/time/Random.h"

namespace engine {
namespace {

const Logger audioLog("Audio");

std::set<std::string> mutedBuses;
std::vector<std::shared_ptr<PlayingVoice>> voices;  ///< the oldest first

const AudioClip& DrawClip(const SoundGroup& group) {
    float total = 0;
    for (const auto& variation : group.Variations) total += variation.Weight;
    float drawn = Random::Cosmetic().Range(0.0f, total);
    for (const auto& variation : group.Variations) {
        drawn -= variation.Weight;
        if (drawn < 0) return variation.Clip;
    }
    return group.Variations.back().Clip;
}

void MakeRoom(const std::string& name, const SoundGroup& group) {
    int excess = Audio::CountVoices(name) + 1 - group.Voices;
    for (const auto& voice : voices)
        if (voice->Group == name && voice->Channel->IsPlaying() && excess-- > 0) voice->Channel->Stop();
}

void Follow(PlayingVoice& voice) {
    const GameObject* object = *voice.Followed;
    const bool isThere = object && object->IsActiveInHierarchy();
    if (isThere && voice.Position) voice.Position = object->Position();
    if (!isThere && (voice.StopsWithObject || voice.Channel->IsLooping())) voice.Channel->Stop();
}

/// What repeats goes on for long, so several of a group together are not much louder than one.
float ShareOf(const PlayingVoice& voice) {
    return voice.Channel->IsLooping() ? 1 / std::sqrt(std::max(1, Audio::CountVoices(voice.Group))) : 1;
}

void SetGain(const PlayingVoice& voice) {
    if (!Mixer::IsRendering()) return;
    const Vec2 placed = voice.Position ? AudioListener::GainAt(*voice.Position) : Vec2(1);
    const float volume = voice.Volume * ShareOf(voice) * Audio::MasterVolume;
    voice.Channel->SetGain(placed * (Audio::IsBusMuted(voice.Bus) ? 0 : volume));
}

Voice Start(PlayingVoice voice) {
    const SoundGroup* group = Audio::FindGroup(voice.Group);
    if (!group) {
        audioLog.Warn("There is no sound group \"{0}\"", voice.Group);
        return {};
    }
    const AudioClip& clip = DrawClip(*group);
    const float pitch = 1 + Random::Cosmetic().Range(-group->PitchSpread, group->PitchSpread);
    try {
        voice.Channel = std::make_shared<Channel>(clip, pitch, group->Loops);
    } catch (const ContentError& error) {
        // A damaged file costs its sound, not the press or the strike that asked for it.
        audioLog.Error("{0}", error.what());
        return {};
    }
    voice.Bus = group->Bus;
    voice.Volume *= group->Volume;
    if (clip.Channels() > 1) voice.Position.reset();
    MakeRoom(voice.Group, *group);
    const auto& playing = voices.emplace_back(std::make_shared<PlayingVoice>(std::move(voice)));
    SetGain(*playing);
    Mixer::Add(playing->Channel);
    return Voice(playing);
}

void StopAllWith(std::string PlayingVoice::* key, const std::string& name) {
    for (const auto& voice : voices)
        if ((*voice).*key == name) voice->Channel->Stop();
}

template <class T>
const T* FindIn(const std::map<std::string, T>& map, const std::string& name) {
    const auto found = map.find(name);
    return found == map.end() ? nullptr : &found->second;
}

}  // namespace

Voice Audio::Play(const std::string& group, float volume) {
    return Start({.Group = group, .Volume = volume});
}

Voice Audio::PlayAt(const std::string& group, Vec3 position, float volume) {
    return Start({.Group = group, .Volume = volume, .Position = position});
}

Voice Audio::PlayFollowing(const std::string& group, const GameObject& object, float volume) {
    return Start({.Group = group, .Volume = volume, .Position = object.Position(), .Followed = &object});
}

void Audio::MuteBus(const std::string& bus, bool muted) {
    if (muted)
        mutedBuses.insert(bus);
    else
        mutedBuses.erase(bus);
}

bool Audio::IsBusMuted(const std::string& bus) {
    return mutedBuses.contains(bus);
}

void Audio::UnmuteAll() {
    mutedBuses.clear();
}

void Audio::StopBus(const std::string& bus) {
    StopAllWith(&PlayingVoice::Bus, bus);
}

void Audio::StopGroup(const std::string& group) {
    StopAllWith(&PlayingVoice::Group, group);
}

void Audio::StopAll() {
    for (const auto& voice : voices) voice->Channel->Stop();
    for (PlaylistController* controller : World::FindComponents<PlaylistController>()) controller->Stop();
}

int Audio::CountVoices(const std::string& group) {
    return std::ranges::count_if(
        voices, [&](const auto& voice) { return voice->Group == group && voice->Channel->IsPlaying(); });
}

const SoundGroup* Audio::FindGroup(const std::string& name) {
    return FindIn(SoundLibrary::Instance().Groups, name);
}

void Audio::CreateGroup(const std::string& name, SoundGroup group) {
    if (FindGroup(name)) throw ContentError(name, "there already is a sound group of this name");
    std::erase_if(group.Variations, [](const auto& variation) { return !variation.Clip; });
    if (group.Variations.empty()) throw ContentError(name, "a sound group needs a clip");
    SoundLibrary::Instance().Groups[name] = std::move(group);
}

void Audio::DeleteGroup(const std::string& name) {
    StopGroup(name);
    SoundLibrary::Instance().Groups.erase(name);
}

const Playlist* Audio::FindPlaylist(const std::string& name) {
    return FindIn(SoundLibrary::Instance().Playlists, name);
}

void Audio::AddPlaylist(const std::string& name, Playlist playlist) {
    SoundLibrary::Instance().Playlists[name] = std::move(playlist);
}

double Audio::Clock() {
    return Mixer::Clock();
}

void Audio::Step() {
    std::erase_if(voices, [](const auto& voice) { return !voice->Channel->IsPlaying(); });
    for (const auto& voice : voices) {
        if (voice->Followed) Follow(*voice);
        SetGain(*voice);
    }
    Mixer::Sweep();
}

}  // namespace engine
