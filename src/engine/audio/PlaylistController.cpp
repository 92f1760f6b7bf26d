#include "engine/audio/PlaylistController.h"

#include "engine/audio/Channel.h"
#include "engine/audio/Mixer.h"
#include "engine/data/ContentError.h"

namespace engine {
namespace {

constexpr float LONGEST_INSTANT_FADE_SECONDS = 0.1f;
/// A change is planned at least this far ahead, so that the audio thread cannot have passed it.
constexpr double NOTICE_SECONDS = 0.05;

}  // namespace

ENGINE_REGISTER_FOR_ALL(PlaylistController);

void PlaylistController::ChangePlaylist(const std::string& name, bool playFirstSong) {
    const Playlist* found = Audio::FindPlaylist(name);
    if (!found) throw ContentError(name, "no such playlist");
    ClearQueue();
    playlistName = name;
    playlist = *found;
    current.Index = -1;
    if (playFirstSong) PlaySong(0);
}

void PlaylistController::PlaySong(int index) {
    if (index < 0 || index >= std::ssize(Songs()))
        throw ContentError(playlistName, "has no song " + std::to_string(index));
    ClearQueue();
    Playing next = HandOver(index, Mixer::Clock(), /*isAtSongsEnd=*/false);
    leaving = std::exchange(current, std::move(next)).Channel;
}

void PlaylistController::PlayNextSong() {
    PlaySong(current.Index + 1 < std::ssize(Songs()) ? current.Index + 1 : 0);
}

void PlaylistController::Stop() {
    ClearQueue();
    if (current.Channel) current.Channel->Stop();
    current.Channel.reset();
    // A long crossfade is already on its way out, and cannot be stopped a second time.
    if (leaving) leaving->SetGain(Vec2(0));
    leaving.reset();
}

void PlaylistController::QueueSong(const std::string& name) {
    const auto song = std::ranges::find(Songs(), name, &Playlist::Song::Name);
    if (song == Songs().end()) throw ContentError(playlistName, "has no song \"" + name + "\"");
    const int index = song - Songs().begin();
    if (!IsPlaying()) return PlaySong(index);
    queue.push_back(index);
    Advance();
}

void PlaylistController::ClearQueue() {
    queue.clear();
    Advance();
    if (!scheduled.Channel) return;
    scheduled.Channel->Stop();
    scheduled = {};
    current.Channel->StopAt(Channel::NEVER);
}

void PlaylistController::SetVolume(float level) {
    fade.Cancel();
    ApplyVolume(level);
}

void PlaylistController::FadeToVolume(float level, float seconds) {
    if (seconds <= LONGEST_INSTANT_FADE_SECONDS) return SetVolume(level);
    fade.Cancel();
    fade = Tween::Value(*this, volume, level, seconds, [this](float step) { ApplyVolume(step); }).InRealTime();
}

void PlaylistController::OnStep() {
    Advance();
}

void PlaylistController::OnDisabled() {
    Stop();
}

PlaylistController::Playing PlaylistController::HandOver(int index, double time, bool isAtSongsEnd) {
    const Playlist::Song& song = Songs()[index];
    const auto channel = std::make_shared<Channel>(song.Clip, 1, /*loops=*/true);
    channel->SetGain(Vec2(volume));
    if (IsPlaying()) {
        // Songs are made to join end to start. Anywhere else the old one has to fade.
        channel->FadeIn = playlist.CrossfadeSeconds;
        current.Channel->StopAt(time, std::max(channel->FadeIn, isAtSongsEnd ? 0 : Channel::QUICK_FADE_SECONDS));
    }
    Mixer::Add(channel, time);
    return {index, channel};
}

void PlaylistController::Advance() {
    if (scheduled.Channel && Mixer::Clock() >= scheduled.Channel->Start())
        leaving = std::exchange(current, std::exchange(scheduled, {})).Channel;
    if (leaving && leaving->IsOver()) leaving.reset();
    if (scheduled.Channel || queue.empty()) return;

    const int next = queue.front();
    queue.pop_front();
    const double start = current.Channel->Start();
    const double length = current.Channel->Length();
    const double rounds = std::ceil((Mixer::Clock() + NOTICE_SECONDS - start) / length);
    scheduled = HandOver(next, start + length * rounds, /*isAtSongsEnd=*/true);
}

void PlaylistController::ApplyVolume(float level) {
    volume = level;
    for (Channel* channel : {leaving.get(), current.Channel.get(), scheduled.Channel.get()})
        if (channel) channel->SetGain(Vec2(volume));
}

}  // namespace engine
