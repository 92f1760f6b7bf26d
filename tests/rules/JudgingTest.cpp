#include <gmock/gmock.h>

#include "rules/BombRules.h"
#include "rules/RuleManager.h"

namespace game {
namespace {

using namespace testing;

/// A module together with its bomb.
struct FakeModule : virtual IRuleModule, IBombFacts {
    std::string Serial = "AB3DE2";
    int Batteries = 0;
    std::string LitIndicator;
    bool ParallelPort = false;

    const IBombFacts& BombFacts() const override { return *this; }
    std::string ModuleName() const override { return "Fake"; }
    std::string GetSerialNumber() const override { return Serial; }
    int GetTotalBatteries() const override { return Batteries; }
    bool HasLitIndicator(const std::string& label) const override { return label == LitIndicator; }
    bool HasParallelPort() const override { return ParallelPort; }
};

struct FakeWires : FakeModule, IWireModule {
    std::vector<WireColor> Colors;

    int WireCount() const override { return std::ssize(Colors); }
    WireColor GetColorOfWireIndex(int index) const override { return Colors.at(index); }
};

struct FakeButton : FakeModule, IButtonModule {
    ButtonColor Color = ButtonColor::yellow;
    ButtonInstruction Instruction = ButtonInstruction::Press;
    BigButtonLEDColor Strip = BigButtonLEDColor::Red;
    bool Holding = false;
    std::string Timer = "00:00";

    ButtonColor GetButtonColor() const override { return Color; }
    ButtonInstruction GetButtonInstruction() const override { return Instruction; }
    BigButtonLEDColor GetIndicatorColor() const override { return Strip; }
    bool IsHolding() const override { return Holding; }
    std::string GetTimerText() const override { return Timer; }
};

struct FakeVennWires : FakeModule, IVennWireModule {
    std::vector<VennWireFacts> Wires;

    std::vector<VennWireFacts> ActiveWireFacts() const override { return Wires; }
};

struct FakeWords : FakeModule, IWhosOnFirstModule {
    int Display = 0;
    bool Active = true;
    std::array<int, 6> Words{};  ///< of the first group, from 1

    int GetCurrentDisplayTermIndex() const override { return Display; }
    bool IsModuleActive() const override { return Active; }
    std::string GetButtonTerm(int index) const override { return WhosOnFirstRuleSet::KeypadTerms[0][Words[index] - 1]; }
};

/// Its answers tell which question was asked, and with what.
struct FakeMemory : FakeModule, IMemoryModule {
    int Stage = 0;
    int Digit = 1;
    std::string Verdicts;

    int GetCurrentStage() const override { return Stage; }
    int GetDisplayDigit() const override { return Digit; }
    int GetIndexOfButtonLabelled(int digit) const override { return 10 + digit; }
    int GetIndexOfButtonPressedInStage(int stage) const override { return 20 + stage; }
    int GetIndexOfButtonWithSameLabelPressedInStage(int stage) const override { return 30 + stage; }
    void HandleCorrectEntry() override { Verdicts += '+'; }
    void HandleIncorrectEntry() override { Verdicts += '-'; }
};

struct FakeKnob : FakeModule, INeedyKnobModule {
    LEDConfiguration Leds{};

    LEDConfiguration GetLEDConfiguration() const override { return Leds; }
};

BombRules RulesOf(int seed) {
    return *RuleManager::GenerateBombRules({.Seed = seed});
}

TEST(RuleJudging, WiresGoByTheFirstRuleThatHolds) {
    using enum WireColor;
    const struct {
        std::vector<WireColor> Colors;
        const char* Serial;
        int Cut;
    } cases[] = {
        {{blue, blue, white}, "AB3DE2", 1},     {{blue, blue, red}, "AB3DE2", 1},
        {{red, blue, white}, "AB3DE2", 2},      {{red, red, red}, "AB3DE2", 2},
        {{red, blue, red, black}, "AB3DE7", 2}, {{red, blue, red, black}, "AB3DE0", 0},
        {{red, blue, red, blue}, "AB3DE0", 1},
    };
    const WireRuleSet rules = RulesOf(1).WireRuleSet;
    FakeWires module;
    for (const auto& each : cases) {
        module.Colors = each.Colors;
        module.Serial = each.Serial;
        EXPECT_EQ(rules.GetSolutionIndex(module), each.Cut) << PrintToString(each.Colors) << each.Serial;
    }
}

TEST(RuleJudging, WiresAlwaysNameAWireThatIsThere) {
    FakeWires module;
    SeededRandom random(7);
    for (int seed = 0; seed < 200; ++seed) {
        const WireRuleSet rules = WireRuleSetGenerator().GenerateRuleSet(seed);
        for (int i = 0; i < 200; ++i) {
            module.Colors.resize(random.Next(3, 7));
            for (WireColor& color : module.Colors) color = static_cast<WireColor>(random.Next(5));
            module.Serial = i % 2 ? "AB3DE7" : "1B3DE2";
            ASSERT_THAT(rules.GetSolutionIndex(module), AllOf(Ge(0), Lt(module.WireCount()))) << "seed " << seed;
        }
    }
}

TEST(RuleJudging, TheButtonIsTappedOrHeldUntilTheStripsDigit) {
    const ButtonRuleSet rules = RulesOf(2).ButtonRuleSet;
    FakeButton button;
    button.Timer = "01:52";
    EXPECT_FALSE(rules.ButtonReleased(button)) << "a yellow Press is held";
    button.Holding = true;
    EXPECT_TRUE(rules.ButtonReleased(button)) << "a red strip waits for a 5";
    button.Strip = BigButtonLEDColor::Blue;
    EXPECT_FALSE(rules.ButtonReleased(button)) << "any other strip waits for a 4";
    button.Timer = "07.14";
    EXPECT_TRUE(rules.ButtonReleased(button));

    button.Color = ButtonColor::white;
    button.LitIndicator = "BOB";
    EXPECT_FALSE(rules.ButtonReleased(button)) << "white with BOB is tapped";
    button.Holding = false;
    button.Timer = "00:00";
    EXPECT_TRUE(rules.ButtonReleased(button));

    button.Color = ButtonColor::red;
    button.Batteries = 1;
    EXPECT_TRUE(rules.ButtonReleased(button));
    button.Batteries = 2;
    EXPECT_FALSE(rules.ButtonReleased(button)) << "more than one battery comes before red";
}

TEST(RuleJudging, ComplicatedWiresAskTheBomb) {
    using enum VennWireColor;
    const VennWireRuleSet rules = RulesOf(1).VennWireRuleSet;
    FakeVennWires module;
    module.Wires = {{5, White}, {4, White, false, true}, {3, RedWhite}, {2, Blue, false, true}, {0, Red, false, true}};
    const auto toCut = [&] {
        std::vector<int> indices;
        for (const VennWireFacts& wire : module.Wires) {
            if (rules.ShouldWireBeSnipped(module, wire.WireIndex, true)) indices.push_back(wire.WireIndex);
        }
        return indices;
    };
    module.Batteries = 1;
    EXPECT_THAT(toCut(), ElementsAre(5, 3));
    module.Serial = "AB3DE7";
    module.ParallelPort = true;
    EXPECT_THAT(toCut(), ElementsAre(5, 2));
    module.Batteries = 2;
    EXPECT_THAT(toCut(), ElementsAre(5, 2, 0));

    EXPECT_THROW(rules.ShouldWireBeSnipped(module, 1, false), std::out_of_range);
    EXPECT_THAT(rules.GetStatesThatRequiresCutting(), ElementsAre(VennWireState{}, VennWireState{.HasSymbol = true},
                                                                  VennWireState{.HasRed = true, .HasSymbol = true}));
}

TEST(RuleJudging, AWireSequenceEntryWithoutLettersIsNeverCut) {
    const WireSequenceRuleSet rules = RulesOf(2).WireSequenceRuleSet;
    for (int to = 0; to < 3; ++to) {
        EXPECT_FALSE(rules.ShouldBeSnipped(WireColor::red, 5, to));
        EXPECT_FALSE(rules.ShouldBeSnipped(WireColor::red, 9, to));
        EXPECT_EQ(rules.ShouldBeSnipped(WireColor::blue, 0, to), to == 2);
        EXPECT_EQ(rules.ShouldBeSnipped(WireColor::white, 1, to), to == 1);
    }
    EXPECT_EQ(rules.RedTerms[5], "Manual/wiresequence.rulenevercut");
    EXPECT_THAT(rules.ToString(),
                HasSubstr("RED Wires: First: [A or C], Second: [B], Third: [A or C], Fourth: [A, B or C], "));
}

TEST(RuleJudging, KeypadButtonsGoInTheOrderOfTheirColumn) {
    const KeypadRuleSet rules = RulesOf(1).KeypadRuleSet;
    const std::vector<std::string>& column = rules.PrecedenceLists[2];
    EXPECT_THAT(rules.GetSymbols(2, 7), UnorderedElementsAreArray(column));
    EXPECT_EQ(rules.FileNames[2][0], "symbol1.png");

    std::vector<KeypadButtonFacts> buttons = {{column[4]}, {column[6]}, {column[0]}, {column[3]}};
    for (const int next : {2, 3, 0, 1}) {
        EXPECT_EQ(rules.GetNextSolutionIndex(2, buttons), next);
        EXPECT_EQ(rules.GetNextStrikeIndex(2, buttons), 1);
        EXPECT_EQ(rules.ButtonPushed(2, 1, buttons), next == 1);
        EXPECT_TRUE(rules.ButtonPushed(2, next, buttons));
        buttons[next].IsStayingDown = true;
    }
    EXPECT_EQ(rules.GetNextSolutionIndex(2, buttons), 0);
}

TEST(RuleJudging, SimonGoesByVowelAndStrikes) {
    using enum SimonColor;
    const SimonRuleSet rules = RulesOf(1).SimonRuleSet;
    EXPECT_THAT(rules.GetSolutionMap("XB3DU7", 0), ElementsAre(Blue, Red, Yellow, Green));
    EXPECT_THAT(rules.GetSolutionMap("XB3DY7", 1), ElementsAre(Red, Blue, Yellow, Green));
    EXPECT_THAT(rules.GetSolutionMap("XB3DY7", 5), ElementsAre(Yellow, Green, Blue, Red));
}

TEST(RuleJudging, WhosOnFirstWantsTheFirstWordOfTheListThatIsThere) {
    const WhosOnFirstRuleSet rules = RulesOf(2).WhosOnFirstRuleSet;
    FakeWords module;
    module.Words = {9, 3, 12, 8, 1, 14};  // the first display reads button 4, whose list begins 2, 6, 12, 8, 9
    for (int button = 0; button < 6; ++button) EXPECT_EQ(rules.ButtonPushed(module, button), button == 2);

    module.Active = false;
    EXPECT_FALSE(rules.ButtonPushed(module, 2));
    module.Active = true;
    module.Display = -1;
    EXPECT_FALSE(rules.ButtonPushed(module, 2));
}

TEST(RuleJudging, MemoryAsksWhatItsSentenceSays) {
    const MemoryRuleSet rules = RulesOf(1).MemoryRuleSet;
    const std::pair<const char*, int> cases[] = {{"second position", 1},
                                                 {"labeled \"4\"", 14},
                                                 {"position as you pressed in stage 1", 21},
                                                 {"label you pressed in stage 2", 32}};
    FakeMemory module;
    for (const auto& [words, answer] : cases) {
        std::vector<int> answers;
        for (module.Stage = 0; module.Stage < 5; ++module.Stage) {
            for (module.Digit = 1; module.Digit <= 4; ++module.Digit) {
                const std::string sentence = rules.RulesDictionary.at(module.Stage)[module.Digit - 1].GetSentence();
                if (sentence.find(words) != std::string::npos) answers.push_back(rules.GetSolutionIndex(module));
            }
        }
        EXPECT_THAT(answers, AllOf(Not(IsEmpty()), Each(answer))) << words;
    }

    module.Stage = 0;
    module.Digit = 3;
    for (int button = 0; button < 4; ++button) rules.ButtonPushed(module, button);
    EXPECT_EQ(module.Verdicts, "--+-");
}

TEST(RuleJudging, EachKnobPatternHasItsDirection) {
    using enum Direction;
    const NeedyKnobRuleSet rules = RulesOf(2).NeedyKnobRuleSet;
    FakeKnob module;
    std::vector<Direction> directions;
    for (const LEDConfiguration& leds : rules.LEDConfigurations) {
        module.Leds = leds;
        directions.push_back(rules.GetSolution(module));
    }
    EXPECT_THAT(directions, ElementsAre(Up, Up, Down, Down, Left, Left, Right, Right));
    EXPECT_THAT(rules.ToString(), StartsWith("Up Position:\nOXOXXX\nOOXOXX\n\n"));
}

}  // namespace
}  // namespace game
