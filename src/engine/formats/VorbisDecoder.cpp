#include "engine/formats/VorbisDecoder.h"

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cmath>

#include "engine/data/ContentError.h"
#include "engine/formats/VorbisHead.h"

namespace engine {
namespace {

std::int16_t ToSample(float value) {
    return std::isnan(value) ? 0 : static_cast<std::int16_t>(std::clamp(value * 32768, -32768.0f, 32767.0f));
}

}  // namespace

struct VorbisDecoder::Stream {
    std::shared_ptr<const std::string> Bytes;
    std::size_t Position = 0;
    OggVorbis_File File;
    bool IsBroken = false;  ///< asked again after a failure, the library would use what it has only half set up

    static Stream& Of(void* stream) { return *static_cast<Stream*>(stream); }

    static std::size_t Read(void* target, std::size_t size, std::size_t count, void* source) {
        Stream& stream = Of(source);
        const std::size_t copied = stream.Bytes->copy(static_cast<char*>(target), size * count, stream.Position);
        stream.Position += copied;
        return copied / size;
    }

    static int Seek(void* source, ogg_int64_t offset, int origin) {
        Stream& stream = Of(source);
        const ogg_int64_t size = std::ssize(*stream.Bytes);
        const ogg_int64_t from = origin == SEEK_SET ? 0 : origin == SEEK_END ? size : stream.Position;
        if (offset < -from || offset > size - from) return -1;
        stream.Position = from + offset;
        return 0;
    }

    static long Tell(void* source) { return static_cast<long>(Of(source).Position); }

    const vorbis_info& Format() { return *ov_info(&File, 0); }
};

VorbisDecoder::VorbisDecoder(std::shared_ptr<const std::string> bytes) : stream(new Stream{std::move(bytes)}) {
    RequireModestVorbisHead(*stream->Bytes);
    if (ov_open_callbacks(stream.get(), &stream->File, nullptr, 0, {Stream::Read, Stream::Seek, nullptr, Stream::Tell}))
        throw ContentError("not a readable Ogg Vorbis file");
}

VorbisDecoder::~VorbisDecoder() {
    ov_clear(&stream->File);
}

long VorbisDecoder::Rate() const {
    return stream->Format().rate;
}

int VorbisDecoder::Channels() const {
    return std::min(stream->Format().channels, 2);
}

std::int64_t VorbisDecoder::Frames() const {
    return ov_pcm_total(&stream->File, 0);
}

std::span<std::int16_t> VorbisDecoder::Decode(std::span<std::int16_t> room) {
    if (stream->IsBroken) return {};
    const int all = stream->Format().channels, channels = Channels();
    const int right = all == 3 || all > 4 ? 2 : 1;  // the centre, where there is one, lies between them
    std::size_t filled = 0;
    while (const int wanted = static_cast<int>(std::min<std::size_t>((room.size() - filled) / channels, 4096))) {
        float** decoded = nullptr;
        int link = 0;
        const long frames = ov_read_float(&stream->File, &decoded, wanted, &link);
        stream->IsBroken = frames < 0 || link != 0;
        if (frames == 0 || stream->IsBroken) break;
        for (long frame = 0; frame < frames; ++frame)
            for (int side = 0; side < channels; ++side) room[filled++] = ToSample(decoded[side * right][frame]);
    }
    return room.first(filled);
}

void VorbisDecoder::Rewind() {
    if (!stream->IsBroken) ov_raw_seek(&stream->File, 0);
}

}  // namespace engine
