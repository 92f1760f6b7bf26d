#include "menus/dossier/SoundMenuPage.h"

#include "engine/Engine.h"
#include "engine/text/Text.h"
#include "flow/SceneManager.h"
#include "menus/dossier/MenuEntry.h"
#include "platform/localization/Localization.h"
#include "progress/PlayerSettingsManager.h"

namespace game {
namespace {

PlayerSettings& Volumes() {
    return PlayerSettingsManager::Instance().PlayerSettings();
}

}  // namespace

ENGINE_REGISTER(SoundMenuPage);

void SoundMenuPage::CreateRows() {
    AddRow(*MusicEntryLeft, std::bind_front(&SoundMenuPage::DecreaseMusicVolume, this), *MusicEntryRight,
           std::bind_front(&SoundMenuPage::IncreaseMusicVolume, this));
    AddRow(*SfxEntryLeft, std::bind_front(&SoundMenuPage::DecreaseSFXVolume, this), *SfxEntryRight,
           std::bind_front(&SoundMenuPage::IncreaseSFXVolume, this));
}

void SoundMenuPage::UpdateText() {
    Localization::SetParameter("PERCENT_NUMBER", std::to_string(Volumes().MusicVolume), MusicValue->Owner());
    Localization::SetParameter("PERCENT_NUMBER", std::to_string(Volumes().SFXVolume), SfxValue->Owner());
}

bool SoundMenuPage::DecreaseMusicVolume() {
    Log("DecreaseMusicVolume");
    return ChangeVolume(Volumes().MusicVolume, -VOLUME_STEP_SIZE, *MusicEntryLeft);
}

bool SoundMenuPage::IncreaseMusicVolume() {
    Log("IncreaseMusicVolume");
    return ChangeVolume(Volumes().MusicVolume, VOLUME_STEP_SIZE, *MusicEntryRight);
}

bool SoundMenuPage::DecreaseSFXVolume() {
    Log("DecreaseSFXVolume");
    return ChangeVolume(Volumes().SFXVolume, -VOLUME_STEP_SIZE, *SfxEntryLeft);
}

bool SoundMenuPage::IncreaseSFXVolume() {
    Log("IncreaseSFXVolume");
    return ChangeVolume(Volumes().SFXVolume, VOLUME_STEP_SIZE, *SfxEntryRight);
}

bool SoundMenuPage::ChangeVolume(int& volume, int change, const MenuEntry& button) {
    volume = std::clamp(volume + change, 0, 100);
    SceneManager::Instance->UpdateSoundSettings(/*updateVolume=*/true);
    return AnswerPress(button);
}

}  // namespace game
