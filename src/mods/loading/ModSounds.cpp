#include "mods/loading/ModSounds.h"

#include "engine/data/Bundle.h"
#include "engine/data/ContentError.h"
#include "mods/loading/ModManager.h"
#include "mods/loading/ModSoundMap.h"

namespace game {
namespace {

using engine::Audio;
using engine::AudioClip;
using engine::SoundGroup;

constexpr int VOICES_OF_OWN_SOUND = 32;
constexpr float VARIATION_WEIGHT = 10;

SoundGroup GroupOfClips(const std::vector<AudioClip>& clips, int voiceCount) {
    SoundGroup group{.Voices = voiceCount, .Bus = "Outcome"};  // even one for the explosion is heard
    for (const AudioClip& clip : clips)
        if (clip) group.Variations.push_back({clip, VARIATION_WEIGHT});
    return group;
}

/// Opens the clip, once what that takes has been counted among the memory of the mod that is being loaded.
void Take(const AudioClip& clip) {
    const std::size_t size = clip.BytesOfSamples();
    engine::At(clip.Resource(), [size] { engine::Bundle::Current().Charge(size); });
    clip.Length();
}

void ReplaceGroup(const std::string& name, SoundGroup group) {
    Audio::DeleteGroup(name);
    Audio::CreateGroup(name, std::move(group));
}

}  // namespace

void ModSounds::AddClip(const std::string& groupName, const AudioClip& clip) {
    Take(clip);
    Audio::CreateGroup(groupName, GroupOfClips({clip}, VOICES_OF_OWN_SOUND));
    soundGroups.emplace_back(groupName, clip);
}

void ModSounds::AddOverride(const JxSoundOverride& soundOverride) {
    HandleSoundOverride(soundOverride);
    soundOverrides.emplace_back(&soundOverride);
}

void ModSounds::AddSoundGroups() const {
    for (const auto& [name, clip] : soundGroups) Audio::CreateGroup(name, GroupOfClips({clip}, VOICES_OF_OWN_SOUND));
}

void ModSounds::RemoveSoundGroups() const {
    for (const auto& [name, clip] : soundGroups) Audio::DeleteGroup(name);
}

void ModSounds::AddSoundOverrides() const {
    for (const auto& soundOverride : soundOverrides) HandleSoundOverride(*soundOverride);
}

void ModSounds::RemoveSoundOverrides() const {
    for (const auto& soundOverride : soundOverrides)
        if (const SoundGroup* backup = ModManager::Instance->GetSoundOverrideBackup(soundOverride->OverrideEffect))
            ReplaceGroup(ModSoundMap::GroupOf(soundOverride->OverrideEffect), *backup);
}

void ModSounds::HandleSoundOverride(const JxSoundOverride& soundOverride) {
    const std::string name = ModSoundMap::GroupOf(soundOverride.OverrideEffect);
    const SoundGroup* present = Audio::FindGroup(name);
    if (!present) return;

    std::vector<AudioClip> clips = soundOverride.AdditionalVariants;
    clips.insert(clips.begin(), soundOverride.AudioClip);
    SoundGroup group = GroupOfClips(clips, present->Voices);
    for (const SoundGroup::Variation& variation : group.Variations) Take(variation.Clip);
    // An alarm must still ring until it is stopped, fall silent with its bus, and let friends talk.
    group.Volume = present->Volume;
    group.Loops = present->Loops;
    group.Bus = present->Bus;
    ModManager::Instance->BackupSoundOverride(soundOverride.OverrideEffect, *present);
    ReplaceGroup(name, std::move(group));
}

}  // namespace game
