#include "engine/render/MeshRenderer.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/Texture.h"
#include "engine/text/Text.h"
#include "manual/web/ManualHoldable.h"
#include "manual/web/ManualSharingUtil.h"
#include "menus/screens/MenuManager.h"
#include "mods/screens/ManageModsScreen.h"
#include "mods/screens/ModDetailScreen.h"
#include "mods/screens/ModManagerHoldable.h"
#include "mods/screens/SteamWorkshopUtil.h"
#include "mods/screens/WorkshopBrowserEntry.h"
#include "platform/localization/Localization.h"
#include "platform/services/AbstractServices.h"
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

    ManageModsScreen& OpenList() {
        EnterManager();
        ClickOn(Await<ModWarningScreen>().EnableModsButton);
        ClickOn(Await<ModManagerMainMenuScreen>().ManageModsButton);
        return Await<ManageModsScreen>();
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

TEST_F(ModScreens, ADoubleClickOpensAFolderOrTheManualOnce) {
    Install("a", {});
    LoadMods();
    AddResource(ManualSharingUtil::GetCodexaFolder() + ManualSharingUtil::GetManualFilepath(), "the manual");
    ReachSetupWithFreeplay();
    const ModManagerHoldable& catalogue = *engine::Ptr(SetupRoom().GetComponentInChildren<ModManagerHoldable>());
    const ManualHoldable& booklet = *SetupRoom().ManualHoldable;
    const std::pair<const engine::Component*, Selectable*> CASES[] = {{&catalogue, catalogue.OpenModSettingsButton},
                                                                      {&booklet, booklet.ShareButton}};
    for (const auto& [thing, button] : CASES) {
        int presses = 0;
        button->OnInteract.Add([&presses] { return ++presses < 0; });
        ClickOn(thing);
        ClickTwice(PixelOf(button));
        EXPECT_EQ(presses, 1) << button->Name();
        Click({10, 10}, engine::MouseButton::Right);
    }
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

TEST_F(ModScreens, EscapeAndADoubleClickOnBackGoBackOneScreen) {
    InstallSample();
    ClickOn(OpenList().Entries()[0]->ViewDetailsButton);
    Await<ModDetailScreen>();
    PressEscape();
    ClickOn(Await<ManageModsScreen>().Entries()[0]->ViewDetailsButton);
    ClickTwice(PixelOf(Await<ModDetailScreen>().BackButton));
    Await<ManageModsScreen>();
    PressEscape();
    Await<ModManagerMainMenuScreen>();
}

TEST_F(ModScreens, AButtonThatIsHeldOnLeavingCountsOnlyWhenItIsPressedAnew) {
    InstallSample();
    EnterManager();
    Await<ModWarningScreen>();
    const engine::SharedDevice pad = Plug();
    QvInputManager::Instance->SetCurrentDevice(pad);
    const engine::ControlState& button = pad->Control(engine::PadControl::Action4);
    pad->FeedButton(engine::PadControl::Action4, true);
    RunFrames(2);
    QvInputManager::Instance->HandleCancel();
    ReachSetup();
    EXPECT_FALSE(button.IsPressed());
    pad->FeedButton(engine::PadControl::Action4, false);
    pad->FeedButton(engine::PadControl::Action4, true);
    RunFrames();
    EXPECT_TRUE(button.WasPressed());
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
    const std::string longWord(886, 'a');  // what follows lies across the card's end, until the tags are gone
    Write("first/modInfo.json",
          fmt::format(R"({{ "ID": "Zither", "Description": "[b]Loud[/b]{}[url=x]s[/url]" }})", longWord));
    ManageModsScreen& list = OpenList();
    EXPECT_EQ(TextOf(*list.Status), "1 to 14 of 15");
    EXPECT_EQ(list.Buttons().GetChild(2, 0), list.Entries()[7]->ToggleButton.Get());

    ClickOn(list.NextButton);
    EXPECT_EQ(list.Entries()[0]->Title->Content, "Zither");
    ClickOn(list.Entries()[0]->ToggleButton);
    EXPECT_FALSE(Mods().IsModEnabled("mods/first"));
    ClickOn(list.Entries()[0]->ViewDetailsButton);
    const ModDetailScreen& detail = Await<ModDetailScreen>();
    EXPECT_EQ(detail.DescriptionText->Content, "<b>Loud</b>" + longWord + "s");
    EXPECT_EQ(detail.StatusText->Content, "Switched off");
    EXPECT_EQ(detail.StatusText->SharedMaterial()->Colour, engine::WHITE) << "or else its red is black";
    ClickOn(detail.BackButton);
    EXPECT_EQ(TextOf(*Await<ManageModsScreen>().Status), "15 to 15 of 15");
    EXPECT_TRUE(list.Entries()[0]->ToggleButtonDisabled->IsActiveSelf());
}

TEST_F(ModScreens, WordsOfAnyLengthStayWithinTheirPlaces) {
    std::string lines;
    for (int line = 0; line < 50; ++line) lines += "a\\n";
    const std::string words = lines + std::string(300, 'W');
    Write("a/modInfo.json",
          fmt::format(R"({{ "ID": "a", "Title": "{0}", "Author": "{0}", "Description": "{0}" }})", words));
    Write("b/modInfo.json",
          fmt::format(R"({{ "ID": "b", "Title": "{0}", "Author": "{0}" }})", "<size=500%>" + std::string(90, 'W')));
    ManageModsScreen& list = OpenList();
    const auto expectWithin = [](const engine::Text* text) {
        const engine::Vec2 size = text->Layout().Bounds.Size;
        EXPECT_TRUE(size.x <= text->Box.x * 1.01f && size.y <= text->Box.y * 1.01f) << text->Owner().Path();
    };
    for (const int row : {0, 1}) {
        expectWithin(list.Entries()[row]->Title);
        ClickOn(list.Entries()[row]->ViewDetailsButton);
        const ModDetailScreen& card = Await<ModDetailScreen>();
        for (const auto& text : {card.TitleText, card.AuthorText, card.DescriptionText}) expectWithin(text);
        ClickOn(card.BackButton);
        Await<ManageModsScreen>();
    }
    MenuScreen* screen = MenuManager::Instance->LoadScreen(MenuManager::ScreenType::ModLoadingScreen);
    auto& loading = dynamic_cast<ModLoadingScreen&>(*screen);
    std::string path;
    for (int i = 0; i < 90; ++i) path += "港";
    loading.UpdateText({.CurrentModName = std::string(90, 'W'), .CurrentFileName = path});
    for (const auto& text : {loading.ModNameText, loading.FilePathText}) expectWithin(text);
}

TEST_F(ModScreens, WordsThatThereIsRoomForAreShownWhole) {
    const std::string title = "โมดูลใหม่ทั้งหมดสำหรับเกมกู้ระเบิดและภารกิจพิเศษ";
    std::string lines, prose;
    for (int i = 0; i < 25; ++i) lines += "A module\\n";
    for (int i = 0; i < 18; ++i) prose += title + ' ';
    Write("a/modInfo.json", fmt::format(R"({{ "ID": "a", "Title": "{}", "Description": "{}" }})", title, lines));
    Write("b/modInfo.json", fmt::format(R"({{ "ID": "b", "Title": "{}", "Description": "{}" }})", title, prose));
    ManageModsScreen& list = OpenList();
    for (const int row : {0, 1}) {
        const ManageModEntry& entry = *list.Entries()[row];
        EXPECT_EQ(entry.Title->Content, title);
        ClickOn(entry.ViewDetailsButton);
        const ModDetailScreen& card = Await<ModDetailScreen>();
        EXPECT_EQ(card.DescriptionText->Content, entry.Info().Description);
        ClickOn(card.BackButton);
        Await<ManageModsScreen>();
    }
}

TEST_F(ModScreens, TheListRunsFromRightToLeftInSuchALanguage) {
    for (char letter = 'a'; letter <= 'o'; ++letter) Install({letter}, {});
    Localization::DebugForceRTLBehaviour = true;
    ManageModsScreen& list = OpenList();
    const ManageModEntry &first = *list.Entries()[0], &eighth = *list.Entries()[7];
    const std::vector<const Selectable*> leftToRight = {eighth.ViewDetailsButton, eighth.ToggleButton,
                                                        first.ViewDetailsButton, first.ToggleButton};
    for (int x = 0; x < 4; ++x) EXPECT_EQ(list.Buttons().GetChild(x, 0), leftToRight[x]);
    EXPECT_TRUE(std::ranges::is_sorted(leftToRight, {}, [](const Selectable* key) { return PixelOf(key).x; }));
    EXPECT_EQ(list.Buttons().GetDefaultChild(), first.ToggleButton.Get());
    EXPECT_EQ(first.Title->Alignment, engine::TextAlignment::Right);
    EXPECT_LT(PixelOf(list.NextButton).x, PixelOf(list.BackButton).x);
    ClickOn(list.NextButton);
    EXPECT_EQ(first.Title->Content, "The o");
}

TEST_F(ModScreens, FaultyModsAreNamedOnTheWayToTheGame) {
    Install("whole", {{"templates/Thing.json", "{}"}});
    Install("torn", {{"templates/Thing.json", "{"}});
    Write("nameless/modInfo.json", "{}");
    Write(".git/HEAD", "");
    EnterManager();
    ClickOn(Await<ModWarningScreen>().EnableModsButton);
    ClickOn(Await<ModManagerMainMenuScreen>().ReturnToGameButton);
    const ModManagerErrorScreen& error = Await<ModManagerErrorScreen>();
    EXPECT_THAT(TextOf(*error.ErrorText), testing::StartsWith("Something is wrong"));
    EXPECT_EQ(error.ErrorCode->Content, "mods/nameless, mods/torn");
    EXPECT_EQ(TakeErrors().size(), 1);
    ClickOn(error.BackButton);
    Reach(State::Setup);
}

TEST_F(ModScreens, AWorkshopsModIsListedButOnlyALocalOneHasDetails) {
    static const ModInfo distant{
        .ModSource = ModSourceEnum::SteamWorkshop, .ID = "far", .PreviewTextureURL = "far.png", .FilePath = "shop/far"};
    struct Workshop : AbstractServices {
        std::vector<ModInfo> GetSubscribedMods() const override { return {distant}; }
    };
    AbstractServices::SetInstance(std::make_unique<Workshop>());
    Install("near", {});
    ManageModsScreen& list = OpenList();
    ManageModEntry& row = *list.Entries()[0];
    EXPECT_EQ(row.Title->Content, "far");
    row.SetDownloadStatusTerm(SteamWorkshopUtil::ERROR_TERM);
    EXPECT_EQ(TextOf(*row.DownloadText), "The workshop cannot be reached.");
    const auto picture = std::make_shared<engine::Texture>(4, 4);
    row.OnPreviewTextureDownloaded(picture, "other.png");
    EXPECT_EQ(row.PreviewImage->OwnMaterial().Texture, Mods().PlaceHolderTexture);
    row.OnPreviewTextureDownloaded(picture, "far.png");
    EXPECT_EQ(row.PreviewImage->OwnMaterial().Texture, picture);
    EXPECT_EQ(row.PreviewImage->OwnMaterial().Blend, engine::Blending::Transparent) << "a logo may have no ground";

    auto& entry =
        *engine::Instantiate(engine::Templates::Get("mods/WorkshopEntry")).GetComponent<WorkshopBrowserEntry>();
    const auto press = [&entry](const ModInfo& info) {
        entry.SetData(info);
        entry.GetComponent<Selectable>()->HandleInteract();
        Settle();
    };
    press(distant);
    EXPECT_EQ(MenuManager::Instance->CurrentScreen(), &list);
    press(Mods().InstalledModInfos.at("mods/near"));
    EXPECT_EQ(entry.Title->Content, "The near");
    const ModDetailScreen& detail = Await<ModDetailScreen>();
    EXPECT_EQ(detail.TitleText->Content, "The near");
    EXPECT_EQ(detail.GetComponentsInChildren<ChildItemEntry>(engine::Search::WithInactive).size(), 14);
    EXPECT_THAT(detail.GetComponentsInChildren<Selectable>(),
                testing::ElementsAre(&detail.Buttons(), detail.BackButton.Get()));
}

TEST_F(ModScreens, WithoutAWindowAModsMissionIsPlayedOnlyForWhoAlwaysUsesMods) {
    const std::string bomb = R"("ComponentPools": [{ "Count": 1, "ComponentTypes": ["Wires"] }] } })";
    Install("a", {{"missions/brief.json", R"({ "GeneratorSetting": { "TimeLimit": 1, )" + bomb},
                  {"missions/usual.json", R"({ "GeneratorSetting": { )" + bomb}});
    const std::string command = "vantorel --headless --data-dir data --mission mod_a_brief";
    const ProgramResult refused = RunProgram(command);
    EXPECT_EQ(refused.ExitCode, 1);
    EXPECT_THAT(refused.Output, testing::HasSubstr("set UseModsAlways"));

    ReachSetup();
    PlayerSettingsManager::Instance().PlayerSettings().UseModsAlways = true;
    PlayerSettingsManager::Instance().SavePlayerSettings();
    RunSeconds(1);
    EXPECT_THAT(RunProgram(command).Output, testing::HasSubstr("ExplodedDueToTime"));
    const ProgramResult described =
        RunProgram("vantorel --describe-bomb --data-dir data --mission mod_a_usual --seed 5");
    EXPECT_EQ(described.ExitCode, 0);
    EXPECT_THAT(described.Output, testing::AllOf(testing::StartsWith("Seed 5"), testing::HasSubstr("Wires")));
    const ProgramResult pictured = RunProgram("vantorel --picture a.png --data-dir data --mission mod_a_none");
    EXPECT_THAT(pictured.Output, testing::HasSubstr("has the mission")) << "it waits until the mods are loaded";
    EXPECT_FALSE(std::filesystem::exists(Folder / "a.png"));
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
    EXPECT_EQ(SteamWorkshopUtil::Shortened("aßc", 2), "aß…");
    EXPECT_EQ(SteamWorkshopUtil::Shortened("1 < 2 <b>c</b>", 13), "1 < 2 <b>c…");
    EXPECT_EQ(SteamWorkshopUtil::Shortened("1 < 2 <b>c</b>", 5), "1 < 2…");
}

}  // namespace
