#pragma once

#define STB_VORBIS_HEADER_ONLY
#include <stb/stb_vorbis.h>

#include <memory>

namespace engine {

struct VorbisCloser {
    void operator()(stb_vorbis* decoder) const { stb_vorbis_close(decoder); }
};
using VorbisDecoder = std::unique_ptr<stb_vorbis, VorbisCloser>;

}  // namespace engine
