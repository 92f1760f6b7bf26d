#include "mods/screens/SteamWorkshopUtil.h"

#include <fmt/format.h>

#include <boost/algorithm/string/replace.hpp>

#include "engine/render/MeshRenderer.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/Texture.h"
#include "engine/text/Unicode.h"

namespace game {
namespace {

/// In characters.
constexpr std::size_t LONGEST_LINE = 90;

}  // namespace

const std::map<std::string, std::string> SteamWorkshopUtil::TagTermMap = {
    {"Regular Module", "ModManager/label_tagRegularModule"},
    {"Needy Module", "ModManager/label_tagNeedyModule"},
    {"Missions", "ModManager/label_tagMissions"},
    {"Setup Room", "ModManager/label_tagSetupRoom"},
    {"Gameplay Room", "ModManager/label_tagGameplayRoom"},
    {"Audio", "ModManager/label_tagAudio"},
    {"Bomb Casing", "ModManager/label_tagBombCasing"},
    {"Widget", "ModManager/label_tagWidget"},
    {"Other", "ModManager/label_tagOther"},
};

std::string SteamWorkshopUtil::CalculateRating(int numUp, int numDown, float rating) {
    constexpr int FEWEST_VOTES = 25;
    return numUp + numDown < FEWEST_VOTES ? "Not Enough Votes"
                                          : fmt::format("{0} stars", static_cast<int>(std::ceil(rating * 5)));
}

std::chrono::sys_seconds SteamWorkshopUtil::ConvertUnixTimeStamp(int unixTimeStamp) {
    return std::chrono::sys_seconds(std::chrono::seconds(unixTimeStamp));
}

std::string SteamWorkshopUtil::ConvertSteamTags(std::string text) {
    static constexpr std::pair<const char*, const char*> REPLACEMENTS[] = {
        {"[h1]", "<size=130%>"}, {"[/h1]", "<size=100%>"}, {"[u]", "<u>"},   {"[/u]", "</u>"}, {"[i]", "<i>"},
        {"[/i]", "</i>"},        {"[b]", "<b>"},           {"[/b]", "</b>"}, {"\r", ""}};
    for (const auto& [theirs, ours] : REPLACEMENTS) boost::replace_all(text, theirs, ours);
    std::string shown;
    std::size_t done = 0, open = 0, close = 0;
    while ((close = text.find(']', open = text.find('[', done))) != text.npos) {
        shown.append(text, done, open - done);
        done = close + 1;
    }
    return shown.append(text, done);
}

std::string SteamWorkshopUtil::Shortened(const std::string& text, std::size_t mostCharacters) {
    const std::u32string characters = engine::DecodeUtf8(text);
    if (characters.size() <= mostCharacters) return text;
    const std::size_t tag = mostCharacters > 0 ? characters.rfind(U'<', mostCharacters - 1) : characters.npos;
    const std::size_t end = tag == characters.npos ? characters.npos : characters.find_first_of(U"> \n", tag);
    if (end != characters.npos && end >= mostCharacters && characters[end] == U'>') mostCharacters = tag;
    return engine::EncodeUtf8(characters.substr(0, mostCharacters)) + "…";
}

std::string SteamWorkshopUtil::AsLine(std::string text) {
    std::ranges::replace(text, '\n', ' ');
    std::size_t tag = 0, end = 0;
    while ((end = text.find('>', tag = text.find("<size="))) != text.npos) text.erase(tag, end + 1 - tag);
    return Shortened(text, LONGEST_LINE);
}

void SteamWorkshopUtil::SetPreviewImagePreservingAspectRatio(engine::MeshRenderer* destination,
                                                             const engine::TexturePtr& texture) {
    if (!destination) return;
    engine::Material& material = destination->OwnMaterial();
    material.Texture = texture;
    material.Blend = engine::Blending::Transparent;  // a logo may have no ground
    if (!texture || texture->Height() <= 0) return;
    const engine::Vec3 frame = destination->LocalBounds().Size;
    const float stretch = static_cast<float>(texture->Width()) / texture->Height() / (frame.x / frame.y);
    destination->Owner().SetLocalScale({std::min(stretch, 1.0f), std::min(1 / stretch, 1.0f), 1});
}

}  // namespace game
