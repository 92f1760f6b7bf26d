#include "support/Zipped.h"

#include <zip.h>

std::string Zipped(const std::map<std::string, std::string>& files) {
    zip_source_t* memory = zip_source_buffer_create(nullptr, 0, 0, nullptr);
    zip_source_keep(memory);
    zip_t* archive = zip_open_from_source(memory, ZIP_TRUNCATE, nullptr);
    for (const auto& [name, bytes] : files)
        zip_file_add(archive, name.c_str(), zip_source_buffer(archive, bytes.data(), bytes.size(), 0), 0);
    zip_close(archive);

    zip_stat_t written;
    zip_source_stat(memory, &written);
    std::string bytes(written.size, '\0');
    zip_source_open(memory);
    zip_source_read(memory, bytes.data(), bytes.size());
    zip_source_free(memory);
    return bytes;
}
