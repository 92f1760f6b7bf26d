#include <fmt/ranges.h>

#include "core/generation/BombGenerator.h"
#include "core/interaction/FloatingHoldable.h"
#include "devtools/defuser/DefuseBot.h"
#include "devtools/defuser/Whereabouts.h"
#include "engine/data/Resources.h"
#include "engine/desktop/PrintedWebView.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Templates.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "flow/loading/Preloader.h"
#include "flow/loading/ShortCut.h"
#include "flow/rooms/SetupRoom.h"
#include "flow/states/SetupState.h"
#include "languages/Proofreader.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/MissionDetailPage.h"
#include "manual/web/ManualHoldable.h"
#include "manual/web/WebManual.h"
#include "menus/diagrams/ControlsPoster.h"
#include "menus/dossier/MainMenu.h"
#include "menus/freeplay/FreeplayDevice.h"
#include "menus/screens/MenuManager.h"
#include "menus/screens/MenuScreen.h"
#include "menus/tournaments/TournamentWhiteboard.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/localization/Localization.h"
#include "platform/localization/LocalizationManager.h"
#include "progress/ProgressionManager.h"
#include "support/Devices.h"
#include "support/RoundTest.h"
#include "support/Tournaments.h"

namespace every_screen_test {

using namespace game;
using engine::GameObject;
using engine::Templates;
using Device = Proofreader::Device;

/// Those of VANTOREL_LANGUAGES, such as "de,fi"; else all, or a few where the sanitizers slow the test down.
std::vector<std::string> LanguagesToRead() {
    const char* chosen = std::getenv("VANTOREL_LANGUAGES");
    const std::string wanted = fmt::format(",{},", chosen ? chosen : IS_SANITIZED ? "en,ar,ja,th" : "");
    std::vector<std::string> codes = Localization::GetAllLanguageCodes();
    if (wanted != ",,")
        std::erase_if(codes, [&](const std::string& code) { return wanted.find("," + code + ",") == wanted.npos; });
    return codes;
}

/// Goes through the game on one device, and has each screen proofread from where the player sees it. Screens that
/// share a place are read from their templates there.
class EveryScreen : public RoundTest, public testing::WithParamInterface<std::string> {
protected:
    EveryScreen() {
        const auto phone = device == Device::Phone;
        AbstractPlatformUtil::SetInstance(Platforms::Create(GetParam()));
        if (phone) engine::Screen::SetSize(2340, 1080);
        LocalizationManager::Create();
    }

    void ReadTitle() {
        engine::Scenes::Load(Preloader::SCENE_NAME);
        ASSERT_TRUE(RunUntil(Whereabouts::IsTitleListening));
        RunSeconds(1);
        // Both are written for an eye at the origin.
        const engine::Mat4 eye = glm::translate(engine::Mat4(1), engine::Camera::Main()->Owner().Position());
        proof.Read("title", Templates::GetScene("titleScene"), proof.Eyes(), eye);
        proof.Read("loading", Templates::GetScene("gameplayLoadingScene"), EyesUnless(Device::Headset), eye);
        const GameObject& prompt = *Templates::GetScene("titleScene").Find("Ahead/Below/Prompt");
        for (const char* name : {"Desktop/TitlePrompt", "Android/TitlePrompt"})
            ReadTemplate(name, eye * prompt.WorldMatrix());

        ShortCut::SkipsScreens = true;
        bot = &GameObject::Create("Reader").AddComponent<DefuseBot>();
        engine::World::KeepAcrossScenes(bot->Owner());
        Await(bot->GoToSetupRoom());
    }

    void ReadTable() {
        ProgressionManager::Instance().RecordBeatMission("firsttime");
        ComeBack();
        const game::SetupRoom& room = *Scene().SetupState->Room;
        proof.Read("poster", room.GetComponentInChildren<ControlsPoster>()->Owner(), proof.Eyes());
        // These stand in rooms of their own, or only for those who can lean towards them.
        for (const char* name : {"rooms/setup/DemoCard", "props/ElevatorSwitch", "props/SlideProjector"})
            proof.Read(name, Templates::Get(name), Proofreader::CloseUp());

        ReadHeld("binder", room.BombBinder->Owner());
        const engine::Mat4 page = room.BombBinder->MissionDetailPage->Owner().WorldMatrix();
        for (const char* name : {"contents/Page", "contents/Header", "contents/Line", "parts/Stamp"})
            ReadTemplate(std::string("binder/") + name, page);

        const auto& dossier = *room.GetComponentInChildren<MainMenu>();
        ReadHeld("dossier", dossier.Owner());
        for (const char* name : {"dossier/Entry", "dossier/ProfileEntry"})
            ReadTemplate(name, dossier.EntryAnchor->WorldMatrix());

        ReadHeld("freeplay", room.FreeplayDevice->Owner());
        if (room.ManualHoldable) ReadHeld("booklet", room.ManualHoldable->Owner());
        proof.Read("booklet", Templates::Get("manual/Booklet"), Proofreader::Unseen());
        // The catalogue is there only with mods, and is held like the booklet.
        const bool hasMods = device == Device::Desktop;
        proof.Read("catalogue", Templates::Get("mods/Catalogue"), hasMods ? proof.Eyes() : Proofreader::Unseen(),
                   hasMods ? room.ManualHoldable->Owner().WorldMatrix() : engine::Mat4(1));
        Await(bot->DropHoldable());
    }

    /// A phone's list of the manual's chapters, and what it leads to.
    void ReadChapters() {
        auto* manual = engine::World::FindComponent<WebManual>(engine::Search::WithInactive);
        ASSERT_TRUE(manual);
        for (const glm::ivec2 screen : {glm::ivec2(1080, 2340), glm::ivec2(2340, 1080)}) {
            engine::Screen::SetSize(screen.x, screen.y);
            manual->EnterInGameManualMode();
            proof.ReadCanvas("chapters", *manual->TableOfContents->Find("Chapters/Wires"));
            ReadPage(*manual);
        }
        manual->Owner().SetActive(false);
    }

    /// The pages are pictures of the print, whose words the typesetter has fitted. Two fingers must bring its smallest
    /// type to a phone's limit.
    void ReadPage(WebManual& manual) {
        constexpr float SHEET_WIDTH = 612, LEAST_TYPE = 9.4f, CAPITAL = 0.714f * LEAST_TYPE;  // in points
        manual.TableOfContents->Find("Chapters/Wires")->GetComponent<engine::Button>()->OnClick();
        const auto& view = *manual.GetComponentInChildren<engine::PrintedWebView>();
        ASSERT_TRUE(RunUntil([&] { return view.IsShown(); }));
        const auto touch = [](float spread, bool isDown) {
            for (const int finger : {0, 1})
                engine::Input::FeedTouch(finger, {540 + (finger ? spread : -spread), 540}, isDown);
            RunFrames(2);
        };
        for (const float spread : {100.0f, 100.0f, 300.0f}) touch(spread, true);
        touch(300, false);
        const float capital = CAPITAL / SHEET_WIDTH * view.SheetWidth();
        EXPECT_GE(proof.Flat(engine::Screen::Height())({0, 0, 0}, {0, capital, 0}), 1);
    }

    void ReadHall() {
        Scene().EnterUnlockStateFromSetup(UnlockState::DisplayType::LanguageSelect);
        ASSERT_TRUE(RunUntil(Whereabouts::ScreenWithInput));
        RunSeconds(1);
        const engine::Mat4 hall = MenuManager::Instance->Owner().WorldMatrix();
        proof.Read("screens/Language", MenuManager::Instance->CurrentScreen()->Owner(), proof.Eyes());
        for (const char* name :
             {"screens/OverviewCard", "screens/Verification", "screens/OldCode", "screens/OtherLanguageCode",
              "screens/LanguageConfirm", "screens/Button", "tutorials/Intro", "tutorials/Complete"})
            ReadTemplate(name, hall);
        const engine::Mat4 card = hall * Templates::Get("mods/List").Find("Card/Face")->WorldMatrix();
        for (const std::string name :
             {"Warning", "Opening", "MainMenu", "List", "Detail", "Loading", "ManualInstructions", "Error", "Entry"})
            proof.Read("mods/" + name, Templates::Get("mods/" + name), EyesUnless(Device::Phone),
                       name == "Entry" ? card : hall);

        MenuManager::Instance->TransitionToScreen(MenuManager::ScreenType::ControlsTutorialScreen,
                                                  MenuManager::TransitionType::Swap);
        RunSeconds(3);
        proof.Read("lesson", MenuManager::Instance->CurrentScreen()->Owner(), proof.Eyes());
        proof.Read("lesson", Templates::Get("tutorials/MotionScreen"),
                   device == Device::Headset ? proof.Eyes() : Proofreader::Unseen(), hall);
        for (const char* name : {"tutorials/Screen", "tutorials/TouchScreen"})
            proof.Read("lesson", Templates::Get(name), Proofreader::Unseen());
        ComeBack();
    }

    void ReadBomb() {
        StartRound({ComponentTypeEnum::Wires});
        Await(bot->PickupHoldable(*Bomb().GetComponent<FloatingHoldable>()));
        RunSeconds(1);
        const BombComponent& module = Module(ComponentTypeEnum::Wires);
        for (const char* name : {"bomb/widgets/Indicator", "bomb/widgets/Ports", "tutorials/Lid"})
            ReadTemplate(name, module.Owner().WorldMatrix());
        Await(bot->SelectComponent(module));
        RunSeconds(1);
        const auto& generator = *Templates::Get("bomb/Generator").GetComponent<BombGenerator>();
        for (const BombComponent* kind : generator.componentTemplates)
            proof.Read("modules/" + engine::NameOf(kind->ComponentType), kind->Owner(), proof.Eyes(),
                       module.Owner().WorldMatrix());
        for (const char* name : {"Circuit", "GasVent", "Music", "Oscilloscope", "Rhythm", "TicTacToe", "Ticker"})
            ReadTemplate(std::string("modules/prototypes/") + name, module.Owner().WorldMatrix());
    }

    void ReadTournament() {
        HoldTournament();
        ComeBack();
        proof.Read("whiteboard", Scene().SetupState->Room->TournamentWhiteboard->Owner(), proof.Eyes());
    }

    /// What lies flat on a screen, or on the monitor beside a headset.
    void ReadOverlays() {
        const bool isDesktop = device == Device::Desktop;
        const Proofreader::View monitor = isDesktop ? proof.Flat(1) : Proofreader::Unseen();
        proof.Read("manual/Viewer", Templates::Get("manual/Viewer"), monitor);
        for (const char* sign : {"Manual/Ready", "Manual/Waiting", "Logo"})
            proof.Read(sign, *Templates::Get("Desktop/SecondScreenManager").Find(sign), monitor);
        for (const char* name :
             {"All/SaveProblemNotice", "flow/FailureMessage", "flow/LoadingOverlay", "hud/DefusedUI"})
            proof.ReadCanvas(name, LabelsOf(name), device != Device::Headset);
        for (const char* name : {"manual/FilePlaceNotice", "manual/secondscreen/Mirror", "input/rigs/DeskControls"})
            proof.ReadCanvas(name, LabelsOf(name), isDesktop);
        proof.ReadCanvas("scoreboard", LabelsOf("tournament/Scoreboard"), isDesktop);
    }

    const Device device = GetParam() == "desktop" ? Device::Desktop
                          : GetParam() == "phone" ? Device::Phone
                                                  : Device::Headset;
    Proofreader proof{device, LanguagesToRead()};

private:
    Proofreader::View EyesUnless(Device without) const {
        return device == without ? Proofreader::Unseen() : proof.Eyes();
    }

    void ReadTemplate(const std::string& name, const engine::Mat4& place) {
        proof.Read(name, Templates::Read("templates/" + name + ".json"), proof.Eyes(), place);
    }

    void ReadHeld(const std::string& name, const GameObject& thing) {
        Await(bot->PickupHoldable(*thing.GetComponent<FloatingHoldable>()));
        RunSeconds(1.5f);
        proof.Read(name, thing, proof.Eyes());
    }

    /// A copy whose own components have never run, so that nothing but the proofreader changes it.
    static GameObject& LabelsOf(const std::string& name) {
        GameObject& holder = GameObject::Create("Overlay");
        holder.SetActive(false);
        GameObject& copy = engine::Instantiate(Templates::Read("templates/" + name + ".json"), &holder);
        for (engine::Component* component :
             copy.GetComponentsInChildren<engine::Component>(engine::Search::WithInactive))
            if (std::string_view(typeid(*component).name()).find("game") != std::string_view::npos)
                engine::Destroy(component);
        if (!copy.GetComponentInChildren<engine::Canvas>(engine::Search::WithInactive))
            holder.AddComponent<engine::Canvas>();
        RunFrames();
        return copy;
    }

    static void ComeBack() {
        Scene().ReturnToSetupState();
        ASSERT_TRUE(RunUntil([] { return !Whereabouts::IsAtSetupTable(); }));
        ASSERT_TRUE(RunUntil(Whereabouts::IsAtSetupTable));
        RunSeconds(1);
    }

    void Await(engine::Task task) {
        const engine::TaskHandle running = bot->StartTask(std::move(task));
        ASSERT_TRUE(RunUntil([&] { return !running.IsRunning(); }));
    }

    engine::Ptr<DefuseBot> bot;
};
// The headset is one in which nothing can be brought nearer by hand.
INSTANTIATE_TEST_SUITE_P(, EveryScreen, testing::Values("desktop", "phone", "daydream"),
                         [](const auto& device) { return device.param; });

TEST_P(EveryScreen, HoldsItsWordsReadablyInEveryLanguage) {
    ReadTitle();
    ReadTable();
    if (device == Device::Phone) ReadChapters();
    ReadHall();
    ReadBomb();
    ReadTournament();
    ReadOverlays();

    EXPECT_TRUE(proof.Faults().empty()) << fmt::format("{}", fmt::join(proof.Faults(), "\n"));
    EXPECT_TRUE(proof.UnplacedTerms().empty())
        << fmt::format("No screen of this test has these terms, and Placements.h does not say where they are shown: {}",
                       fmt::join(proof.UnplacedTerms(), " "));
}

}  // namespace every_screen_test
