#include "core/interaction/Selectable.h"
#include "engine/audio/Audio.h"
#include "engine/render/Renderer.h"
#include "modules/parts/AbstractWire.h"
#include "modules/parts/ToneGenerator.h"
#include "support/BombTest.h"

using namespace game;
using enum ComponentTypeEnum;

namespace {

struct Feedback {
    ComponentTypeEnum Kind;
    int FewestParts;
    std::string Sound;  ///< of all that is no wire; none for a tone
};

/// Every part of every module is heard and seen to answer in the frame of its press.
struct FeedbackTest : BombTest, testing::WithParamInterface<Feedback> {
    /// The parts of a fresh module that is ready to be worked.
    std::vector<Selectable*> BuildParts() {
        Setting.NumStrikes = 0;
        Setting.TimeBeforeNeedyActivation = 0;
        Build({GetParam().Kind});
        RunSeconds(1.6f);
        engine::Audio::StopAll();

        const auto& modules = Bomb->BombComponents;
        module = *std::ranges::find(modules, GetParam().Kind, [](const auto& other) { return other->ComponentType; });
        std::vector<Selectable*> parts;
        for (Selectable* part : module->GetComponent<Selectable>()->Children)
            if (part) parts.push_back(part);
        return parts;
    }

    bool IsHeard(const Selectable& part) const {
        if (part.GetComponent<AbstractWire>()) return engine::Audio::CountVoices("snip") == 1;
        if (GetParam().Sound.empty()) return module->GetComponent<ToneGenerator>()->Frequency() > 0;
        return engine::Audio::CountVoices(GetParam().Sound) == 1;
    }

    /// What shows of the part, and where.
    static auto LookOf(const Selectable& part) {
        std::vector<std::tuple<const engine::Renderer*, engine::Vec3, engine::Quat>> look;
        for (const auto* renderer : part.GetComponentsInChildren<engine::Renderer>())
            look.emplace_back(renderer, renderer->Owner().LocalPosition(), renderer->Owner().LocalRotation());
        return look;
    }

    engine::Ptr<BombComponent> module;
};

TEST_P(FeedbackTest, EveryPartSoundsAndMovesAtOnce) {
    const int count = std::ssize(BuildParts());
    ASSERT_GE(count, GetParam().FewestParts);
    for (int index = 0; index < count; ++index) {
        const Selectable& part = *BuildParts().at(index);
        SCOPED_TRACE(part.Name());
        const auto before = LookOf(part);
        Hold(part.Owner());
        EXPECT_TRUE(IsHeard(part));
        RunFrames();
        EXPECT_TRUE(LookOf(part) != before);
    }
}

INSTANTIATE_TEST_SUITE_P(Modules, FeedbackTest,
                         testing::ValuesIn<std::vector<Feedback>>({
                             {Wires, 3, ""},
                             {BigButton, 1, "bb-press-in"},
                             {Keypad, 4, "press-in"},
                             {Simon, 4, ""},
                             {Venn, 4, ""},
                             {WhosOnFirst, 6, "press-in"},
                             {Memory, 4, "press-in"},
                             {Morse, 3, "press-in"},
                             {Password, 11, "press-in"},
                             {WireSequence, 3, "press-in"},
                             {Maze, 4, "press-in"},
                             {NeedyVentGas, 2, "press-in"},
                             {NeedyCapacitor, 1, "press-in"},
                             {NeedyKnob, 1, "press-in"},
                         }),
                         [](const auto& row) { return engine::NameOf(row.param.Kind); });

}  // namespace
