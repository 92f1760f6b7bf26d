#include "mods/loading/ModSoundMap.h"

namespace game {

const std::map<JxSoundOverride::SoundEffect, std::string>& ModSoundMap::GroupNameMap() {
    using enum JxSoundOverride::SoundEffect;
    static const std::map<JxSoundOverride::SoundEffect, std::string> groups{
        {ButtonPress, "press-in"},
        {ButtonRelease, "press-release"},
        {BigButtonPress, "bb-press-in"},
        {BigButtonRelease, "bb-press-release"},
        {WireSnip, "snip"},
        {Strike, "strike"},
        {AlarmClockBeep, "alarm_clock_beep"},
        {AlarmClockSnooze, "alarm_clock_snooze"},
        {Switch, "switch"},
        {GameOverFanfare, "GameOver_Fanfare"},
        {BombDefused, "bomb_defused"},
        {BriefcaseOpen, "briefcase_latch_open"},
        {BriefcaseClose, "briefcase_latch_close"},
        {CorrectChime, "CorrectDigitalChime"},
        {BombExplode, "bomb_explode"},
        {NormalTimerBeep, "doublebeep"},
        {FastTimerBeep, "doublebeep_1.25"},
        {FastestTimerBeep, "singlebeep"},
        {LightBuzz, "light_buzz"},
        {LightBuzzShort, "light_buzz_short"},
        {Stamp, "Stamp"},
        {TypewriterKey, "TypewriterKey"},
        {NeedyActivated, "needy_activated"},
        {WireSequenceMechanism, "wiresequence"},
        {SelectionTick, "selectiontick"},
        {PageTurn, "pageturnbinder"},
        {DossierOptionPressed, "dossieroptionpressed"},
        {FreeplayDeviceDrop, "putdownfpd"},
        {BombDrop, "putdownbomb"},
        {MenuDrop, "putdownmenu"},
        {BinderDrop, "putdownbinder"},
        {MenuButtonPressed, "menubuttonpressed"},
        {TitleMenuPressed, "titlemenupressed"},
        {CapacitorPop, "capacitorpop"},
        {EmergencyAlarm, "emergencyalarm"},
        {NeedyWarning, "needy_warning"},
    };
    return groups;
}

std::string ModSoundMap::GroupOf(JxSoundOverride::SoundEffect effect) {
    const auto found = GroupNameMap().find(effect);
    return found == GroupNameMap().end() ? "" : found->second;
}

}  // namespace game
