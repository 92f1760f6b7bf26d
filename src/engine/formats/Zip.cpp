#include "engine/formats/Zip.h"

#include <fmt/format.h>
#include <zip.h>

#include <array>
#include <memory>

#include "engine/data/ContentError.h"
#include "engine/data/Resources.h"

namespace engine {
namespace {

constexpr std::size_t MOST_ZIP_MEGABYTES = 256, MOST_ZIP_BYTES = MOST_ZIP_MEGABYTES << 20;
constexpr zip_int64_t MOST_ZIP_ENTRIES = 10'000;

using Archive = std::unique_ptr<zip_t, decltype(&zip_discard)>;

ContentError TooLargeAnArchive() {
    return ContentError(fmt::format("the archive holds more than {} MB", MOST_ZIP_MEGABYTES));
}

Archive OpenArchive(std::string_view bytes) {
    zip_error_t error;
    zip_error_init(&error);
    zip_source_t* source = zip_source_buffer_create(bytes.data(), bytes.size(), 0, &error);
    Archive archive(source && !bytes.empty() ? zip_open_from_source(source, ZIP_RDONLY, &error) : nullptr, zip_discard);
    zip_error_fini(&error);
    if (archive) return archive;
    zip_source_free(source);
    throw ContentError("this is no zip archive, or a damaged one");
}

std::string NameInside(const std::string& written) {
    const std::filesystem::path name = std::filesystem::path(written).lexically_normal();
    if (name.empty() || name.is_absolute() || *name.begin() == ".." || written.find('\\') != written.npos)
        throw ContentError(written, "this name leads out of the archive");
    return name;
}

std::string UnpackEntry(zip_t& archive, const zip_stat_t& entry) {
    const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen_index(&archive, entry.index, 0),
                                                                  zip_fclose);
    if (!file) throw ContentError(entry.name, zip_strerror(&archive));
    // In pieces, since the size is only a claim. Reading past the end has the checksum compared.
    std::string bytes;
    std::array<char, 1 << 16> piece;
    zip_int64_t count = 0;
    while (bytes.size() <= entry.size && (count = zip_fread(file.get(), piece.data(), piece.size())) > 0)
        bytes.append(piece.data(), count);
    if (count != 0 || bytes.size() != entry.size) throw ContentError(entry.name, "this file is damaged");
    return bytes;
}

}  // namespace

std::map<std::string, std::string> Unzip(std::string_view bytes) {
    const Archive archive = OpenArchive(bytes);
    const zip_int64_t count = zip_get_num_entries(archive.get(), 0);
    if (count > MOST_ZIP_ENTRIES)
        throw ContentError(fmt::format("the archive has more than {} files", MOST_ZIP_ENTRIES));

    std::map<std::string, std::string> files;
    std::size_t room = MOST_ZIP_BYTES;
    for (zip_int64_t index = 0; index < count; ++index) {
        zip_stat_t entry;
        if (zip_stat_index(archive.get(), index, 0, &entry) != 0) throw ContentError(zip_strerror(archive.get()));
        const std::string name = NameInside(entry.name);
        if (std::string_view(entry.name).ends_with('/')) continue;
        if (entry.size > room) throw TooLargeAnArchive();
        room -= entry.size;
        files[name] = UnpackEntry(*archive, entry);
    }
    return files;
}

std::map<std::string, std::string> UnzipFile(const std::filesystem::path& path) {
    return At(path, [&] {
        std::error_code unreadable;
        if (std::filesystem::file_size(path, unreadable) > MOST_ZIP_BYTES && !unreadable) throw TooLargeAnArchive();
        const std::optional<std::string> bytes = ReadFile(path);
        if (!bytes) throw ContentError("this file cannot be read");
        return Unzip(*bytes);
    });
}

}  // namespace engine
