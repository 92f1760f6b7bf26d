#include "engine/Application.h"
#include "modules/simon/SimonComponent.h"
#include "support/BombTest.h"

using namespace game;

namespace {

/// Pads are written by their first letters.
constexpr std::string_view PADS = "RBGY";

struct SimonTest : BombTest {
    SimonTest() {
        Setting.NumStrikes = 0;
        ManualSeed = 1;
        Widgets = {.Serial = "AB3DE7"};
    }

    SimonComponent& Simon() const { return Module<SimonComponent>(); }
    void Enter(std::string_view pads) const {
        std::string names;
        for (const SimonButton* pad : Simon().buttons) names += pad->Name().front();
        for (const char pad : pads)
            if (pad != ' ') Press(Simon().buttons.at(names.find(pad))->Owner());
    }
    /// Each flash with its time from now, and a "!" if a tone goes with it.
    std::string Watch(float seconds) const {
        std::string seen;
        const double start = engine::Time::Now();
        for (bool wasLit = false; engine::Time::Now() < start + seconds; RunFrames()) {
            const auto lit = std::ranges::find_if(
                Simon().buttons, [](const SimonButton* pad) { return pad->Owner().Find("Lit")->IsActiveSelf(); });
            const bool isLit = lit != Simon().buttons.end();
            if (isLit && !wasLit)
                seen += fmt::format("{}{} {:.1f} ", PADS[(*lit)->ButtonIndex],
                                    Simon().toneGenerator->IsPlaying() ? "!" : "", engine::Time::Now() - start - 0.03);
            wasLit = isLit;
        }
        return seen;
    }
};

// With the seed 1, the flashes are green, yellow, red.

TEST_F(SimonTest, TheAnswerGoesBySerialNumberAndStrikes) {
    const struct {
        int Manual;
        const char* Serial;
        const char* Presses;
        int Strikes;
    } cases[] = {
        {1, "AB3DE7", "Y YG YGB", 0},       {1, "XB3DZ7", "G GR GRB", 0},
        {1, "AB3DE7", "Y YR BR BRY", 1},  // the stage stays, its answer changes
        {1, "AB3DE7", "R R R Y YB YBG", 3}, {2, "AB3DE7", "Y YB YBY", 0},
        {2, "AB3DE7", "R G GG GGG", 1},
    };
    for (const auto& [manual, serial, presses, strikes] : cases) {
        SCOPED_TRACE(presses);
        ManualSeed = manual;
        Widgets->Serial = serial;
        Build({ComponentTypeEnum::Simon});
        const std::string_view all = presses;
        Enter(all.substr(0, all.size() - 1));
        EXPECT_EQ(Passes, 0);
        Enter(all.substr(all.size() - 1));
        EXPECT_EQ(Passes, 1);
        Enter(PADS);
        EXPECT_EQ(Strikes, strikes);
    }
}

TEST_F(SimonTest, RepeatsItsFlashesSilentlyAtFirstAndForgetsHalfAnAnswer) {
    Build({ComponentTypeEnum::Simon});
    EXPECT_EQ(Watch(9), "G 2.0 G 7.6 ");
    Enter("Y");
    RunSeconds(1);
    EXPECT_EQ(Watch(3), "G! 1.0 Y! 1.6 ");
    Enter("Y");
    RunSeconds(1);
    EXPECT_EQ(Watch(6), "G! 4.0 Y! 4.6 ");
    Enter("YG YGB");
    EXPECT_EQ(Passes, 1);
    RunSeconds(1);
    EXPECT_EQ(Watch(10), "");
}

TEST_F(SimonTest, TheSameColourTwiceIsTwoFlashesAtAnyFrameRate) {
    for (const float frame : {1 / 60.0f, 0.3f}) {
        SCOPED_TRACE(frame);
        int seed = 1;
        do {
            Build({ComponentTypeEnum::Simon}, seed++);
        } while (Simon().Sequence()[0] != Simon().Sequence()[1]);
        Press(Simon().buttons[Simon().GetNextIndexToPress()]->Owner());

        const SimonButton& pad = *Simon().buttons[Simon().Sequence()[0]];
        int flashes = 0;
        float dark = 0, between = 0;
        for (float time = 0; time < 5; time += frame) {
            engine::Application::RunFrame(frame);
            if (pad.IsGlowing() && dark > 0 && ++flashes == 2) between = dark;
            dark = pad.IsGlowing() ? 0 : dark + frame;
        }
        EXPECT_EQ(flashes, 2);
        EXPECT_GE(between, 0.25f);
    }
}

TEST_F(SimonTest, APressBeforeTheRoundStrikes) {
    BuildInactive({ComponentTypeEnum::Simon});
    Press(Simon().buttons[Simon().GetNextIndexToPress()]->Owner());
    EXPECT_EQ(Strikes, 1);
}

TEST_F(SimonTest, DrawsTheLengthAndThenEachFlash) {
    engine::Random::Logic().Seed(5);
    engine::Random replay(5);
    auto& module = *Make(R"({ "use": "modules/Simon" })").GetComponent<SimonComponent>();
    RunFrames();
    ASSERT_EQ(std::ssize(module.Sequence()), replay.Range(3, 6));
    for (const int pad : module.Sequence()) EXPECT_EQ(pad, replay.Range(0, 4));
    EXPECT_EQ(engine::Random::Logic().Draws(), replay.Draws());
}

}  // namespace
