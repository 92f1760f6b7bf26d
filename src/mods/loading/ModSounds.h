#pragma once

#include "engine/audio/Audio.h"
#include "mods/api/JxSoundOverride.h"

namespace game {

/// The sounds of one mod: its own groups, and those of the game's that it replaces while it is loaded.
class ModSounds {
public:
    // These two take effect at once. They throw for a damaged clip, the first also for a name that is taken.
    void AddClip(const std::string& groupName, const engine::AudioClip& clip);
    void AddOverride(const JxSoundOverride& soundOverride);

    void AddSoundGroups() const;
    void RemoveSoundGroups() const;
    void AddSoundOverrides() const;
    /// Brings the game's own sounds back, also where another mod has replaced them since.
    void RemoveSoundOverrides() const;

private:
    static void HandleSoundOverride(const JxSoundOverride& soundOverride);

    std::vector<std::pair<std::string, engine::AudioClip>> soundGroups;
    std::vector<engine::Ptr<const JxSoundOverride>> soundOverrides;
};

}  // namespace game
