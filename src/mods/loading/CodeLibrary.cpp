#include "mods/loading/CodeLibrary.h"

#include <dlfcn.h>
#include <fmt/format.h>
#include <link.h>
#include <sys/mman.h>
#include <unistd.h>

#include <cstring>
#include <fstream>
#include <span>
#include <utility>

#include "engine/data/Bundle.h"
#include "engine/data/ContentError.h"
#include "mods/loading/ModFiles.h"
#include "platform/BuildInfoManager.h"

namespace game {
namespace {

using engine::ContentError;

/// As in cmake/VantorelMod.cmake.
constexpr std::string_view VERSION_MARK = "Built against Vantorel ";

template <class Record>
Record RecordAt(std::string_view bytes, std::size_t offset) {
    if (offset > bytes.size() || sizeof(Record) > bytes.size() - offset)
        throw ContentError("this library is cut short");
    Record record;
    std::memcpy(&record, bytes.data() + offset, sizeof record);
    return record;
}

std::vector<ElfW(Phdr)> SegmentsOf(std::string_view bytes) {
    if (!bytes.starts_with(ELFMAG)) throw ContentError("this is no library");
    const auto head = RecordAt<ElfW(Ehdr)>(bytes, 0);
    std::vector<ElfW(Phdr)> segments;
    for (std::size_t i = 0; i < head.e_phnum; ++i)
        segments.push_back(RecordAt<ElfW(Phdr)>(bytes, head.e_phoff + i * sizeof(ElfW(Phdr))));
    return segments;
}

/// The system's loader maps a library that was only half copied without a word, and the process dies of it.
void RequireWhole(std::string_view bytes) {
    for (const ElfW(Phdr) & segment : SegmentsOf(bytes))
        if (segment.p_filesz > 0) RecordAt<char>(bytes, segment.p_offset + segment.p_filesz - 1);
}

void RequireOurVersion(std::string_view bytes, CodeLibrary::Kind kind) {
    const std::size_t mark = bytes.find(VERSION_MARK);
    if (mark == bytes.npos && kind == CodeLibrary::Kind::Helper) return;
    if (mark == bytes.npos) throw ContentError("it does not say which version of the game it was built against");
    std::string_view version = bytes.substr(mark + VERSION_MARK.size(), 32);
    version = version.substr(0, version.find('\0'));
    if (version != CodeLibrary::GameVersion())
        throw ContentError(fmt::format("it was built against version {} of the game, and this is {}", version,
                                       CodeLibrary::GameVersion()));
}

/// The table of functions that construct a library's static objects.
struct Initialisers {
    ElfW(Addr) Address = 0;  ///< from where the library begins in memory
    std::size_t Bytes = 0;
};

/// An exception cannot pass through the system's loader, so we hide the table from it, and run it ourselves.
Initialisers HideInitialisers(std::string& bytes) {
    Initialisers table;
    for (const ElfW(Phdr) & segment : SegmentsOf(bytes)) {
        if (segment.p_type != PT_DYNAMIC) continue;
        for (std::size_t at = segment.p_offset;; at += sizeof(ElfW(Dyn))) {
            auto entry = RecordAt<ElfW(Dyn)>(bytes, at);
            if (entry.d_tag == DT_NULL) break;
            if (entry.d_tag == DT_INIT_ARRAY) table.Address = entry.d_un.d_ptr;
            if (entry.d_tag == DT_INIT_ARRAYSZ) table.Bytes = std::exchange(entry.d_un.d_val, 0);
            std::memcpy(bytes.data() + at, &entry, sizeof entry);
        }
    }
    return table;
}

void RunInitialisers(void* library, Initialisers table) {
    using Initialiser = void (*)(int argumentCount, char** arguments, char** environment);
    link_map* loaded = nullptr;
    if (dlinfo(library, RTLD_DI_LINKMAP, &loaded) != 0) throw ContentError(dlerror());
    static char* arguments[] = {program_invocation_name, nullptr};
    const auto* first = reinterpret_cast<const Initialiser*>(loaded->l_addr + table.Address);
    for (const Initialiser run : std::span(first, table.Bytes / sizeof(Initialiser))) run(1, arguments, environ);
}

/// From a copy in memory: what was examined is what runs, and the file can be replaced while the game goes on.
void* OpenFromMemory(const std::string& name, const std::string& bytes) {
    const int copy = memfd_create(name.c_str(), MFD_CLOEXEC);  // stays open, since the loader knows libraries by path
    const std::string path = fmt::format("/proc/{}/fd/{}", getpid(), copy);
    if (copy < 0 || !(std::ofstream(path, std::ios::binary) << bytes << std::flush))
        throw ContentError("there is no room for it in memory");
    if (void* library = dlopen(path.c_str(), RTLD_NOW | RTLD_LOCAL)) return library;
    const std::string reason = dlerror();
    close(copy);
    throw ContentError(reason.starts_with(path) ? reason.substr(path.size() + 2) : reason);
}

}  // namespace

void CodeLibrary::Load(const std::string& path, Kind kind, engine::Bundle& classes) {
    std::string bytes = ModFiles::Read(path, /*mostMegabytes=*/256);
    engine::At(path, [&] {
        RequireWhole(bytes);
        RequireOurVersion(bytes, kind);
        const Initialisers initialisers = HideInitialisers(bytes);
        const engine::Bundle::Scope scope(classes);
        RunInitialisers(OpenFromMemory(std::filesystem::path(path).filename(), bytes), initialisers);
    });
}

std::string CodeLibrary::GameVersion() {
    BuildInfoManager::Instance().Initialize();
    return BuildInfoManager::Instance().BuildInfo.Version.value_or("unknown");
}

}  // namespace game
