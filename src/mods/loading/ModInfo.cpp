#include "mods/loading/ModInfo.h"

#include <fmt/format.h>
#include <strings.h>

#include <nlohmann/json.hpp>

#include "engine/data/ContentError.h"
#include "engine/data/Enums.h"
#include "engine/data/Json.h"
#include "mods/loading/ModFiles.h"

namespace game {
namespace {

constexpr std::size_t LONGEST_MOD_ID = 200;

bool CanNameAFile(const std::string& id) {
    const auto isBarred = [](unsigned char sign) { return sign == '/' || sign == '\\' || sign < ' '; };
    return !id.empty() && id.size() <= LONGEST_MOD_ID && id != "." && id != ".." && std::ranges::none_of(id, isBarred);
}

}  // namespace

ModInfo ModInfo::Read(const std::string& folder) {
    const std::filesystem::path file = std::filesystem::path(folder) / FILE_NAME;
    const std::string text = ModFiles::Read(file, /*mostMegabytes=*/1);
    const bool isBlank = text.find_first_not_of(" \t\r\n") == text.npos;
    const engine::Json json = isBlank ? engine::Json() : engine::ParseJson(text);
    if (json.is_null()) throw engine::ContentError(fmt::format("Empty {0} file.", file.string()));
    if (!json.is_object()) throw engine::ContentError("expected an object");

    ModInfo info;
    for (const auto& member : json.items()) {
        for (const engine::Field& field : engine::TypeOf<ModInfo>().Fields) {
            if (member.value().is_null() || strcasecmp(member.key().c_str(), field.Name) != 0) continue;
            engine::At(member.key(), [&] { engine::ReadJson(member.value(), field.Type(), field.In(&info)); });
        }
    }
    if (!CanNameAFile(info.ID)) throw engine::ContentError("ID", "expected a name that a file could have");
    return info;
}

std::string ModInfo::ToString() const {
    return fmt::format("Name: {0}\nSource: {1}\nAuthor: {2}\nDescription: {3}", Title, engine::NameOf(ModSource),
                       Author, Description);
}

}  // namespace game
