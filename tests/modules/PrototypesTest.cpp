#include "core/StatusLight.h"
#include "core/interaction/Selectable.h"
#include "core/needy/SevenSegDisplay.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/Texture.h"
#include "engine/scene/Scenes.h"
#include "input/ControlsTest.h"
#include "modules/parts/SnippableWire.h"
#include "modules/parts/ToneGenerator.h"
#include "modules/prototypes/DotMatrixDisplay.h"
#include "modules/prototypes/DotMatrixTester.h"
#include "modules/prototypes/GasVentComponent.h"
#include "modules/prototypes/MusicComponent.h"
#include "modules/prototypes/Oscilloscope.h"
#include "modules/prototypes/TicTacToeComponent.h"
#include "modules/prototypes/circuit/ICChip.h"
#include "modules/prototypes/circuit/ICPathComponent.h"
#include "modules/prototypes/rhythm/RhythmHeavenComponent.h"
#include "modules/prototypes/rhythm/SubComponentMachine.h"
#include "support/PrototypeTest.h"

using namespace game;

namespace {

TEST_F(PrototypeTest, MusicIsJudgedByTheNoteOnWhichItIsStopped) {
    const auto& music = BuildWith<MusicComponent>("Music");
    const int correctNotes[] = {2, 1, 3, 3, 4, 2, 1, 3, 5, 3, 3};
    const struct {
        float Seconds;
        int Strikes, Passes;
    } stops[] = {{5, 0, 0}, {0.1f, 1, 0}, {correctNotes[music.TuneIndex()] * 0.7f + 0.6f, 1, 1}};
    for (const auto& [seconds, strikes, passes] : stops) {
        Press(music.buttons[0]->Owner());
        RunSeconds(seconds);
        Press(music.buttons[1]->Owner());
        RunSeconds(0.2f);
        EXPECT_EQ(music.toneGenerator->Frequency(), ToneGenerator::QUIET);
        EXPECT_EQ(Strikes, strikes);
        EXPECT_EQ(Passes, passes);
        EXPECT_EQ(music.buttons[1]->IsStayingDown, passes == 1);
    }
}

TEST_F(PrototypeTest, GasVentCountsToTheHeldButtonsTargetAndBack) {
    const auto& vent = BuildWith<GasVentComponent>("GasVent");
    const struct {
        KeypadButton* Button;
        float Seconds;
        int Reached;
    } holds[] = {{vent.ReadButtons[0], 3, 10},
                 {vent.ReadButtons[1], 3, 20},
                 {vent.VentButtons[0], 3, 30},
                 {vent.VentButtons[1], 3, 40},
                 {vent.VentButtons[1], 0, 1}};
    for (const auto& [button, seconds, reached] : holds) {
        Hold(button->Owner());
        RunSeconds(seconds);
        EXPECT_EQ(vent.Readout->DisplayValue(), reached);
        Release(button->Owner());
        EXPECT_EQ(vent.Readout->DisplayValue(), reached - 1);
        RunSeconds(3);
        EXPECT_EQ(vent.Readout->DisplayValue(), 0);
    }
    EXPECT_EQ(Passes + Strikes, 0);
}

TEST_F(PrototypeTest, OscilloscopeStrikesOnlyBelowItsPhaseAndDrawsIntoOnePicture) {
    auto& module = BuildWith<OscilloscopeComponent>("Oscilloscope");
    Oscilloscope& screen = *module.Display;
    const engine::TexturePtr picture = screen.GetComponent<engine::Renderer>()->SharedMaterial()->Texture;
    const struct {
        float Stick, Offset;
        int Strikes, FirstRow;
    } turns[] = {{0, 0.4f, 0, 66}, {-4, 0.2f, 1, 61}, {-5, 6.2831855f, 1, 57}, {1, 0, 2, 56}, {30, 1.5f, 2, 81}};
    for (const auto& [stick, offset, strikes, firstRow] : turns) {
        screen.GetComponent<Selectable>()->HandleAnalog(stick, 1);
        Press(screen.Owner());
        EXPECT_NEAR(screen.Offset(), offset, 1e-5f);
        EXPECT_EQ(Bomb->NumStrikes, strikes);
        EXPECT_EQ(picture->Pixel(0, screen.MaxY - 1 - firstRow), engine::Color(0, 1, 0)) << offset;
    }
    EXPECT_FALSE(module.IsSolved);
}

TEST_F(PrototypeTest, ChipsMapTheBitsUnderTheirProngs) {
    ICChip& chip = *Make(R"({ "use": "modules/prototypes/parts/Chip" })").GetComponent<ICChip>();
    const struct {
        ICChipType Type;
        int Prongs, Position, In, Out;
    } cases[] = {
        {ICChipType::LS13(), 3, 0, 0b0111111, 0b1010000}, {ICChipType::RS13(), 3, 4, 0b1111110, 0b0000001},
        {ICChipType::MN3(), 3, 1, 0b0111000, 0b0011000},  {ICChipType::MN3(), 3, 1, 0b0100000, 0},
        {ICChipType::NM3(), 3, 2, 0b1110111, 0b0010100},  {ICChipType::S4(), 2, 0, 0b1100000, 0b0100000},
        {ICChipType::S4(), 2, 0, 0b0100000, 0},           {ICChipType::X4(), 2, 3, 0b0001100, 0b0000100},
        {ICChipType::Spacer(), 1, 6, 0b1111111, 1},       {ICChipType::NM3(), 3, 5, 0b1111111, 0},
    };
    for (const auto& [type, prongs, position, in, out] : cases) {
        chip.Type = type;
        chip.NumProngs = prongs;
        chip.Position = position;
        EXPECT_EQ(chip.FilterSequence(in, 7), out) << type.Label;
    }
}

TEST_F(PrototypeTest, CircuitWantsTheWiresThatItsLightsAndChipsMakeHot) {
    for (int seed = 1; seed <= 4; ++seed) {
        const auto& circuit = BuildWith<ICPathComponent>("Circuit", seed);
        int pattern = 0, next = 0;
        for (const StatusLight* light : circuit.HotLights) pattern = pattern << 1 | light->PassLight->IsActiveSelf();
        for (const ICChip* chip : circuit.GetComponentsInChildren<ICChip>()) {
            next |= chip->FilterSequence(pattern, 7);
            if (chip->Position == 6) pattern = std::exchange(next, 0);
        }

        int cold = 0;
        for (int i = 0; i < 7; ++i) {
            EXPECT_EQ(Passes, 0);
            Press(circuit.Wires[i]->Owner());
            cold += (pattern >> (6 - i) & 1) == 0;
            EXPECT_EQ(Strikes, cold);
        }
        EXPECT_EQ(Passes, 1);
    }
}

TEST_F(PrototypeTest, TicTacToeHasNineButtonsThatRefuse) {
    const auto& board = BuildWith<TicTacToeComponent>("TicTacToe");
    const Selectable* last = board.GetComponent<Selectable>()->GetChild(2, 2);
    ASSERT_TRUE(last);
    EXPECT_EQ(last->Owner().Parent()->Name, "Button 9");
    EXPECT_LT(glm::distance(last->Owner().Position(), board.ButtonAnchors[8]->Position()), 1e-5f);
    Press(last->Owner());
    EXPECT_TRUE(last->GetComponent<KeypadButton>()->LED_Wrong->IsActiveSelf());
    EXPECT_EQ(Passes + Strikes, 0);
}

TEST_F(PrototypeTest, TickerScrollsInStepsAndIsCentredWhenSwitchedOnStill) {
    const auto& tester = BuildWith<DotMatrixTester>("Ticker");
    DotMatrixDisplay& display = *tester.Display;
    display.SetText("ABC");
    const float width = display.DisplayTextMesh->Layout().Bounds.Size.x;
    const float right = display.ScrollRegionMax, step = display.ScrollStepSize;
    const struct {
        KeypadButton* Key;
        float Seconds, X;
    } presses[] = {
        {tester.ScrollButton, 1, right},
        {tester.ScrollButton, 0.25f, right - 2 * step},
        {tester.ScrollButton, 1, right - 2 * step},
        {tester.PowerButton, 1, right},
        {tester.PowerButton, 1, -width / 2},
        {tester.TextButton, 1, right},
    };
    for (const auto& [key, seconds, x] : presses) {
        Press(key->Owner());
        RunSeconds(seconds);
        EXPECT_NEAR(display.TextX(), x, 1e-5f);
    }

    display.SetText("ABC");
    display.SetScroll(true);
    ASSERT_TRUE(RunUntil([&] { return display.TextX() < display.ScrollRegionMin - width + step; }, 5));
    RunSeconds(0.15f);
    EXPECT_NEAR(display.TextX(), right, 1e-5f);
}

struct PrototypeSceneTest : ControlsTest {
    PrototypeSceneTest() {
        ReachSetup();
        GameplayState::BombSeedToUse = 3;
        engine::Scenes::Load("prototypes");
        RunFrames(2);
        Reach(State::Gameplay);
    }

    /// Has the pad take over and pick the bomb up, and goes into this module.
    template <class T>
    T& EnterByPad() {
        EXPECT_TRUE(RunUntil([] { return Round().RoundStarted(); }));
        for (int i = 0; i < 2; ++i) Tap(Pad, engine::PadControl::Action1);
        T& module = *Bomb().GetComponentInChildren<T>();
        Selection().Select(module.template GetComponent<Selectable>(), false);
        Tap(Pad, engine::PadControl::Action1);
        return module;
    }

    void Step(engine::PadControl direction) const {
        for (const bool isDown : {true, false}) {
            Pad->FeedButton(direction, isDown);
            RunFrames(2);
        }
    }

    const engine::SharedDevice Pad = Plug();
};

TEST_F(PrototypeSceneTest, DealsEveryPrototypeAlsoOnARetry) {
    const auto countPrototypes = [] {
        return std::ranges::count_if(Bomb().BombComponents,
                                     [](const auto& module) { return module->Owner().Find("Work"); });
    };
    EXPECT_EQ(countPrototypes(), 7);
    EXPECT_EQ(Bomb().GetSolvableComponentCount(), 3);

    Bomb().Detonate();
    Reach(State::PostGame);
    Scene().EnterGameplayState(/*isRetry=*/true);
    Reach(State::Gameplay);
    EXPECT_EQ(countPrototypes(), 7);
}

TEST_F(PrototypeSceneTest, ThePadsSelectionRidesOnTheCarriageAndStepsBackToTheFaceWhenItIsEmpty) {
    const auto& rhythm = EnterByPad<RhythmHeavenComponent>();
    const auto press = [this] {
        for (const bool isDown : {true, false}) Pad->FeedButton(engine::PadControl::Action1, isDown);
        RunSeconds(0.5f);
    };
    do {
        press();
        ASSERT_TRUE(RunUntil([&rhythm] { return rhythm.IsValidTime(); }, 3));
        const Selectable* shown = rhythm.SubComponents->CurrentSubComponent().GetComponent<Selectable>();
        ASSERT_EQ(Selection().GetCurrentSelectable(), shown);
        EXPECT_TRUE(shown->Highlight->IsOn() && shown->IsSelectableAreaActive());
    } while (rhythm.ActionQueue().size() > 1);
    Settle();
    EXPECT_TRUE(rhythm.IsSolved);
    const Selectable *module = rhythm.GetComponent<Selectable>(), *face = module->Parent;
    using enum engine::PadControl;
    for (const auto& [control, parent] : {std::pair(Action2, face), {Action1, module}, {Action2, face}}) {
        Tap(Pad, control);
        EXPECT_EQ(Parent(), parent);
        EXPECT_TRUE(IsHeld());
    }
}

TEST_F(PrototypeSceneTest, ThePadReachesTheFarCornerOfTheTicTacToe) {
    const Selectable& grid = *EnterByPad<TicTacToeComponent>().GetComponent<Selectable>();
    using enum engine::PadControl;
    for (const auto direction : {DPadRight, DPadDown, DPadRight, DPadDown}) Step(direction);
    EXPECT_EQ(Selection().GetCurrentSelectable(), grid.Children.at(8).Get());
}

TEST_F(PrototypeSceneTest, ThePadGoesFromWireToWireOfTheCircuit) {
    for (const SnippableWire* wire : EnterByPad<ICPathComponent>().Wires) {
        EXPECT_EQ(Selection().GetCurrentSelectable(), wire->GetComponent<Selectable>());
        Step(engine::PadControl::DPadRight);
    }
}

TEST_F(PrototypeSceneTest, TheStickTurnsTheOscilloscope) {
    const Oscilloscope& screen = *EnterByPad<OscilloscopeComponent>().Display;
    Pad->FeedLeftStick({1, 0});
    RunFrames(20);
    EXPECT_NEAR(screen.Offset(), 1.4f, 0.1f);
}

}  // namespace
