// The module, and the widget that its rules speak of.

#include <random>

#include "Key.h"
#include "engine/Engine.h"
#include "engine/text/Text.h"

namespace sample {

using engine::Ptr;

constexpr const char* TIDE_QUERY = "tide";
constexpr const char* HIGH_TIDE = R"({"tide":"high"})";
constexpr const char* LOW_TIDE = R"({"tide":"low"})";

/// The needle points one of four ways, and the manual says which key belongs to that. Three right keys solve it.
class Compass : public engine::Component {
public:
    Ptr<engine::GameObject> Needle;
    std::vector<Ptr<game::JxSelectable>> Keys;
    std::vector<Ptr<engine::GameObject>> Lamps;  ///< one for each right key that it takes

private:
    /// The key for north, east, south and west.
    using Table = std::array<int, 4>;

    // The game connects the API in `OnCreated`, so it answers from `OnStarted` on.
    void OnStarted() override {
        module = &NeedComponent<game::JxBombModule>();
        MakeRules(module->GetRuleGenerationSeed());
        module->OnActivate.Add([this] { Swing(); });
        for (int key = 0; key < std::ssize(Keys); ++key)
            WhenPressed(*Keys[key], NeedComponent<game::JxAudio>(), [this, key] { OnPressed(key); });
    }

    /// sources/page.py makes the same tables for the manual.
    void MakeRules(int seed) {
        std::minstd_rand numbers(seed);
        for (Table* table : {&atLowTide, &atHighTide}) {
            *table = {0, 1, 2, 3};
            for (int last = 3; last > 0; --last) std::swap((*table)[last], (*table)[numbers() % (last + 1)]);
        }
    }

    void OnPressed(int key) {
        if (lit == std::ssize(Lamps)) return;
        if (!heading || key != (IsHighTide() ? atHighTide : atLowTide)[*heading]) return module->HandleStrike();
        Lamps[lit++]->SetActive(true);
        if (lit == std::ssize(Lamps))
            module->HandlePass();
        else
            Swing();
    }

    bool IsHighTide() const {
        return std::ranges::count(NeedComponent<game::JxBombInfo>().QueryWidgets(TIDE_QUERY, ""), HIGH_TIDE) > 0;
    }

    /// Draws from the game's own stream, so that a bomb's seed repeats the puzzle.
    void Swing() {
        engine::Random& random = engine::Random::Logic();
        heading = (heading ? *heading + random.Range(1, 4) : random.Range(0, 4)) % 4;
        engine::Tween::CancelAll(*Needle);
        engine::Tween::RotateLocal(*Needle, engine::Euler(0, 90.0f * *heading, 0), 0.5f);
    }

    Ptr<game::JxBombModule> module;
    Table atLowTide, atHighTide;
    std::optional<int> heading;  ///< none until the lights come on
    int lit = 0;

    BOOST_DESCRIBE_CLASS(Compass, (engine::Component), (Needle, Keys, Lamps), (), ())
};
ENGINE_REGISTER(Compass);

/// Shows the tide, and tells it to whoever asks.
class TideGauge : public engine::Component {
public:
    Ptr<engine::Text> Reading;

private:
    void OnCreated() override {
        const bool isHigh = engine::Random::Logic().Range(0, 2) == 1;
        Reading->Content = isHigh ? "HIGH" : "LOW";
        NeedComponent<game::JxWidget>().OnQueryRequest.Add([isHigh](const std::string& key, const std::string&) {
            return std::string(key != TIDE_QUERY ? "" : isHigh ? HIGH_TIDE : LOW_TIDE);
        });
    }

    BOOST_DESCRIBE_CLASS(TideGauge, (engine::Component), (Reading), (), ())
};
ENGINE_REGISTER(TideGauge);

}  // namespace sample
