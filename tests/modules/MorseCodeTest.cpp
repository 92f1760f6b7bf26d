#include "modules/morse/MorseCodeComponent.h"
#include "modules/parts/KeypadButton.h"
#include "rules/RuleManager.h"
#include "rules/sets/MorseCodeRuleSet.h"
#include "support/BombTest.h"

using namespace game;

namespace {

class MorseCodeTest : public BombTest {
protected:
    MorseCodeTest() { Setting.NumStrikes = 0; }

    MorseCodeComponent& Morse() const { return Module<MorseCodeComponent>(); }
    static auto Rules() { return RuleManager::Instance().MorseCodeRuleSet(); }
    bool IsLit() const { return Morse().LEDLit->IsActiveSelf(); }

    /// Waits for the lamp to change, and answers after how many units it did.
    int UnitsUntilChange() const {
        const double start = engine::Time::Now();
        const bool wasLit = IsLit();
        EXPECT_TRUE(RunUntil([&] { return IsLit() != wasLit; }, 5));
        const double units = (engine::Time::Now() - start) / 0.45;
        EXPECT_NEAR(units, std::round(units), 0.1);
        return std::lround(units);
    }

    std::u32string ReadWord() const {
        const auto rules = Rules();
        std::u32string word;
        for (int gap = 0; gap != 7 && word.size() < 10;) {
            std::vector<SignalEnum> signals;
            do {
                signals.push_back(UnitsUntilChange() == 3 ? SignalEnum::Dash : SignalEnum::Dot);
                gap = UnitsUntilChange();
            } while (gap == 1);
            for (const auto& [letter, code] : rules->SignalDict)
                if (code == signals) word += letter;
        }
        return word;
    }
};

TEST_F(MorseCodeTest, OnlyTheFrequencyOfTheBlinkedWordPasses) {
    for (const int manual : {1, 2}) {
        ManualSeed = manual;
        Build({ComponentTypeEnum::Morse}, manual + 10);
        const auto rules = Rules();
        const std::u32string word = ReadWord();
        EXPECT_EQ(ReadWord(), word);

        for (const auto& [frequency, term] : rules->FrequencyTermMap) {
            EXPECT_EQ(Morse().DisplayText->Content, fmt::format("3.{}", frequency));
            const int passesBefore = Passes;
            Press(Morse().TransmitButton->Owner());
            EXPECT_EQ(Passes - passesBefore, MorseCodeRuleSet::WordOf(term) == word);
            Press(Morse().UpButton->Owner());
        }
        EXPECT_EQ(Passes, 1);
        EXPECT_EQ(Strikes, 15);
        EXPECT_FALSE(RunUntil([this] { return IsLit(); }, 5));
    }
}

TEST_F(MorseCodeTest, TuningStopsAtBothEndsAndTheNeedleFollows) {
    BuildInactive({ComponentTypeEnum::Morse});
    const std::vector<int> frequencies = Rules()->ValidFrequencies;
    for (const auto& [key, end] :
         {std::pair{Morse().UpButton, frequencies.back()}, {Morse().DownButton, frequencies.front()}}) {
        for (int i = 0; i < 20; ++i) Press(key->Owner());
        EXPECT_EQ(Morse().CurrentFrequency(), end);
        RunSeconds(2);
        EXPECT_NEAR(Morse().Owner().Find("FreqMarker")->LocalPosition().x, (end - 550) / 50.0 * 0.072, 1e-5);
    }
    EXPECT_FALSE(Morse().DisplayText->IsEnabled() || IsLit());
}

TEST_F(MorseCodeTest, DrawsOnceBeforeItsFirstFrame) {
    const auto before = engine::Random::Logic().Draws();
    auto& morse = *engine::Instantiate(engine::Templates::Get("modules/Morse")).GetComponent<MorseCodeComponent>();
    EXPECT_EQ(engine::Random::Logic().Draws(), before);
    RunFrames();
    morse.Activate();
    RunSeconds(1);
    EXPECT_EQ(engine::Random::Logic().Draws(), before + 1);
}

}  // namespace
