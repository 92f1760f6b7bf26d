#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/data/Bundle.h"
#include "mods/api/JxMission.h"

namespace engine {
class GameObject;
class LanguageSource;
}  // namespace engine

/// What a mod's bundle holds, by folder. Once unzipped, it is read from the current bundle. A mistake that would spoil
/// the game is thrown with its file and place.
namespace game::ModAssets {

inline constexpr const char* TEMPLATES = "templates";
inline constexpr const char* MISSIONS = "missions";
inline constexpr const char* TABLES = "tables";
inline constexpr const char* LANGUAGES = "languages";

struct Template {
    engine::GameObject* Root;
    bool IsPart;  ///< others `use` it, or it is switched off, so it is nothing of its own
};

/// Also throws for an archive of which the game would read nothing.
engine::Bundle::Files Unzip(const std::string& path);
std::vector<Template> ReadTemplates();
JxMission ReadMission(const std::string& file, const std::vector<std::string>& needyModTypes);
/// Adds what it fills in the binder to the lines of the mod's other tables.
JxMissionTableOfContents ReadTable(const std::string& file, std::size_t& lines);
// These two throw what the game puts up with, and its author should mend.
void RequireSureToPlay(const JxMission& mission, const std::vector<std::string>& needyModTypes);
void RequireSections(const JxMissionTableOfContents& table);
std::vector<engine::AudioClip> ListSounds();
/// Adds a file "languages/CODE/AREA.json".
void ReadTerms(const std::string& file, engine::LanguageSource& terms);

/// Throws what the game passes over: a class that derives from one of the API's has no adapter, and a module of a type
/// that the game has itself is never drawn. The rest of the bundle does without it.
void RequireKnown(const engine::GameObject& root);

}  // namespace game::ModAssets
