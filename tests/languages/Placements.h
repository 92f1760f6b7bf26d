#pragma once

#include <string>
#include <tuple>
#include <vector>

/// What the `Proofreader` can't see in a template. Paths begin with the name under which the test reads a screen; they
/// and the terms are shell patterns, in which "@(a|b)" is one of the two.
namespace placements {

/// The terms that code gives a text, beside the one that it has in its template.
inline const std::vector<std::pair<std::string, std::string>> OTHER_TERMS = {
    {"title/Ahead/Manual/Place/*", "Headsets/titleManualPlace"},
    {"screens/OverviewCard/Face/Heading", "Overview/*_Heading"},
    {"screens/OverviewCard/Face/Body", "Overview/*_Text*"},
    {"screens/Button/*", "General/menu_*"},
    {"screens/Language/*/entry_0/Cap/Label", "General/languageDisplayName"},
    {"tutorials/Complete/Card/Face/Body", "ControlsTutorial/CompleteTextNonVR"},

    {"mods/MainMenu/Card/Face/Body", "ModManager/label_summary"},
    {"mods/MainMenu/Card/Face/Box/Words", "ModManager/label_@(manageMods|closeModManager)Description"},
    {"mods/List/Card/Face/Status", "ModManager/label_@(noInstalledMods|itemDisplay)"},
    {"mods/Detail/Card/Face/Status", "ModManager/label_modStatus*"},
    {"mods/Detail/Card/Face/Size/Value", "ModManager/label_filesize"},
    {"mods/Detail/*/Tags/Tag/Words", "ModManager/label_tag*"},
    {"mods/Entry/Details/Cap/Download/Words", "ModManager/label_downloadprogress"},
    {"mods/@(Loading|Opening)/Card/Face/Body", "ModManager/status_*"},
    {"mods/Error/Card/Face/Body", "ModManager/error_*"},

    {"binder/*/Title/DoubleLine", "@(Missions/*_DisplayName|Prototypes/mission|BombBinder/error_*NotFound)"},
    {"binder/*/MissionDetailPage/Story", "@(Missions/!(*tutorial)_Description|BombBinder/error_@(missing|needA)*)"},
    {"binder/*/TutorialDetailPage/Story", "Missions/*tutorial_Description"},
    {"@(binder|whiteboard)/*/Modules", "BombBinder/txtModuleCount"},
    {"@(binder|whiteboard)/*/Strikes", "BombBinder/txtStrikeCount"},
    {"binder/*/txtBestTimeRemaining", "BombBinder/txtBestTimeRemaining"},
    {"binder/*/Cause", "@(ModuleName/*|BombBinder/results_TimeRanOut)"},
    {"binder/*/Settings/Needy", "BombBinder/results_Needy*"},
    {"binder/*/Settings/Hardcore", "BombBinder/results_Hardcore*"},
    {"binder/*/Leaderboard/Sheet/Subtitle", "BombBinder/leaderboard_@(friendsonly|allplayers)"},
    {"binder/*/Leaderboard/Sheet/Button/Label", "BombBinder/leaderboard_@(view*|retry)"},
    {"binder/*/Leaderboard/Sheet/Error", "BombBinder/leaderboard_error_*"},
    {"binder/contents/Page/Head", "@(*ToCName|BombBinder/error_noSectionsDefined)"},
    {"binder/contents/Header/Text", "BombBinder/SectionHeader*"},
    {"binder/contents/Line/Title/Text", "@(Missions/*_DisplayName|*ToCName)"},

    {"dossier/Body/Title", "Dossier/title_*"},
    {"dossier/Entry/Text", "Dossier/@(button_*|*_yes|*_no|label_accessibilityVetos)"},
    {"dossier/*/Veto0/Value", "ModuleName/*"},
    {"dossier/*/Toggle/Text", "Dossier/title_@(credits|licenses)"},
    // The licences have no terms, but are words of the same kind.
    {"dossier/*/@(Credits|Licenses)", "Credits/*"},

    {"freeplay/Contents/@(Needy|Hardcore)Text", "FreeplayDevice/label_@(on|off)"},
    {"freeplay/Contents/ScreenText", "FreeplayDevice/screen_*"},
    {"whiteboard/Board/Next", "Tournament/label_@(nextUp|teamWins|noTeamsFound|tournamentNotStarted)"},
    {"@(whiteboard|scoreboard)/*/Round", "Tournament/label_@(roundNum|finalRound|tieBreakerRound)"},
    {"whiteboard/*/Title/DoubleLine", "@(Missions/*_DisplayName|Tournament/error_*|BombBinder/TournamentComplete)"},
    {"whiteboard/*/Story", "Missions/!(*tutorial)_Description"},
    {"poster/*/ManualText", "Headsets/posterManual"},

    {"manual/Viewer/Bottom/Strip/Line", "ManualViewer/@(grid|page)@(Mouse|Keyboard|Gamepad)"},
    {"@(manual/Viewer/*/PageName|chapters/Label)", "Manual/*.title"},
    {"All/SaveProblemNotice/*/Message", "Misc/save_*"},
    {"flow/FailureMessage/*/Message", "Misc/cannotGoOn"},
    {"input/rigs/DeskControls/*/Legend", "Headsets/desk_*"},

    {"modules/BigButton/*/LabelText", "BigButton/rule_*"},
    {"modules/WhosOnFirst/DisplayText", "WhosOnFirst/rule_DISPLAY*"},
    {"modules/WhosOnFirst/Key?/*", "WhosOnFirst/rule_KEYPAD*"},
    {"modules/Memory/Key?/*", "MemoryComponent/label_*"},
    {"modules/NeedyVentGas/InputText", "NeedyVentComponent/label_@(yes|no)"},
    {"tutorials/Lid/*", "ControlsTutorial/@(practice|rearSide|turnOver)"},
    {"bomb/widgets/Indicator/LabelText", "IndicatorWidget/*"},
};

/// Terms that no text on a screen shows as a whole.
inline const std::vector<std::string> ON_NO_SCREEN = {"Manual/*",
                                                      "simon.*",
                                                      "*/texture_*",
                                                      "@(Morse|Password)Component/rule_*",
                                                      "General/shareManual_*",
                                                      "General/EMPTY",
                                                      "*/section_*",
                                                      "Misc/filesize_*",
                                                      "BombBinder/decimal_separator",
                                                      "Dossier/label_notAvailable",
                                                      "Prototypes/ticker_trial"};

/// A title's single line gives way to its double one, the ticker scrolls, and the others are read from their templates.
inline const std::vector<std::string> PASSED_OVER = {"*/Title/SingleLine", "modules/prototypes/Ticker/Display/*",
                                                     "binder/*/Contents/*", "lesson/Bomb*"};
/// Texts that push what follows them down.
inline const std::vector<std::string> GROWING = {"binder/contents/Line/Title/Text"};

/// What may be below the limit on some devices, and is held there to a share of its own size instead.
inline const std::vector<std::pair<std::string, std::string>> SMALL_PRINT = {
    // Ornament.
    {"dossier/Body/Cover/Card/*", "@(headset|phone)"},
    {"bomb/widgets/Ports/Caption", "*"},
    // A finger's form has none.
    {"dossier/Body/Form/Letterhead", "phone"},
    // No platform shows the poster's last line, and none has a workshop.
    {"poster/*/ManualText*", "*"},
    {"mods/*/@(Tags|Download)/*", "*"},
    // A window's limit is for what is held. On a phone, poster and story would each need half of the screen's height;
    // the one repeats the lesson, and the other tells nothing that the line below it does not.
    {"poster/*", "@(desktop|phone)"},
    {"whiteboard/Stand/*/Story", "@(desktop|phone)"},
    // A long word on a small lid, of which the lesson's card speaks too.
    {"tutorials/Lid/*", "phone"},
    // The keys of a simulated headset.
    {"input/rigs/DeskControls/*", "desktop"}};
inline constexpr float LEAST_OF_SMALL_PRINT = 0.7f;

/// Long values for the parameters.
inline const std::vector<std::pair<std::string, std::string>> SAMPLES = {{"SECTION_NUM", "7"},
                                                                         {"SUBSECTION_NUM", "7"},
                                                                         {"PAGE", "10"},
                                                                         {"PAGE_COUNT", "10"},
                                                                         {"TIME_REMAINING", "10:00"},
                                                                         {"RANK_PERCENT", "100"},
                                                                         {"MISSION_ID", "firsttime"},
                                                                         {"MISSING_MODULES_LIST", "One\nAnother"},
                                                                         {"GAME_VERSION", "1.10.10"},
                                                                         {"PERCENT_NUMBER", "100"},
                                                                         {"NEW_MANUAL_VERSION", "1-pt-PT"},
                                                                         {"NEW_LANGUAGE", "Português (Portugal)"},
                                                                         {"FILE", "progression.xml"},
                                                                         {"REASON", "screens/Language.json: broken"},
                                                                         {"NUM", "999.9"},
                                                                         {"NUM_DOWNLOADED", "999.9"},
                                                                         {"NUM_TOTAL", "999.9"},
                                                                         {"START_NUM", "10"},
                                                                         {"END_NUM", "10"},
                                                                         {"CURRENT_NUM", "10"},
                                                                         {"FREQ", "505"},
                                                                         {"ROUND_NUM", "3"},
                                                                         {"TEAM_NAME", "Team A"},
                                                                         {"SCORE", "1000"}};
/// Parameters whose value is the longest few of some terms, a line each.
inline const std::vector<std::tuple<std::string, std::string, int>> TRANSLATED_SAMPLES = {
    {"SECTION_NAME", "*/section_*", 1},
    {"VETOS", "ModuleName/*", 3},
    {"TYPE", "Misc/filesize_*", 1},
    {"DOWNLOADED_TYPE", "Misc/filesize_*", 1},
    {"TOTAL_TYPE", "Misc/filesize_*", 1}};
/// Parameters that are tried with a count of each plural form.
inline constexpr const char* COUNTS[] = {"MODULE_COUNT", "STRIKE_COUNT", "MAX_MODULE_COUNT", "TOTAL_NUM", "ON_NUM"};

}  // namespace placements
