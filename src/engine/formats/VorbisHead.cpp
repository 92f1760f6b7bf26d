#include "engine/formats/VorbisHead.h"

#include <fmt/format.h>
#include <ogg/ogg.h>

#include <algorithm>
#include <bit>
#include <cmath>
#include <memory>

#include "engine/data/ContentError.h"

namespace engine {
namespace {

/// Of all codebooks together; encoders write far fewer.
constexpr long MOST_VORBIS_ENTRIES = 100'000;
constexpr std::size_t OGG_BYTES_AT_ONCE = 1 << 16;

/// The signs with which each page begins, and the flag of a stream's first.
constexpr std::string_view PAGE_START("OggS\0", 5);
constexpr char FIRST_PAGE_FLAG = 2;

void RequireOneStream(std::string_view file) {
    for (std::size_t page = 0; (page = file.find(PAGE_START, page + 1)) != file.npos;) {
        const std::string_view flags = file.substr(page + PAGE_START.size(), 1);
        if (!flags.empty() && flags[0] & FIRST_PAGE_FLAG) throw ContentError("holds more than one stream");
    }
}

/// How many values a codebook of this size has along each of its dimensions.
long ValuesAlong(long dimensions, long entries) {
    long values = 0;
    while (dimensions > 0 && std::pow(values + 1, dimensions) <= entries) ++values;
    return values;
}

/// Reads past a codebook, and takes its entries from the room.
void SkipCodebook(oggpack_buffer& bits, long& room) {
    const auto flag = [&bits] { return oggpack_read(&bits, 1) == 1; };
    oggpack_adv(&bits, 24);
    const long dimensions = oggpack_read(&bits, 16), entries = oggpack_read(&bits, 24);
    if ((room -= entries) < 0)
        throw ContentError(fmt::format("its codebooks have more than {} entries", MOST_VORBIS_ENTRIES));

    if (flag()) {  // told by their lengths: how many have one bit, two, three
        oggpack_adv(&bits, 5);
        for (long told = 0, more = 0; told < entries && more >= 0; told += more)
            more = oggpack_read(&bits, std::bit_width(static_cast<unsigned long>(entries - told)));
    } else {
        const bool hasGaps = flag();
        for (long entry = 0; entry < entries; ++entry)
            if (!hasGaps || flag()) oggpack_adv(&bits, 5);
    }

    const long mapping = oggpack_read(&bits, 4);
    if (mapping < 1) return;
    oggpack_adv(&bits, 64);
    const long bitsPerValue = oggpack_read(&bits, 4) + 1;
    oggpack_adv(&bits, 1);
    const long values = mapping == 1 ? ValuesAlong(dimensions, entries) : entries * dimensions;
    oggpack_adv(&bits, static_cast<int>(std::min(values * bitsPerValue, 1L << 30)));
}

void RequireModestCodebooks(const ogg_packet& packet) {
    oggpack_buffer bits;
    oggpack_readinit(&bits, packet.packet, static_cast<int>(packet.bytes));
    oggpack_adv(&bits, 56);
    long room = MOST_VORBIS_ENTRIES;
    for (long left = oggpack_read(&bits, 8); left >= 0; --left) SkipCodebook(bits, room);
}

}  // namespace

void RequireModestVorbisHead(std::string_view file) {
    RequireOneStream(file);
    ogg_sync_state pages;
    ogg_sync_init(&pages);
    const std::unique_ptr<ogg_sync_state, decltype(&ogg_sync_clear)> pagesEnd(&pages, ogg_sync_clear);
    ogg_stream_state packets;
    ogg_stream_init(&packets, 0);
    const std::unique_ptr<ogg_stream_state, decltype(&ogg_stream_clear)> packetsEnd(&packets, ogg_stream_clear);

    ogg_page page;
    ogg_packet packet;
    for (int count = 0; count < 3;) {  // the third has the codebooks
        if (const int taken = ogg_stream_packetout(&packets, &packet); taken != 0) {
            if (taken < 0) throw ContentError("not a readable Ogg Vorbis file");
            ++count;
        } else if (const int found = ogg_sync_pageout(&pages, &page); found == 1) {
            if (ogg_page_bos(&page)) ogg_stream_reset_serialno(&packets, ogg_page_serialno(&page));
            ogg_stream_pagein(&packets, &page);
        } else if (found == 0) {
            const std::string_view piece = file.substr(0, OGG_BYTES_AT_ONCE);
            if (piece.empty()) throw ContentError("not a readable Ogg Vorbis file");
            std::ranges::copy(piece, ogg_sync_buffer(&pages, static_cast<long>(piece.size())));
            ogg_sync_wrote(&pages, static_cast<long>(piece.size()));
            file.remove_prefix(piece.size());
        }
    }
    RequireModestCodebooks(packet);
}

}  // namespace engine
