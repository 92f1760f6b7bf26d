#include "manual/viewer/InGameManual.h"

#include <thread>

#include "core/GameEvents.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "devtools/Cheats.h"
#include "engine/desktop/PrintedWebView.h"
#include "engine/input/Cursor.h"
#include "engine/input/Gamepads.h"
#include "engine/input/Input.h"
#include "engine/localization/Localizer.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/Texture.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "flow/ScreenFaderUtil.h"
#include "flow/loading/LoadingOverlay.h"
#include "flow/rooms/SetupRoom.h"
#include "flow/states/SetupState.h"
#include "input/QvInputManager.h"
#include "manual/ManualChapter.h"
#include "manual/viewer/HelpHUD.h"
#include "manual/viewer/InteractiveManual.h"
#include "manual/viewer/InteractiveManualGridView.h"
#include "manual/viewer/InteractiveManualLargePageView.h"
#include "manual/web/FilePlaceNotice.h"
#include "manual/web/ManualHoldable.h"
#include "manual/web/ManualSharingUtil.h"
#include "manual/web/WebManual.h"
#include "menus/hud/NonVRHUD.h"
#include "mods/loading/ModManager.h"
#include "platform/AndroidPlatformUtil.h"
#include "platform/DesktopPlatformUtil.h"
#include "platform/localization/Localization.h"
#include "platform/localization/LocalizationManager.h"
#include "support/RoundTest.h"

using namespace game;
using engine::Input;
using engine::Key;
using engine::MouseButton;
using engine::PadControl;
using engine::Vec2;

namespace {

/// Plays from the booklet on the table, through the same door as real devices.
class BookletTest : public RoundTest {
protected:
    static SetupState& State() { return *Scene().SetupState; }
    static ManualHoldable& Booklet() { return *State().Room->ManualHoldable; }
    static bool IsFading() { return ScreenFaderUtil::StateChangeFader().IsFading(); }
    static Vec2 PlaceOf(const engine::GameObject& object) {
        return engine::Camera::Main()->WorldToScreenPoint(object.Position());
    }

    static void Press(Key key, int frames = 1) {
        Input::FeedKey(key, true);
        RunFrames(frames);
        Input::FeedKey(key, false);
        RunFrames();
    }
    static void Click(Vec2 pixel, MouseButton button = MouseButton::Left) {
        Input::FeedPointer(OnScreen(pixel));
        RunFrames();
        Input::FeedButton(button, true);
        Input::FeedButton(button, false);
        RunFrames(3);
    }
    static void ClickTwice(Vec2 pixel) {
        Click(pixel);
        RunSeconds(0.2f);
        Click(pixel);
    }
    static void Drag(Vec2 from, Vec2 move) {
        Input::FeedPointer(OnScreen(from));
        Input::FeedButton(MouseButton::Left, true);
        RunFrames(2);
        Input::FeedPointer(from + move);
        RunSeconds(0.5f);  // at rest, so that nothing glides on
        Input::FeedButton(MouseButton::Left, false);
        RunFrames(2);
    }
    void OpenManual() {
        ReachSetup();
        RunSeconds(1);
        Click(PlaceOf(Booklet().Owner()));
        RunSeconds(1);
        ClickTwice(PlaceOf(Booklet().ShownViewButton().Owner()));
        RunSeconds(1.5f);
    }
};

class PageViewerTest : public BookletTest {
protected:
    using Style = InteractiveManualLargePageView::PageViewStyleEnum;

    static InteractiveManual& Viewer() { return *State().InGameManual->InteractiveManual; }
    static InteractiveManualGridView& Grid() { return *Viewer().GridView; }
    static InteractiveManualLargePageView& Pages() { return *Viewer().LargePageView; }
    static Selectable& GridNode() { return *Grid().GetComponent<Selectable>(); }
    static bool IsGrid() { return Viewer().CurrentView() == InteractiveManual::ViewEnum::GridView; }
    static float PanOfSinglePage() { return Pages().PageSingle->Owner().LocalPosition().y; }
    /// The first page of the last spread, which is alone there when the number of all pages is odd.
    static int LastSpread() { return (Viewer().PageCount() - 1) / 2 * 2; }
    static bool Shows(const engine::Renderer& page) {
        return InteractiveManual::IsAt(page.Owner(), page.Owner().Position());
    }
    static bool IsLastPageAlone() { return Viewer().PageCount() % 2 == 1; }
    static std::string Strip() { return Localization::GetTerm(*Viewer().HelpHUD->Line).value(); }

    static std::shared_ptr<engine::InputDevice> AttachPad() {
        const auto pad = std::make_shared<engine::InputDevice>("Pad");
        engine::Gamepads::Attach(pad);
        RunFrames(3);
        return pad;
    }
    static void Push(engine::InputDevice& pad, PadControl control, int frames = 1) {
        pad.FeedButton(control, true);
        RunFrames(frames);
        pad.FeedButton(control, false);
        RunFrames();
    }
    static void Resize(int width, int height) {
        engine::Screen::SetSize(width, height);
        RunFrames(2);
    }
    static void AwaitPictures() {
        do {
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            RunFrames();
        } while (Viewer().IsLoading());
    }
};

TEST_F(PageViewerTest, AMouseReadsItAndComesBackToTheViewButton) {
    std::vector<bool> views;
    GameEvents::OnViewManual.Add([&](bool viewing) { views.push_back(viewing); });
    OpenManual();
    EXPECT_EQ(Strip(), "ManualViewer/gridMouse");

    Input::FeedScroll({0, -5});
    RunSeconds(0.3f);
    EXPECT_EQ(Grid().CurrentTopRow(), 2);
    ClickTwice(PlaceOf(GridNode().Children[16]->Owner()));
    ASSERT_FALSE(IsGrid());
    EXPECT_EQ(Pages().GetPrimaryPageIndex(), 16) << "and not the next page, although its edge lies there";
    RunSeconds(0.3f);

    Drag({640, 300}, {0, 72});
    EXPECT_NEAR(PanOfSinglePage(), -0.5f + 0.1f / 1.3f, 1e-3f) << "the page follows the pointer";
    Click({1270, 200});
    EXPECT_EQ(Pages().GetPrimaryPageIndex(), 17);
    EXPECT_EQ(PanOfSinglePage(), -0.5f);
    Click({640, 300});
    Click({320, 300});
    EXPECT_EQ(Pages().GetPrimaryPageIndex(), 16);
    EXPECT_NEAR(PanOfSinglePage(), -0.5f + 0.1f / 1.3f, 1e-3f) << "where it was left";
    Input::FeedScroll({0, 50});
    RunFrames();
    EXPECT_FLOAT_EQ(Pages().CurrentZoom(), 2.3014469f);
    Click(PlaceOf(*Pages().TwoPagesSign));
    EXPECT_EQ(Pages().CurrentPageViewStyle(), Style::SideBySide);

    Click({640, 300}, MouseButton::Right);
    ASSERT_TRUE(IsGrid());
    Click({640, 300}, MouseButton::Right);
    EXPECT_FALSE(State().ExitInGameManual()) << "it is fading";
    RunSeconds(1.5f);
    EXPECT_THAT(views, testing::ElementsAre(true, false));
    EXPECT_EQ(QvInputManager::Instance->GetCurrentSelectable(), Booklet().ViewButton.Get());
    EXPECT_TRUE(Booklet().IsHeld());

    Press(Key::Backspace);
    EXPECT_FALSE(IsFading()) << "the closed viewer hears no key";
    const InGameManual* first = State().InGameManual;
    Click(PlaceOf(Booklet().ViewButton->Owner()));
    RunSeconds(1.5f);
    EXPECT_EQ(State().InGameManual.Get(), first);
    EXPECT_EQ(Grid().CurrentPageIndex(), 16);
}

TEST_F(PageViewerTest, EachPadActsAndAKeyActsOnceHoweverManyThereAre) {
    OpenManual();
    const auto one = AttachPad(), two = AttachPad();
    Press(Key::RightArrow);
    EXPECT_EQ(Grid().CurrentPageIndex(), 1);
    EXPECT_EQ(Strip(), "ManualViewer/gridKeyboard");
    Push(*one, PadControl::DPadDown, 30);
    Push(*two, PadControl::DPadDown);
    EXPECT_EQ(Grid().CurrentPageIndex(), 13);
    EXPECT_EQ(Grid().CurrentTopRow(), 1);

    Push(*two, PadControl::Action1);
    EXPECT_EQ(Strip(), "ManualViewer/pageGamepad");
    Push(*one, PadControl::RightTrigger, 10);
    EXPECT_GT(Pages().CurrentZoom(), 1.4f);
    Press(Key::DownArrow, 120);
    const float zoom = Pages().CurrentZoom();
    EXPECT_FLOAT_EQ(PanOfSinglePage(), (zoom / 2 - 1) / zoom) << "the foot of the page is at the foot of the screen";

    Press(Key::F1);
    Push(*one, PadControl::RightBumper);
    EXPECT_TRUE(Viewer().IsHelpOverlayEnabled());
    EXPECT_TRUE(Viewer().HelpHUD->IsHidden());
    Press(Key::Escape);
    RunSeconds(0.5f);
    EXPECT_FALSE(Viewer().IsHelpOverlayEnabled());
    EXPECT_FALSE(IsGrid());
    EXPECT_EQ(Pages().GetPrimaryPageIndex(), 13);

    Push(*one, PadControl::Action2);
    Push(*one, PadControl::Action2);
    RunSeconds(1.5f);
    EXPECT_FALSE(Viewer().IsActiveAndEnabled());
    EXPECT_TRUE(Booklet().IsHeld()) << "the room heard none of it";
}

TEST_F(PageViewerTest, ThePointerShowsWithTheMouseAndGoesWithAPadAndNoEdgeStaysLit) {
    ReachSetup();
    RunSeconds(1);
    ASSERT_TRUE(State().EnterInGameManual());
    Input::FeedPointer({5, 300});
    RunFrames(3);
    const NonVRHUD& edges = *engine::World::FindComponent<NonVRHUD>();
    ASSERT_GT(edges.LeftBarValue, 0);
    RunSeconds(1.5f);
    EXPECT_EQ(edges.LeftBarValue, 0);

    const auto pad = AttachPad();
    for (const bool isPointing : {false, true, false, true}) {
        if (isPointing)
            Input::FeedPointer(Input::PointerPosition() + Vec2(9, 0));
        else
            pad->FeedButton(PadControl::DPadRight, true);
        RunFrames(2);
        pad->FeedButton(PadControl::DPadRight, false);
        RunFrames(2);
        EXPECT_EQ(engine::Cursor::IsVisible, isPointing);
    }
}

TEST_F(PageViewerTest, WhereItIsNotPrintedTheBookletTellsThePlaceOfItsWebPage) {
    AddResource(ManualSharingUtil::GetWebPageFilepath(), "");
    ReachSetup();
    engine::Localizer::Sources().front()->Terms.erase("Manual/texture_page1");
    Booklet().ShownViewButton().HandleInteract();
    EXPECT_FALSE(IsFading());
    EXPECT_TRUE(engine::World::FindComponent<FilePlaceNotice>());
}

TEST_F(PageViewerTest, APadThatFallsAsleepOverItGivesThePointerBack) {
    const auto pad = AttachPad();
    ReachSetup();
    Push(*pad, PadControl::Action1);
    ASSERT_TRUE(State().EnterInGameManual());
    RunSeconds(1.5f);
    engine::Gamepads::Detach(pad);
    EXPECT_TRUE(engine::Cursor::IsVisible);
}

TEST_F(PageViewerTest, AManualThatRunsFromTheRightIsLeafedToTheLeft) {
    Localization::DebugForceRTLBehaviour = true;
    OpenManual();
    Press(Key::LeftArrow);
    EXPECT_EQ(Grid().CurrentPageIndex(), 1);
    Press(Key::Return);
    Press(Key::LeftArrow);
    Click({20, 360});
    EXPECT_EQ(Pages().GetPrimaryPageIndex(), 3);

    Pages().ShowPage(LastSpread());
    Press(Key::T);
    EXPECT_TRUE(Shows(*Pages().PageRight));
    EXPECT_EQ(Shows(*Pages().PageLeft), !IsLastPageAlone());
    Press(Key::RightArrow);
    EXPECT_EQ(Pages().GetPrimaryPageIndex(), LastSpread() - 2);
}

TEST_F(PageViewerTest, ItsOverviewTurnsWithTheLanguageAlsoWhileItIsOpen) {
    LocalizationManager::Create();
    OpenManual();
    for (const auto& [language, towardsTheNext, page] :
         {std::tuple("ar", Key::LeftArrow, 1), {"en", Key::RightArrow, 2}}) {
        Localization::ChangeLanguageByLanguageCode(language, false);
        Press(towardsTheNext);
        EXPECT_EQ(Grid().CurrentPageIndex(), page) << language;
    }
}

TEST_F(PageViewerTest, TwoPagesTurnTogetherSpringBackAndNeedAWideScreen) {
    OpenManual();
    Grid().SelectThumbnail(LastSpread() - 1);
    Press(Key::Return);
    Press(Key::T);
    EXPECT_EQ(Pages().GetPrimaryPageIndex(), LastSpread() - 2);
    Press(Key::RightArrow);
    Press(Key::RightArrow);
    EXPECT_EQ(Pages().GetPrimaryPageIndex(), LastSpread());
    EXPECT_EQ(Shows(*Pages().PageRight), !IsLastPageAlone());
    EXPECT_FALSE(Pages().NextSign->IsActiveSelf());

    Input::FeedKey(Key::Equals, true);
    RunSeconds(1);
    EXPECT_FLOAT_EQ(Pages().CurrentZoom(), 1.13f);
    Input::FeedKey(Key::Equals, false);
    RunSeconds(1);
    EXPECT_EQ(Pages().CurrentZoom(), 1);

    Resize(1080, 720);
    Press(Key::T);
    EXPECT_EQ(Pages().CurrentPageViewStyle(), Style::Single);
    EXPECT_EQ(GridNode().ChildRowLength, 5);

    Viewer().Reset();
    EXPECT_TRUE(IsGrid());
    EXPECT_EQ(Grid().CurrentPageIndex(), 0);
    EXPECT_EQ(Grid().CurrentTopRow(), 0);
    for (const auto view : {InteractiveManual::ViewEnum::LargePages, InteractiveManual::ViewEnum::GridView}) {
        Viewer().ChangeView(view);
        EXPECT_EQ(IsGrid(), view == InteractiveManual::ViewEnum::GridView);
        EXPECT_EQ(Grid().IsActiveAndEnabled(), IsGrid());
        EXPECT_EQ(Pages().IsActiveAndEnabled(), !IsGrid());
    }
}

TEST_F(PageViewerTest, TheHelpStripStaysTenSecondsOfWhichALoadTakesNone) {
    OpenManual();
    LoadingOverlay::Instance->Enable();
    Press(Key::Return);
    RunSeconds(11);
    LoadingOverlay::Instance->Disable();
    EXPECT_TRUE(IsGrid());
    RunSeconds(8);
    EXPECT_FALSE(Viewer().HelpHUD->IsHidden());
    RunSeconds(2);
    EXPECT_TRUE(Viewer().HelpHUD->IsHidden());
}

TEST_F(PageViewerTest, WithModsTheirButtonTakesTheLastSlotButOne) {
    OpenManual();
    const std::size_t cells = GridNode().Children.size();
    if (!ModManager::Instance) engine::GameObject::Create("Mods").AddComponent<ModManager>();
    ModManager::Instance->EnableMods();
    GameEvents::OnModsEnabled(true);

    ASSERT_EQ(GridNode().Children.size(), cells + GridNode().ChildRowLength);
    EXPECT_EQ(GridNode().Children.rbegin()[1].Get(), Grid().ModManualButton.Get());
    for (std::size_t row = 0; row < cells / GridNode().ChildRowLength; ++row) Press(Key::DownArrow);
    EXPECT_EQ(Viewer().SelectableManager->GetCurrentSelectable(), Grid().ModManualButton.Get());
}

TEST_F(PageViewerTest, OnlyThePagesInReachAreInMemoryAndNoneOnceItIsClosed) {
    OpenManual();
    Grid().SelectThumbnail(10);
    Press(Key::Return);
    AwaitPictures();
    std::vector<std::weak_ptr<engine::Texture>> held;
    for (int page = 0; page < Viewer().PageCount(); ++page) {
        held.push_back(Viewer().ManualPageMaterials[page]->Texture);
        ASSERT_FALSE(held.back().expired()) << page;
        EXPECT_EQ(held.back().lock()->Height(), std::abs(page - 10) <= 1 ? 1760 : 440) << page;
    }

    ASSERT_TRUE(State().ExitInGameManual());
    RunSeconds(1.5f);
    EXPECT_TRUE(std::ranges::all_of(held, &std::weak_ptr<engine::Texture>::expired));
}

TEST_F(PageViewerTest, ADevelopersSwitchBringsTheBookletAndWithoutSharingItHasOneButton) {
    struct Bare : DesktopPlatformUtil {
        bool IsInGameManualSupported() const override { return false; }
        bool IsManualPDFSharingSupported() const override { return false; }
    };
    AbstractPlatformUtil::SetInstance(std::make_unique<Bare>());
    Cheats::Instance().EnableCheat(Cheats::CheatEnum::AllowInGameManual);
    OpenManual();
    ASSERT_TRUE(State().ExitInGameManual());
    RunSeconds(1.5f);
    EXPECT_EQ(Booklet().GetComponent<Selectable>()->Children.size(), 1u);
    EXPECT_EQ(QvInputManager::Instance->GetCurrentSelectable(), Booklet().ViewManualButton.Get());
}

TEST_F(PageViewerTest, ARoundThatStartsMeanwhileGetsCameraAndControlsBack) {
    OpenManual();
    StartRound({ComponentTypeEnum::Wires});
    EXPECT_TRUE(engine::Camera::Main());
    EXPECT_TRUE(QvInputManager::Instance->IsActiveController(QvInputManager::Instance->Scheme(ControlType::Mouse)));
}

const std::string TWO_CHAPTERS =
    R"([{ "Id": "A", "Key": "wires", "FurtherPages": ["memory"] }, { "Id": "B", "Key": "maze" }])";

TEST_F(PageViewerTest, NamesThePagesOfTheChaptersThatThereAre) {
    AddResource("handbook/Chapters.json", TWO_CHAPTERS);
    OpenManual();
    EXPECT_EQ(Viewer().PageCount(), 3);
    Grid().SelectThumbnail(1);
    EXPECT_EQ(Localization::GetTerm(*Grid().PageNameLabel), "Manual/memory.title");
}

class WebManualTest : public BookletTest {
protected:
    WebManualTest() {
        AbstractPlatformUtil::SetInstance(std::make_unique<AndroidPlatformUtil>(AndroidDevice::Simulate("phone")));
    }

    static WebManual& Manual() { return *State().WebManual; }
    static engine::PrintedWebView& View() { return *Manual().GetComponentInChildren<engine::PrintedWebView>(); }
    static engine::GameObject& Chapters() { return *Manual().TableOfContents->Find("Chapters"); }
    static void Tap(const engine::GameObject& object) {
        Click(engine::Canvas::ElementOf(object).value().MiddleOnScreen());
        RunFrames(4);
    }
};

TEST_F(WebManualTest, HasAButtonForEachChapterThatThereIs) {
    AddResource("handbook/Chapters.json", TWO_CHAPTERS);
    OpenManual();
    ASSERT_EQ(Chapters().Children().size(), 1 + 2u);
    EXPECT_EQ(Chapters().Children()[2]->Name, "B");
}

TEST_F(WebManualTest, EveryChapterIsOnTheScreenAndLeadsToItsPageBothWaysUp) {
    OpenManual();
    EXPECT_FALSE(engine::Camera::Main()) << "the room is not drawn behind it";
    EXPECT_FALSE(View().IsShown()) << "a double tap opens the manual, and no chapter";
    std::vector<int> pages;
    int next = 1;
    for (const ManualChapter& chapter : ManualChapter::All()) {
        pages.push_back(next);
        next += chapter.PageCount();
    }
    ASSERT_EQ(Chapters().Children().size(), 1 + std::size(pages));

    for (const Vec2 screen : {Vec2(2340, 1080), Vec2(1080, 2340)}) {
        engine::Screen::SetSize(screen.x, screen.y);
        RunFrames();
        for (std::size_t chapter = 0; chapter < std::size(pages); ++chapter) {
            Tap(*Chapters().Children()[1 + chapter]);
            ASSERT_TRUE(View().IsShown()) << chapter;
            // Upright, the last page does not fill the view.
            EXPECT_EQ(View().TopSheet() + 1, screen.x > screen.y ? pages[chapter] : std::min(pages[chapter], next - 2));
            RunSeconds(0.5f);
            Tap(Manual().BackButton->Owner());
            ASSERT_FALSE(View().IsShown());
        }
    }
    Tap(Manual().BackButton->Owner());
    EXPECT_TRUE(Manual().IsActiveAndEnabled()) << "a double tap leads to the chapters, and not out";
    RunSeconds(0.5f);
    Tap(Manual().BackButton->Owner());
    EXPECT_FALSE(Manual().IsActiveAndEnabled());
    EXPECT_TRUE(engine::Screen::IsLandscape());
    EXPECT_TRUE(engine::Camera::Main());
}

TEST_F(WebManualTest, ADoubleTapOnItsBackArrowLeavesTheBookletInHand) {
    OpenManual();
    ClickTwice(engine::Canvas::ElementOf(Manual().BackButton->Owner())->MiddleOnScreen());
    RunSeconds(1);
    EXPECT_FALSE(Manual().IsActiveAndEnabled());
    EXPECT_TRUE(Booklet().IsHeld());
}

TEST_F(WebManualTest, WithMoreChaptersEachIsStillOnTheScreenAndAFingerHigh) {
    std::string chapters = R"([{ "Id": "First", "Key": "maze" })";
    for (int more = 1; more < 27; ++more) chapters += fmt::format(R"(, {{ "Id": "{}", "Key": "wires" }})", more);
    AddResource("handbook/Chapters.json", chapters + "]");
    OpenManual();
    for (const Vec2 screen : {Vec2(2340, 1080), Vec2(1080, 2340)}) {
        engine::Screen::SetSize(screen.x, screen.y);
        RunFrames();
        const engine::UiElement back = engine::Canvas::ElementOf(Manual().BackButton->Owner()).value();
        const engine::UiElement first = engine::Canvas::ElementOf(*Chapters().Find("First")).value();
        EXPECT_NO_THROW(OnScreen(first.OnScreen(first.Size)));
        EXPECT_NO_THROW(OnScreen(engine::Canvas::ElementOf(*Chapters().Find("26"))->OnScreen({0, 0})));
        EXPECT_FALSE(first.Contains(back.OnScreen({back.Size.x, 1})));
        // On a screen of six inches, a finger needs 7 mm.
        EXPECT_GE(first.Size.y * first.PixelsPerUnit() / 1080 * 63.9f, 7);
    }
}

TEST_F(WebManualTest, OnATabletItsChaptersBeginRightBelowTheBackButton) {
    OpenManual();
    for (const Vec2 screen : {Vec2(1536, 2048), Vec2(2048, 1536)}) {
        engine::Screen::SetSize(screen.x, screen.y);
        RunFrames();
        const engine::UiElement first = engine::Canvas::ElementOf(*Chapters().Find("TitlePage")).value();
        const float bottomOfBack = engine::Canvas::ElementOf(Manual().BackButton->Owner())->OnScreen({0, 0}).y;
        EXPECT_NEAR(first.OnScreen(first.Size).y, bottomOfBack, 0.02f * screen.y) << screen.y;
    }
}

TEST_F(WebManualTest, FromRightToLeftItsChaptersBeginOnTheRight) {
    Localization::DebugForceRTLBehaviour = true;
    OpenManual();
    const auto xOf = [](const char* chapter) {
        return engine::Canvas::ElementOf(*Chapters().Find(chapter))->MiddleOnScreen().x;
    };
    EXPECT_GT(xOf("TitlePage"), xOf("DefusingBombs"));
}

TEST_F(WebManualTest, FingersScrollAndZoomAndTheSystemsBackButtonOnlyClosesIt) {
    OpenManual();
    Tap(*Chapters().Find("Mazes"));
    Drag({640, 400}, {0, -100});
    EXPECT_EQ(View().TopSheet(), 13);

    for (const float spread : {50.0f, 50.0f, 150.0f}) {
        for (const int finger : {0, 1}) Input::FeedTouch(finger, {640 + (finger ? spread : -spread), 360}, true);
        RunFrames(2);
    }
    for (const int finger : {0, 1}) Input::FeedTouch(finger, {640 + (finger ? 150 : -150), 360}, false);
    RunFrames(3);
    EXPECT_FLOAT_EQ(View().Zoom(), 3);
    Click({640, 360});
    Click({640, 360});
    EXPECT_EQ(View().Zoom(), 1);

    Press(Key::Escape);
    RunSeconds(1);
    EXPECT_FALSE(Manual().IsActiveAndEnabled());
    EXPECT_FALSE(View().IsShown());
    EXPECT_TRUE(Booklet().IsHeld());
}

}  // namespace
