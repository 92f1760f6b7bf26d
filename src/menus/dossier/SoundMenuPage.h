#pragma once

#include "menus/dossier/StepperMenuPage.h"

namespace engine {
class Text;
}

namespace game {

/// The two volumes. Each press is heard at once.
class SoundMenuPage : public StepperMenuPage {
public:
    static constexpr int VOLUME_STEP_SIZE = 10;  ///< percent

    engine::Ptr<MenuEntry> MusicEntryLeft, MusicEntryRight, SfxEntryLeft, SfxEntryRight;
    engine::Ptr<engine::Text> MusicValue, SfxValue;  ///< their terms have the parameter PERCENT_NUMBER

    SoundMenuPage() { menuTerm = "Dossier/title_sound"; }

    bool DecreaseMusicVolume();
    bool IncreaseMusicVolume();
    bool DecreaseSFXVolume();
    bool IncreaseSFXVolume();
    void UpdateText() override;

private:
    void CreateRows() override;
    bool ChangeVolume(int& volume, int change, const MenuEntry& button);

    BOOST_DESCRIBE_CLASS(SoundMenuPage, (StepperMenuPage),
                         (MusicEntryLeft, MusicValue, MusicEntryRight, SfxEntryLeft, SfxValue, SfxEntryRight), (), ())
};

}  // namespace game
