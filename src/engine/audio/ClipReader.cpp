#include "engine/audio/ClipReader.h"

namespace engine {
namespace {

/// The Catmull-Rom curve between the middle two points.
Vec2 Interpolate(const std::array<Vec2, 4>& points, float t) {
    const auto& [a, b, c, d] = points;
    return b + 0.5f * t * (c - a + t * (2.0f * a - 5.0f * b + 4.0f * c - d + t * (3.0f * (b - c) + d - a)));
}

}  // namespace

ClipReader::ClipReader(AudioClip source, float pitch, bool loops)
    : Loops(loops),
      clip(std::move(source)),
      channels(clip.Channels()),
      stride(double{pitch} * clip.Rate() / SAMPLE_RATE) {
    if (clip.IsStreamed())
        decoder = clip.OpenStream();
    else
        unread = whole = clip.Samples();
}

void ClipReader::Fill(std::span<float> samples) {
    for (std::size_t i = 0; i < samples.size(); i += 2, position += stride) {
        for (; position >= 1; --position) window = {window[1], window[2], window[3], NextFrame()};
        const Vec2 frame = Interpolate(window, static_cast<float>(position));
        samples[i] = frame.x;
        samples[i + 1] = frame.y;
    }
}

Vec2 ClipReader::NextFrame() {
    if (unread.empty()) Refill();
    if (std::ssize(unread) < channels) return Vec2(0);
    const Vec2 frame(unread[0], unread[channels - 1]);
    unread = unread.subspan(channels);
    return frame / 32768.0f;
}

void ClipReader::Refill() {
    if (decoder) unread = decoder->Decode(piece);
    if (!unread.empty() || !Loops) return;
    if (decoder) {
        decoder->Rewind();
        unread = decoder->Decode(piece);
    } else {
        unread = whole;
    }
}

}  // namespace engine
