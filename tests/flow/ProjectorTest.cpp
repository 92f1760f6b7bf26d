#include "engine/scene/Scenes.h"
#include "flow/lighting/LightmapRoom.h"
#include "flow/props/projector/ProjectorControlsOverlay.h"
#include "flow/props/projector/ProjectorRemote.h"
#include "flow/props/projector/SlideProjector.h"
#include "support/TableTest.h"

namespace game {
namespace {

class SlideShow : public TableTest {
protected:
    using Hint = ProjectorControlsOverlay::OverlayState;

    engine::Ptr<SlideProjector> Projector;
    engine::SharedDevice Pad = Plug();

    void Enter() {
        ReachSetup();
        engine::Scenes::Load("projector");
        RunFrames(2);
        ReachSetup();
        Projector = SetupRoom().Owner().GetComponentInChildren<SlideProjector>();
    }
    void SelectRemote() {
        Enter();
        Tap(Pad, engine::PadControl::Action1);  // takes over from the mouse
        Selection().Select(NodeOf(Projector->Remote), false);
    }

    /// -1 for none.
    int Slide() const {
        const auto& slides = Projector->UnlockedGameplaySlides;
        const auto shown = std::ranges::find_if(slides, [](const auto& slide) { return slide->IsActiveSelf(); });
        return shown == slides.end() ? -1 : shown - slides.begin();
    }
    Hint ShownHint() const { return Projector->ControlsOverlay->State(); }
    static std::string Light() { return SetupRoom().GetComponent<LightmapRoom>()->CurrentLightingConfig()->Name; }
};

TEST_F(SlideShow, AGamepadGoesThroughItToTheEnd) {
    using enum engine::PadControl;
    SelectRemote();
    Tap(Pad, Action1);
    EXPECT_EQ(Light(), "BlankScreen");
    Settle();
    EXPECT_EQ(Slide(), 0);
    EXPECT_EQ(Light(), "SlideShown");
    EXPECT_EQ(ShownHint(), Hint::NextSlide);

    for (const auto& [control, slide] : {std::pair{DPadLeft, 0},
                                         {Action1, 1},
                                         {DPadRight, 2},
                                         {DPadLeft, 1},
                                         {Action1, 2},
                                         {Action1, 3},
                                         {Action1, 3}}) {
        Tap(Pad, control);
        EXPECT_EQ(Slide(), slide);
    }
    EXPECT_EQ(ShownHint(), Hint::DeselectToEnd);

    Tap(Pad, Action2);
    EXPECT_EQ(Slide(), -1);
    EXPECT_EQ(Light(), "Normal");
    EXPECT_EQ(ShownHint(), Hint::ChangeSelection);
}

TEST_F(SlideShow, APressDuringAChangeIsDroppedAndLeavingStopsTheChange) {
    SelectRemote();
    Tap(Pad, engine::PadControl::Action1);
    Settle();
    Projector->Next();
    RunSeconds(0.5f);
    Projector->Next();
    Settle();
    EXPECT_EQ(Slide(), 1);

    Projector->Next();
    Tap(Pad, engine::PadControl::Action2);
    EXPECT_EQ(Slide(), -1);
    EXPECT_EQ(Light(), "Normal");
    EXPECT_EQ(ShownHint(), Hint::SelectToStartExtraDelay);
}

TEST_F(SlideShow, AFingerChangesSlidesAndThePhonesBackKeyEndsIt) {
    UsePhone();
    Enter();
    ClickOn(Projector->Remote);
    Settle();
    Click(PixelOf(Projector->Remote->NextButton));
    EXPECT_EQ(Slide(), 1);
    PressEscape();
    Settle();
    EXPECT_EQ(Light(), "Normal");
}

}  // namespace
}  // namespace game
