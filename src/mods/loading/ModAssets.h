#pragma once

#include "engine/audio/AudioClip.h"
#include "mods/api/JxMission.h"

namespace engine {
class Bundle;
class GameObject;
class LanguageSource;
}  // namespace engine

/// What a mod's bundle holds, by folder. Each function reads from the current bundle, and throws a mistake that would
/// spoil the game with its file and place.
namespace game::ModAssets {

inline constexpr const char* TEMPLATES = "templates";
inline constexpr const char* MISSIONS = "missions";
inline constexpr const char* TABLES = "tables";

struct Template {
    engine::GameObject* Root;
    bool IsBase;  ///< others `use` it, so it is a part, and nothing of its own
};

std::vector<Template> ReadTemplates();
JxMission ReadMission(const std::string& file, const std::vector<std::string>& needyModTypes);
JxMissionTableOfContents ReadTable(const std::string& file);
std::vector<engine::AudioClip> ListSounds();
/// Adds the files "languages/CODE/AREA.json". English stands in where a language lacks a term.
void ReadTerms(engine::LanguageSource& terms);

}  // namespace game::ModAssets
