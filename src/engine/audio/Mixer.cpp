#include "engine/audio/Mixer.h"

#include <algorithm>
#include <mutex>

#include "engine/audio/Channel.h"
#include "engine/audio/Limiter.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

constexpr std::size_t PIECE_SAMPLES = 2 * 512;

bool isRendering = false;
std::atomic<std::int64_t> nextFrame = 0;
Limiter limiter;
/// Only the main thread changes the list, so it reads it without the lock.
std::vector<std::shared_ptr<Channel>> channels;
std::mutex channelsMutex;

}  // namespace

void Mixer::StartRendering() {
    nextFrame = std::llround(Clock() * SAMPLE_RATE);
    isRendering = true;
}

bool Mixer::IsRendering() {
    return isRendering;
}

void Mixer::Render(std::span<float> samples) {
    std::ranges::fill(samples, 0.0f);
    std::array<float, PIECE_SAMPLES> scratch;
    for (std::size_t done = 0; done < samples.size(); done += PIECE_SAMPLES) {
        const std::span piece = samples.subspan(done, std::min(PIECE_SAMPLES, samples.size() - done));
        const std::scoped_lock lock(channelsMutex);
        // The clock moves first: what the main thread plans meanwhile lies after this piece.
        const std::int64_t firstFrame = nextFrame.fetch_add(piece.size() / 2);
        for (const auto& channel : channels) channel->AddTo(piece, firstFrame, scratch);
    }
    limiter.Process(samples);
}

double Mixer::Clock() {
    return isRendering ? static_cast<double>(nextFrame) / SAMPLE_RATE : Time::RealNow();
}

void Mixer::Add(std::shared_ptr<Channel> channel, double start) {
    const std::scoped_lock lock(channelsMutex);
    channel->start = std::max(start, Clock());
    channels.push_back(std::move(channel));
}

void Mixer::Sweep() {
    if (std::ranges::none_of(channels, &Channel::IsOver)) return;
    const std::scoped_lock lock(channelsMutex);
    std::erase_if(channels, std::mem_fn(&Channel::IsOver));
}

}  // namespace engine
