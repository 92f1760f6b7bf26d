#pragma once

#include <boost/describe.hpp>
#include <string>

namespace game {

/// The switches of a demonstration or kiosk, as they stand in "demoSettings.xml". The defaults are the ordinary game.
struct DemoSettings {
    enum class DemoModeEnum {
        Off,         ///< the defaults, whatever the file says
        Conference,  ///< the file's values with the conference preset on top
        FromFile,
    };
    BOOST_DESCRIBE_NESTED_ENUM(DemoModeEnum, Off, Conference, FromFile)
    enum class CustomTableOfContents { None, Conference };
    BOOST_DESCRIBE_NESTED_ENUM(CustomTableOfContents, None, Conference)

    DemoModeEnum Mode = DemoModeEnum::Off;
    bool DisableAlarmClockSound = false;
    bool SkipVerificationFlow = false;
    bool ForgetLastGameSettings = false;
    bool AlwaysShowControlsTutorial = false;
    bool ShowFirstTimeMissionOnInitialBombBinderPickup = false;
    bool HideProgressionStamps = false;
    bool HideTimerInMirrorOverlay = false;
    bool ShowDemoSettingsMenu = false;
    bool ShouldSaveDemoSettings = true;
    bool ShouldShowDemoInstruction = false;
    bool ShowRestartDemoLabels = false;
    bool HideFreeplayDevice = false;
    CustomTableOfContents CustomToC = CustomTableOfContents::None;
    std::string ConferenceToCSectionName;  ///< a term
    bool ShowScoreboardInMirrorOverlay = false;
    float MotionControlMenuButtonHoldTime = 0;  ///< seconds
    bool ShowScoreboardAtTop = false;
    bool SkipTournamentPostGame = false;
    bool ShowPostGameAnimation = true;

    std::string ToString() const;

    BOOST_DESCRIBE_CLASS(DemoSettings, (),
                         (Mode, DisableAlarmClockSound, SkipVerificationFlow, ForgetLastGameSettings,
                          AlwaysShowControlsTutorial, ShowFirstTimeMissionOnInitialBombBinderPickup,
                          HideProgressionStamps, HideTimerInMirrorOverlay, ShowDemoSettingsMenu, ShouldSaveDemoSettings,
                          ShouldShowDemoInstruction, ShowRestartDemoLabels, HideFreeplayDevice, CustomToC,
                          ConferenceToCSectionName, ShowScoreboardInMirrorOverlay, MotionControlMenuButtonHoldTime,
                          ShowScoreboardAtTop, SkipTournamentPostGame, ShowPostGameAnimation),
                         (), ())
};

}  // namespace game
