#include "engine/text/Text.h"
#include "menus/screens/MenuManager.h"
#include "mods/screens/ManageModsScreen.h"
#include "mods/screens/ModDetailScreen.h"
#include "mods/screens/ModManagerHoldable.h"
#include "mods/screens/SteamWorkshopUtil.h"
#include "progress/PlayerSettingsManager.h"
#include "support/RunProgram.h"
#include "support/TableTest.h"

namespace {

using namespace game;

class ModScreens : public TableTest {
protected:
    template <class Screen>
    static Screen& Await() {
        const auto top = [] {
            return MenuManager::Instance ? dynamic_cast<Screen*>(MenuManager::Instance->CurrentScreen()) : nullptr;
        };
        if (!RunUntil([&] { return top() && top()->IsSelectionActive(); }))
            throw std::runtime_error("The screen never came");
        RunFrames(2);
        return *top();
    }

    static std::string TextOf(const engine::GameObject& object) { return object.GetComponent<engine::Text>()->Content; }

    void EnterManager() {
        ReachSetup();
        Scene().EnterModManagerStateFromSetup();
    }
};

TEST_F(ModScreens, TheCatalogueLeadsPastTheWarningToTheModsAndTheirPages) {
    InstallSample();
    ReachSetupWithFreeplay();
    const auto catalogue = []() -> ModManagerHoldable& {
        return *engine::Ptr(SetupRoom().GetComponentInChildren<ModManagerHoldable>());
    };
    ClickOn(&catalogue());
    EXPECT_FALSE(catalogue().ModFoldersObjects->IsActiveSelf());
    ClickOn(catalogue().OpenModManagerButton);
    ClickOn(Await<ModWarningScreen>().EnableModsButton);
    EXPECT_THAT(Mods().LoadedMods(), testing::IsEmpty());
    ClickOn(Await<ModManagerMainMenuScreen>().ReturnToGameButton);
    ClickOn(Await<ModManagerManualInstructionScreen>().ContinueButton);
    ReachSetup();

    ClickOn(&catalogue());
    ClickOn(catalogue().OpenModManualButton);
    EXPECT_TRUE(std::filesystem::is_regular_file(Folder / "data/ModManuals/Modules/Compass (SampleMod).pdf"));
}

TEST_F(ModScreens, BackingOutOfTheWarningLoadsNothing) {
    InstallSample();
    EnterManager();
    Await<ModWarningScreen>();
    QvInputManager::Instance->HandleCancel();
    ReachSetup();
    EXPECT_FALSE(Mods().AreModsEnabled());
    EXPECT_THAT(Mods().LoadedMods(), testing::IsEmpty());
}

TEST_F(ModScreens, APlayerWhoAlwaysUsesModsIsAskedNothingTheFirstTime) {
    InstallSample();
    ReachSetup();
    PlayerSettingsManager::Instance().PlayerSettings().UseModsAlways = true;
    EnterManager();
    ReachSetup();
    EXPECT_TRUE(Mods().HasBombComponent("sampleCompass"));
    EnterManager();
    Await<ModManagerMainMenuScreen>();
}

TEST_F(ModScreens, TheListIsSortedInPagesAndComesBackOnTheSameOne) {
    for (char letter = 'b'; letter <= 'o'; ++letter) Install({letter}, {});
    Write("first/modInfo.json", R"({ "ID": "Zither", "Description": "[b]Loud[/b] [url=x]strings[/url]" })");
    EnterManager();
    ClickOn(Await<ModWarningScreen>().EnableModsButton);
    ClickOn(Await<ModManagerMainMenuScreen>().ManageModsButton);
    ManageModsScreen& list = Await<ManageModsScreen>();
    EXPECT_EQ(TextOf(*list.Status), "1 to 14 of 15");
    EXPECT_EQ(list.Buttons().GetChild(2, 0), list.Entries()[7]->ToggleButton.Get());

    ClickOn(list.NextButton);
    EXPECT_EQ(list.Entries()[0]->Title->Content, "Zither");
    ClickOn(list.Entries()[0]->ToggleButton);
    EXPECT_FALSE(Mods().IsModEnabled("mods/first"));
    ClickOn(list.Entries()[0]->ViewDetailsButton);
    const ModDetailScreen& detail = Await<ModDetailScreen>();
    EXPECT_EQ(detail.DescriptionText->Content, "<b>Loud</b> strings");
    EXPECT_EQ(detail.StatusText->Content, "Switched off");
    ClickOn(detail.BackButton);
    EXPECT_EQ(TextOf(*Await<ManageModsScreen>().Status), "15 to 15 of 15");
    EXPECT_TRUE(list.Entries()[0]->ToggleButtonDisabled->IsActiveSelf());

    MenuManager& menus = *MenuManager::Instance;
    menus.TransitionToScreen(MenuManager::ScreenType::ModManagerErrorScreen,
                             MenuManager::TransitionType::PushAndReplace);
    const ModManagerErrorScreen& error = Await<ModManagerErrorScreen>();
    error.SetData(SteamWorkshopUtil::ERROR_TERM, "7");
    EXPECT_EQ(TextOf(*error.ErrorText), "The workshop cannot be reached.");
    ClickOn(error.BackButton);
    Await<ManageModsScreen>();
}

TEST_F(ModScreens, TheBuiltGamePlaysTheSampleFromTheTitleAndSwitchesItOff) {
    InstallSample();
    const ProgramResult run = RunProgram("vantorel --headless --data-dir played -runTests SampleModTestFixture");
    EXPECT_EQ(run.ExitCode, 0) << run.Output;
}

TEST(WorkshopWords, BecomeWhatTheScreensShow) {
    EXPECT_EQ(SteamWorkshopUtil::ConvertSteamTags("[h1]A[/h1]\r\n[B]b[/B] [c\nd] [e"),
              "<size=130%>A<size=100%>\nb  [e");
    EXPECT_EQ(SteamWorkshopUtil::CalculateRating(20, 4, 1), "Not Enough Votes");
    EXPECT_EQ(SteamWorkshopUtil::CalculateRating(20, 5, 0.61f), "4 stars");
    EXPECT_EQ(SteamWorkshopUtil::Shortened("aßc", 2), "a…");
}

}  // namespace
