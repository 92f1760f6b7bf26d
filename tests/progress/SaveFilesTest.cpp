/*
 * Checks the save files against the disk and against other processes: exact bytes, damage, links,
 * a full disk, a kill in mid-save and two games sharing one folder. The texts at the top are whole
 * files as the game must write them, and double as input. A typical test starts, plays, calls Save
 * and then calls Start again, so that what it checks has been through the files. A file size limit
 * applies to the whole process, so a test either lifts it again or sets it in a forked child.
 */
#include <fcntl.h>
#include <signal.h>
#include <sys/file.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <sys/wait.h>

#include <thread>

#include "PlayerDataTest.h"
#include "engine/data/Base64.h"
#include "engine/data/Xml.h"
#include "engine/log/Console.h"
#include "platform/files/FileUtilityHelper.h"
#include "platform/logging/LogMan.h"

using namespace game;
using namespace testing;
namespace fs = std::filesystem;

namespace {

// The order matters, as the byte-for-byte test pairs this list by index with the example texts.
constexpr const char* ALL_FILES[] = {"playerSettings.xml", "modSettings.xml", "demoSettings.xml", "progression.xml",
                                     "records.xml",        "best_times.xml",  "stats.xml"};

/// A file as the game writes it. In the body, "@" stands for the two namespace declarations.
std::string File(std::string_view body) {
    // Byte order mark and header, with no line break after them; the bodies bring their own
    // leading one.
    std::string text = "\xEF\xBB\xBF<?xml version=\"1.0\" encoding=\"utf-8\"?>";
    for (const char letter : body) {
        if (letter == '@')
            text +=
                R"(xmlns:xsd="http://www.w3.org/2001/XMLSchema" xmlns:xsi="http://www.w3.org/2001/XMLSchema-instance")";
        else
            text += letter;
    }
    return text;
}

// These are also the defaults of a first run, so a changed default has to change here too.
// LanguageCode is absent because it has no value by default.
const std::string PLAYER_SETTINGS = File(R"(
<PlayerSettings @>
  <InvertTiltControls>false</InvertTiltControls>
  <TouchpadInvert>false</TouchpadInvert>
  <RumbleEnabled>true</RumbleEnabled>
  <MusicVolume>100</MusicVolume>
  <SFXVolume>100</SFXVolume>
  <AntiAliasing>4</AntiAliasing>
  <VRModeRequested>true</VRModeRequested>
  <SecondScreenMode>InteractiveManual</SecondScreenMode>
  <VSync>1</VSync>
  <AccessibilitySettings>
    <AccessibilityVeto>
      <ComponentTypeEnum>Empty</ComponentTypeEnum>
      <ComponentTypeEnum>Empty</ComponentTypeEnum>
      <ComponentTypeEnum>Empty</ComponentTypeEnum>
    </AccessibilityVeto>
    <UnlockAllMissions>false</UnlockAllMissions>
  </AccessibilitySettings>
  <UseModsAlways>false</UseModsAlways>
  <SkipTitleScreen>false</SkipTitleScreen>
  <UseParallelModLoading>false</UseParallelModLoading>
  <LockMouseToWindow>true</LockMouseToWindow>
  <ShowLeaderBoards>true</ShowLeaderBoards>
  <ShowScanline>true</ShowScanline>
  <ShowRotationUI>true</ShowRotationUI>
</PlayerSettings>)");

// The ampersand checks that text is escaped on writing and restored on reading.
const std::string MOD_SETTINGS = File(R"(
<ModSettings @>
  <DisabledModPaths>
    <string>mods/salt &amp; pepper</string>
  </DisabledModPaths>
</ModSettings>)");

// Doubles as the defaults of a first run. An empty text is a single tag with a blank before the
// slash.
const std::string DEMO_SETTINGS = File(R"(
<DemoSettings @>
  <Mode>FromFile</Mode>
  <DisableAlarmClockSound>false</DisableAlarmClockSound>
  <SkipVerificationFlow>false</SkipVerificationFlow>
  <ForgetLastGameSettings>false</ForgetLastGameSettings>
  <AlwaysShowControlsTutorial>false</AlwaysShowControlsTutorial>
  <ShowFirstTimeMissionOnInitialBombBinderPickup>false</ShowFirstTimeMissionOnInitialBombBinderPickup>
  <HideProgressionStamps>false</HideProgressionStamps>
  <HideTimerInMirrorOverlay>false</HideTimerInMirrorOverlay>
  <ShowDemoSettingsMenu>false</ShowDemoSettingsMenu>
  <ShouldSaveDemoSettings>true</ShouldSaveDemoSettings>
  <ShouldShowDemoInstruction>false</ShouldShowDemoInstruction>
  <ShowRestartDemoLabels>false</ShowRestartDemoLabels>
  <HideFreeplayDevice>false</HideFreeplayDevice>
  <CustomToC>None</CustomToC>
  <ConferenceToCSectionName />
  <ShowScoreboardInMirrorOverlay>false</ShowScoreboardInMirrorOverlay>
  <MotionControlMenuButtonHoldTime>0</MotionControlMenuButtonHoldTime>
  <ShowScoreboardAtTop>false</ShowScoreboardAtTop>
  <SkipTournamentPostGame>false</SkipTournamentPostGame>
  <ShowPostGameAnimation>true</ShowPostGameAnimation>
</DemoSettings>)");

// The mission keys are not in alphabetical order, so a container that sorts them would fail the
// comparison by bytes.
const std::string PROGRESSION = File(R"(
<ProgressionData @>
  <MissionProgression>
    <item>
      <key>
        <string>firsttime</string>
      </key>
      <value>
        <boolean>true</boolean>
      </value>
    </item>
    <item>
      <key>
        <string>controlstutorial</string>
      </key>
      <value>
        <boolean>true</boolean>
      </value>
    </item>
  </MissionProgression>
  <LastUnlockedBombClass>1</LastUnlockedBombClass>
  <HasWatchedGameOverview>false</HasWatchedGameOverview>
  <HasCompletedControlsTutorial>true</HasCompletedControlsTutorial>
  <HasStartedAGame>true</HasStartedAGame>
  <DisarmedComponentTypes>
    <ComponentTypeEnum>Keypad</ComponentTypeEnum>
  </DisarmedComponentTypes>
</ProgressionData>)");

// Holds the awkward values: a negative seed, a letter beyond ASCII, fractions that must come back
// with the same digits, and an empty strike slot written as nil.
const std::string RECORDS = File(R"(
<ArrayOfGameRecord @>
  <GameRecord>
    <RecordID>3</RecordID>
    <Result>ExplodedDueToTime</Result>
    <Seed>-5</Seed>
    <Components>
      <ComponentTypeEnum>Timer</ComponentTypeEnum>
      <ComponentTypeEnum>Mod</ComponentTypeEnum>
    </Components>
    <MissionID>freeplay</MissionID>
    <ModuleSolveCount>0</ModuleSolveCount>
    <FreeplaySettings>
      <ModuleCount>1</ModuleCount>
      <Time>30</Time>
      <IsHardCore>false</IsHardCore>
      <HasNeedy>false</HasNeedy>
      <OnlyMods>true</OnlyMods>
    </FreeplaySettings>
    <TimeElapsed>30</TimeElapsed>
    <LeaderboardRank>0</LeaderboardRank>
    <RealTimeElapsed>25.3125</RealTimeElapsed>
    <Strikes>
      <StrikeSource>
        <ComponentType>Mod</ComponentType>
        <ComponentName>Türschloss</ComponentName>
        <InteractionType>Other</InteractionType>
        <Time>6.1</Time>
      </StrikeSource>
      <StrikeSource xsi:nil="true" />
    </Strikes>
  </GameRecord>
</ArrayOfGameRecord>)");

// Here the namespaces stand on the record and not on the root. The number 9 is above the 3 in
// RECORDS, so the next round must get 10.
const std::string BEST_TIMES = File(R"(
<dictionary>
  <item>
    <key>
      <string>firsttime</string>
    </key>
    <value>
      <GameRecord @>
        <RecordID>9</RecordID>
        <Result>Defused</Result>
        <Seed>77</Seed>
        <Components />
        <MissionID>firsttime</MissionID>
        <ModuleSolveCount>3</ModuleSolveCount>
        <TimeElapsed>41.5</TimeElapsed>
        <LeaderboardRank>-1</LeaderboardRank>
        <RealTimeElapsed>41.75</RealTimeElapsed>
        <Strikes>
          <StrikeSource xsi:nil="true" />
        </Strikes>
      </GameRecord>
    </value>
  </item>
</dictionary>)");

// Two layers: a whole inner file, with its own mark and header, is encoded as Base64 and put into
// the string element of the outer one. The unlock time has seven decimals and an offset, and both
// must be kept.
const std::string STATS = File("\n<string>" + engine::EncodeBase64(File(R"(
<Stats @>
  <StatsData>
    <item>
      <key>
        <string>totalstrikes</string>
      </key>
      <value>
        <StatData @>
          <IntValue>12</IntValue>
        </StatData>
      </value>
    </item>
  </StatsData>
  <AchievementsData>
    <item>
      <key>
        <string>firstbomb</string>
      </key>
      <value>
        <AchievementData @>
          <TimeUnlocked>2021-03-04T19:20:21.1234567+01:00</TimeUnlocked>
        </AchievementData>
      </value>
    </item>
  </AchievementsData>
</Stats>)")) + "</string>");

// Adds ways to make saving fail and collects what the console reports. A restart within a test
// uses plain Start, since a second StartAsRelease would add the listener again.
class SaveFiles : public PlayerDataTest {
protected:
    /// A release run: the loggers are off, and what the console is told is all that the player hears.
    void StartAsRelease() {
        LogMan::SetupInitialLogging();
        engine::Console::OnMessage.Add([this](const std::string& text, const std::string&, engine::LogType type) {
            // Plain log lines are left out, so an empty list means that the player was told of no
            // trouble.
            if (type != engine::LogType::Log) messages.push_back(text);
        });
        // Comes last, so that complaints about the files read here are caught.
        Start();
    }

    /// From now on a write stops after so many bytes, as on a disk that runs full.
    static void LimitFileSize(rlim_t bytes) {
        // By default this signal ends the process. Ignored, it lets the write fail with an error
        // that the game can handle.
        signal(SIGXFSZ, SIG_IGN);
        // The soft limit alone drops. The hard one stays open, so that a later call can raise the
        // limit again.
        const rlimit limit{bytes, RLIM_INFINITY};
        ASSERT_EQ(setrlimit(RLIMIT_FSIZE, &limit), 0);
    }

    // The members to change are passed in, so that two games can each change a different field of
    // the same file. Each settings file is saved at once, without waiting for Save, and the mod
    // list is replaced as a whole.
    void ChangeSettings(int PlayerSettings::* volume, bool DemoSettings::* demoSwitch, std::vector<std::string> mods) {
        settings.PlayerSettings().*volume = 7;
        settings.SavePlayerSettings();
        demo.Settings.*demoSwitch = true;
        demo.SaveDemoSettings();
        modSettings.ModSettings().DisabledModPaths = std::move(mods);
        modSettings.SaveModSettings();
    }

    std::vector<std::string> messages;
};

TEST_F(SaveFiles, AFirstRunWritesTheDefaultSettingsAndNothingElse) {
    StartAsRelease();
    Save();
    EXPECT_EQ(Read("playerSettings.xml"), PLAYER_SETTINGS);
    EXPECT_EQ(Read("demoSettings.xml"), DEMO_SETTINGS);
    EXPECT_THAT(*Read("modSettings.xml"), HasSubstr("<DisabledModPaths />"));
    // These are the three settings files; without a round the other four are not created.
    EXPECT_EQ(std::distance(fs::directory_iterator(PathOf("")), {}), 3);
    EXPECT_THAT(messages, IsEmpty());
}

TEST_F(SaveFiles, EveryFileIsWrittenBackByteForByte) {
    const std::string examples[] = {PLAYER_SETTINGS, MOD_SETTINGS, DEMO_SETTINGS, PROGRESSION,
                                    RECORDS,         BEST_TIMES,   STATS};
    for (std::size_t i = 0; i < std::size(ALL_FILES); ++i) Write(ALL_FILES[i], examples[i]);
    Start();
    // With the files gone, whatever is found at the end must have been written anew.
    for (const char* name : ALL_FILES) fs::remove(PathOf(name));

    // Changes that change nothing, to have each file written.
    settings.SavePlayerSettings();
    modSettings.SaveModSettings();
    demo.SaveDemoSettings();
    progression.RecordStartedAGame();
    progression.RecordLastFreeplaySettings(FreeplaySettings::CreateDefaultFreeplaySettings());
    records.RecordLeaderboardRank("firsttime", -1);
    stats.RecordStatChange(StatsIDs::STAT_STRIKES, 0);
    // The round gets the record list written. Its record is taken out again below, so that the
    // file matches the example.
    records.StartNewRound({}, 0, {}, std::nullopt);
    EXPECT_EQ(records.GetCurrentRecord()->RecordID, 10) << "one above the best time's";
    records.SetResult(GameResultEnum::Quit, 0, 0);
    records.RecentRecords.erase(records.RecentRecords.begin());
    Save();

    // A missing file counts as empty text and so fails the comparison.
    for (std::size_t i = 0; i < std::size(ALL_FILES); ++i) EXPECT_EQ(Read(ALL_FILES[i]).value_or(""), examples[i]);
    progression.ClearCurrentUser();
    progression.Initialize();
    EXPECT_TRUE(progression.GetLastFreeplaySettings()) << "for the whole run, and never in a file";
    // The mission's 300 seconds less the 41.5 of the example.
    EXPECT_EQ(records.GetBestRecordForMission("firsttime")->TimeRemaining(), 258.5f);
    EXPECT_TRUE(stats.GetAchievementUnlocked(StatsIDs::ACHIEVEMENT_ID_FIRST_BOMB));
}

TEST_F(SaveFiles, DamagedFilesAreSetAsideAndTheGameGoesOn) {
    // Empty, cut off, the wrong root, bytes that are no XML, and a string that is no Base64. The
    // fourth needs its length given, or it would end at its zero byte.
    const std::string damages[] = {"", RECORDS.substr(0, 300), "<Recipe/>", std::string("\0\xff\xfe", 3),
                                   "<string>not Base64!</string>"};
    StartAsRelease();
    int round = 0;
    for (const std::string& damage : damages) {
        // Round 1 gives .bad, round 2 .bad2 and so on up to .bad5, so a later damaged file does
        // not replace an earlier one.
        const std::string ending = ++round == 1 ? ".bad" : ".bad" + std::to_string(round);
        for (const char* name : ALL_FILES) Write(name, damage);
        messages.clear();
        Start();
        EXPECT_FALSE(progression.CanPlayFreeplay());
        Play("firsttime");
        Save();
        for (const char* name : ALL_FILES) {
            EXPECT_EQ(Read(name + ending), damage) << name << ending;
            EXPECT_THAT(messages, Contains(HasSubstr(name)));
        }

        // The files written after the damage must hold the round and read without complaint.
        messages.clear();
        Start();
        EXPECT_TRUE(progression.CanPlayFreeplay());
        EXPECT_THAT(messages, IsEmpty());
    }
}

TEST_F(SaveFiles, LinksThatWorkAreFollowedAndTheOthersSetAside) {
    Write("elsewhere.xml", RECORDS);
    // The first link leads to a real file, the second into a folder that does not exist, and the
    // third to itself.
    fs::create_symlink("elsewhere.xml", PathOf("records.xml"));
    fs::create_symlink("unplugged/progression.xml", PathOf("progression.xml"));
    fs::create_symlink("stats.xml", PathOf("stats.xml"));  // examining it is an error
    StartAsRelease();
    Play("onestepup");
    Save();
    EXPECT_TRUE(fs::is_symlink(PathOf("records.xml")));
    // The save went through the link to its target. Replacing the link would have left this text
    // as it was.
    EXPECT_NE(Read("elsewhere.xml"), RECORDS);
    // Setting a link aside renames the link itself and keeps its target.
    EXPECT_EQ(fs::read_symlink(PathOf("progression.xml.bad")), "unplugged/progression.xml");
    EXPECT_TRUE(fs::is_symlink(PathOf("stats.xml.bad")));
    EXPECT_THAT(messages, UnorderedElementsAre(HasSubstr("progression.xml"), HasSubstr("stats.xml")));
}

TEST_F(SaveFiles, AFullDiskKeepsTheOldFilesAndLosesNothingOnceThereIsRoom) {
    StartAsRelease();
    Play("firsttime");
    Save();
    const auto before = Read("records.xml");

    // None of the four files that a round changes fits into 100 bytes: progression, records, best
    // times and stats.
    LimitFileSize(100);
    Play("onestepup");
    Save();
    // The second try fails in the same way but must add no messages.
    Save();
    LimitFileSize(RLIM_INFINITY);
    EXPECT_EQ(Read("records.xml"), before);
    EXPECT_FALSE(fs::exists(PathOf("records.xml.tmp")));
    EXPECT_THAT(messages, AllOf(SizeIs(4), Each(HasSubstr("Could not save")))) << "once for each file";

    // Nothing was played since the failed saves, so they must have left the data marked as still
    // to be written.
    Save();
    Start();
    EXPECT_TRUE(progression.HasBeatenMission("onestepup"));
    EXPECT_THAT(records.RecentRecords, SizeIs(2));
    EXPECT_TRUE(records.GetBestRecordForMission("onestepup"));
    EXPECT_EQ(stats.GetStatIntValue(StatsIDs::STAT_BOMBS_DEFUSED), 2);
}

TEST_F(SaveFiles, AFolderThatCannotBeWrittenLeavesAPlayableGame) {
    Write("file", "");
    // A regular file stands where a folder is needed, so neither the folder nor a file in it can
    // be made.
    engine::Application::PersistentDataPath = PathOf("file") / "saves";
    StartAsRelease();
    Play("firsttime");
    Save();
    EXPECT_TRUE(settings.Initialized() && demo.Initialized() && modSettings.Initialized());
    EXPECT_TRUE(progression.CanPlayFreeplay());
    EXPECT_THAT(messages, Contains(AllOf(HasSubstr("Could not save"), HasSubstr("file/saves/progression.xml"))));
}

TEST_F(SaveFiles, AProcessKilledInTheMiddleOfASaveLeavesTheEarlierRounds) {
    Start();
    Play("firsttime");
    Save();
    // The child dies for real, with no chance to clean up, while the parent lives on to look at
    // the files.
    const pid_t child = fork();
    if (child == 0) {
        LimitFileSize(100);
        // Must come after LimitFileSize, which sets the signal to be ignored. The first write past
        // 100 bytes now kills the process on the spot.
        signal(SIGXFSZ, [](int) { raise(SIGKILL); });
        Play("onestepup");
        Save();
        // Reached if no write hit the limit; the check of the child's status then fails the test.
        _exit(0);
    }
    int status = 0;
    waitpid(child, &status, 0);
    ASSERT_TRUE(WIFSIGNALED(status));

    Start();
    EXPECT_TRUE(progression.HasBeatenMission("firsttime"));
    EXPECT_THAT(problems, IsEmpty());
}

// The child holds the lock on the folder, and this process plays without saving until the child
// has played, saved and ended. The next Save then merges both games: rounds from here are numbered
// after the child's, counters add up, and settings join field by field. The strikes show it: 5
// from before, 1 from the child and 10 from here make 16.
TEST_F(SaveFiles, AGameStartedBesideAnotherSavesOnceThatHasEndedAndBothEveningsAreKept) {
    StartAsRelease();
    Play("firsttime", 100);
    stats.RecordStatChange(StatsIDs::STAT_STRIKES, 5);
    Save();
    // Both games start from this list, which lets the additions and removals of each be told
    // apart.
    modSettings.ModSettings().DisabledModPaths = {"loud", "slow"};
    modSettings.SaveModSettings();

    // The socket pair keeps the two processes in step. The byte sent carries no meaning, just its
    // arrival does.
    int line[2];
    ASSERT_EQ(socketpair(AF_UNIX, SOCK_STREAM, 0, line), 0);
    char word = 0;
    const pid_t first = fork();
    if (first == 0) {
        // Locked before the byte is sent, so that the parent finds the folder taken.
        FileUtilityHelper::LockDataFolder();
        write(line[1], &word, 1);
        read(line[1], &word, 1);
        Play("onestepup", 50);
        Play("pickupthepace", 50);
        progression.RecordDisarmedComponent(ComponentTypeEnum::Maze);
        stats.RecordStatChange(StatsIDs::STAT_STRIKES, 1);
        ChangeSettings(&PlayerSettings::SFXVolume, &DemoSettings::HideFreeplayDevice, {"loud", "slow", "ugly"});
        Save();
        _exit(0);
    }
    read(line[0], &word, 1);
    FileUtilityHelper::LockDataFolder();
    // Damage met while this game may not write: it is reported, but the file has to stay where it
    // is.
    Write("stats.xml", "torn");
    Start();
    // The file holds round 1, so this is round 2 for now. The child uses 2 and 3 as well, so the
    // merge turns this one into 4, in the very object that is held here.
    const auto better = Play("firsttime", 90);
    Play("onestepup", 60);
    Play("somethingoldsomethingnew", 60);
    progression.RecordDisarmedComponent(ComponentTypeEnum::Wires);
    stats.RecordStatChange(StatsIDs::STAT_STRIKES, 10);
    ChangeSettings(&PlayerSettings::MusicVolume, &DemoSettings::ShowScoreboardAtTop, {"loud", "dull"});
    Save();
    EXPECT_THAT(*Read("records.xml"), Not(HasSubstr("onestepup")));
    EXPECT_THAT(messages, ElementsAre(HasSubstr("plays without saving"), HasSubstr("stats.xml")));

    write(line[0], &word, 1);
    // The lock goes when the child ends, so the Save below has to wait for that.
    waitpid(first, nullptr, 0);
    messages.clear();
    Save();
    EXPECT_THAT(messages, ElementsAre(HasSubstr("works again")));
    EXPECT_FALSE(fs::exists(PathOf("stats.xml.bad"))) << "the first game has replaced it";
    EXPECT_EQ(better->RecordID, 4);

    Start();
    // This is the message of the Save above; the new start adds none.
    EXPECT_THAT(messages, SizeIs(1));
    std::vector<std::string> rounds;
    for (const auto& record : records.RecentRecords)
        rounds.push_back(fmt::format("{} {} {}", record->RecordID, record->MissionID, record->TimeElapsed));
    EXPECT_THAT(rounds, ElementsAre("6 somethingoldsomethingnew 60", "5 onestepup 60", "4 firsttime 90",
                                    "3 pickupthepace 50", "2 onestepup 50", "1 firsttime 100"));
    EXPECT_EQ(records.GetBestRecordForMission("firsttime")->RecordID, 4);
    // The child's 50 seconds beat the 60 played here, although this game was merged later.
    EXPECT_EQ(records.GetBestRecordForMission("onestepup")->RecordID, 2);
    for (const char* mission : {"firsttime", "onestepup", "pickupthepace", "somethingoldsomethingnew"})
        EXPECT_TRUE(progression.HasBeatenMission(mission)) << mission;
    EXPECT_THAT(progression.GetDisarmedComponentTypes(), SizeIs(2));
    EXPECT_EQ(stats.GetStatIntValue(StatsIDs::STAT_STRIKES), 16);
    // One from before, two from the child and three from here.
    EXPECT_EQ(stats.GetStatIntValue(StatsIDs::STAT_BOMBS_DEFUSED), 6);
    EXPECT_EQ(stats.GetStatIntValue(StatsIDs::STAT_MODULE_TYPE_PROGRESS), 2);
    EXPECT_EQ(stats.GetStatIntValue(StatsIDs::STAT_THE_BASICS), 3);
    EXPECT_EQ(settings.PlayerSettings().MusicVolume, 7);
    EXPECT_EQ(settings.PlayerSettings().SFXVolume, 7);
    EXPECT_TRUE(demo.Settings.HideFreeplayDevice && demo.Settings.ShowScoreboardAtTop);
    // The child added ugly, while this game added dull and removed slow. Each change is kept,
    // though the child's file still listed slow.
    EXPECT_THAT(modSettings.ModSettings().DisabledModPaths, ElementsAre("loud", "ugly", "dull"));
}

TEST_F(SaveFiles, WhatTheFirstGameHasLeftIsThereAlsoWhenNothingWasPlayedHere) {
    // The lock belongs to this open handle of the folder, so another handle in the same process
    // meets it just as a second game would.
    const int firstGame = open(PathOf("").c_str(), O_RDONLY);
    ASSERT_EQ(flock(firstGame, LOCK_EX), 0);
    FileUtilityHelper::LockDataFolder();
    Start();
    // Written after Start has read, so Save must look at the files again even with no round of its
    // own to write.
    Write("progression.xml", PROGRESSION);
    close(firstGame);
    Save();
    EXPECT_TRUE(progression.CanPlayFreeplay());
}

TEST_F(SaveFiles, AFileThatIsReplacedWhileItIsReadIsReadWhole) {
    // The lengths differ widely, so a read that mixed the two versions would match neither.
    const std::string versions[] = {"short", std::string(100'000, '+')};
    Write("save", versions[0]);
    // Renaming swaps the file in one step, so a reader gets the old or the new one. The thread is
    // told to stop and is joined when the test leaves, also after a failed assertion.
    const std::jthread otherGame([&versions](const std::stop_token& end) {
        for (int i = 0; !end.stop_requested(); ++i) {
            Write("draft", versions[i % 2]);
            fs::rename(PathOf("draft"), PathOf("save"));
        }
    });
    for (int i = 0; i < 20'000; ++i) ASSERT_THAT(Read("save"), AnyOf(Optional(versions[0]), Optional(versions[1])));
}

TEST_F(SaveFiles, AReturnToTheTitleForgetsNothingThatCouldNotBeSaved) {
    StartAsRelease();
    LimitFileSize(100);
    Play("firsttime");
    settings.PlayerSettings().LanguageCode = "de";
    settings.SavePlayerSettings();
    modSettings.ModSettings().DisabledModPaths = {"mods/noisy"};
    modSettings.SaveModSettings();
    demo.Settings.ShowPostGameAnimation = false;
    demo.SaveDemoSettings();
    // Saving still fails at this point, so what belongs to the user has to survive in memory.
    progression.ClearCurrentUser();
    records.ClearCurrentUser();
    LimitFileSize(RLIM_INFINITY);

    // Unlike Start, this does not assign empty managers first. The settings files still hold the
    // defaults, and reading them must not replace the unsaved changes.
    settings.Initialize();
    modSettings.Initialize();
    demo.Initialize();
    progression.Initialize();
    records.Initialize();
    Save();
    Start();
    EXPECT_EQ(settings.PlayerSettings().LanguageCode, "de");
    EXPECT_THAT(modSettings.ModSettings().DisabledModPaths, SizeIs(1));
    EXPECT_FALSE(demo.Settings.ShowPostGameAnimation);
    EXPECT_TRUE(progression.HasBeatenMission("firsttime"));
    EXPECT_TRUE(records.GetBestRecordForMission("firsttime"));
    EXPECT_THAT(records.RecentRecords, SizeIs(1));
}

TEST_F(SaveFiles, VolumesEditedBeyondTheirRangeAreBroughtBack) {
    // Volumes run from 0 to 100. A file with no header and just two of the fields is accepted as
    // well.
    Write("playerSettings.xml",
          "<PlayerSettings><MusicVolume>-5</MusicVolume><SFXVolume>9000</SFXVolume></PlayerSettings>");
    Start();
    EXPECT_EQ(settings.PlayerSettings().MusicVolume, 0);
    EXPECT_EQ(settings.PlayerSettings().SFXVolume, 100);
}

TEST_F(SaveFiles, AFileThatWasNeverReadIsNeverOverwritten) {
    for (const char* name : ALL_FILES) Write(name, "precious");
    // Play looks its mission up in this manager. Those that own the files are left without
    // Initialize, so they know nothing of what is on the disk and must leave it alone.
    missions.Initialize();
    Play("firsttime");
    Save();
    settings.SavePlayerSettings();
    modSettings.SaveModSettings();
    for (const char* name : ALL_FILES) EXPECT_EQ(Read(name), "precious") << name;
}

TEST_F(SaveFiles, DemoSettingsFollowTheirMode) {
    const auto file = [](const std::string& mode, const std::string& more = "") {
        return "<DemoSettings><Mode>" + mode + "</Mode><HideFreeplayDevice>true</HideFreeplayDevice>" + more +
               "<SkipTournamentPostGame>true</SkipTournamentPostGame></DemoSettings>";
    };
    // The file written through ../ lies outside the data folder and is found by way of the working
    // directory.
    fs::current_path(Folder);
    Write("../demoSettings.xml", file("FromFile", "<ShouldSaveDemoSettings>false</ShouldSaveDemoSettings>"));
    demo.Initialize();
    EXPECT_TRUE(demo.Initialized() && demo.Settings.HideFreeplayDevice);
    EXPECT_FALSE(Read("demoSettings.xml"));

    // Conference brings a preset. It overrules HideFreeplayDevice from the file and sets
    // SkipVerificationFlow, which the file lacks, while SkipTournamentPostGame keeps the file's
    // value.
    Write("../demoSettings.xml", file("Conference"));
    demo.Initialize();
    EXPECT_FALSE(demo.Settings.HideFreeplayDevice);
    EXPECT_TRUE(demo.Settings.SkipVerificationFlow && demo.Settings.SkipTournamentPostGame);
    EXPECT_THAT(Read("demoSettings.xml"), Optional(HasSubstr("<CustomToC>None<"))) << "copied without the preset";

    // Both files now exist and the one in the data folder wins, or the Conference preset would
    // show. Off discards the values beside it, and comparing the XML covers the written fields in
    // one go.
    Write("demoSettings.xml", file("Off"));
    demo.Initialize();
    EXPECT_EQ(engine::ToXmlText(demo.Settings), engine::ToXmlText(DemoSettings()));
}

}  // namespace
