#pragma once

#include <boost/describe/enum.hpp>

#include "engine/audio/AudioClip.h"
#include "engine/scene/Component.h"

namespace game {

/// Replaces one of the game's sound effects.
class JxSoundOverride : public engine::Component {
public:
    enum class SoundEffect {
        ButtonPress,
        ButtonRelease,
        BigButtonPress,
        BigButtonRelease,
        WireSnip,
        Strike,
        AlarmClockBeep,
        AlarmClockSnooze,
        Switch,
        GameOverFanfare,
        BombDefused,
        BriefcaseOpen,
        BriefcaseClose,
        CorrectChime,
        BombExplode,
        NormalTimerBeep,
        FastTimerBeep,
        FastestTimerBeep,
        LightBuzz,
        LightBuzzShort,
        Stamp,
        TypewriterKey,
        NeedyActivated,
        WireSequenceMechanism,
        SelectionTick,
        PageTurn,
        DossierOptionPressed,
        FreeplayDeviceDrop,
        BombDrop,
        MenuDrop,
        BinderDrop,
        MenuButtonPressed,
        TitleMenuPressed,
        CapacitorPop,
        EmergencyAlarm,
        NeedyWarning
    };
    BOOST_DESCRIBE_NESTED_ENUM(SoundEffect, ButtonPress, ButtonRelease, BigButtonPress, BigButtonRelease, WireSnip,
                               Strike, AlarmClockBeep, AlarmClockSnooze, Switch, GameOverFanfare, BombDefused,
                               BriefcaseOpen, BriefcaseClose, CorrectChime, BombExplode, NormalTimerBeep, FastTimerBeep,
                               FastestTimerBeep, LightBuzz, LightBuzzShort, Stamp, TypewriterKey, NeedyActivated,
                               WireSequenceMechanism, SelectionTick, PageTurn, DossierOptionPressed, FreeplayDeviceDrop,
                               BombDrop, MenuDrop, BinderDrop, MenuButtonPressed, TitleMenuPressed, CapacitorPop,
                               EmergencyAlarm, NeedyWarning)

    SoundEffect OverrideEffect = SoundEffect::ButtonPress;
    engine::AudioClip AudioClip;
    std::vector<engine::AudioClip> AdditionalVariants;

    BOOST_DESCRIBE_CLASS(JxSoundOverride, (engine::Component), (OverrideEffect, AudioClip, AdditionalVariants), (), ())
};

}  // namespace game
