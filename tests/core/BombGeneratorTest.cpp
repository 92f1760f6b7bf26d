#include "app/BombDescription.h"
#include "core/CoreTest.h"
#include "core/generation/BombComponentBacking.h"
#include "core/generation/BombFace.h"
#include "core/interaction/Selectable.h"
#include "engine/Application.h"
#include "mods/api/JxBomb.h"
#include "platform/objects/ObjectPool.h"
#include "rules/Lists.h"
#include "rules/SeededRandom.h"
#include "support/RunProgram.h"

namespace game {
namespace {

using testing::HasSubstr;
using Names = std::vector<std::string>;

class BombGeneratorTest : public CoreTest {
protected:
    Names NamesOn(int face) const {
        Names names;
        for (const auto& occupant : Bomb->Faces[face]->Occupants) names.push_back(occupant->Name);
        return names;
    }
    int Count(const std::string& name, int face) const { return std::ranges::count(NamesOn(face), name); }
};

/// Two faces of six slots, and a pool of three modules from the kinds A, B and C, draw by draw.
std::array<Names, 2> WorkedExample(int seed) {
    SeededRandom rand(seed);
    std::array<Names, 2> faces{Names(6, "Cover"), Names(6, "Cover")};
    std::array<std::vector<int>, 2> free{{{0, 1, 2, 3, 4, 5}, {0, 1, 2, 3, 4, 5}}};
    const auto place = [&](int face, const std::string& name) {
        faces[face][TakeAt(free[face], rand.Next(0, free[face].size()))] = name;
    };

    const int timerFace = rand.Next(0, 2);
    rand.Next(0, 6);
    place(timerFace, "Timer");

    std::array weights{1.0f, 1.0f, 1.0f};
    Names kinds;
    for (int i = 0; i < 3; ++i) {
        const double point = (weights[0] + weights[1] + weights[2]) * rand.NextDouble();
        const int kind = point < weights[0] ? 0 : point - weights[0] < weights[1] ? 1 : 2;
        weights[kind] *= 0.2f;
        kinds.emplace_back(1, 'A' + kind);
    }
    for (const std::string& kind : kinds) place(rand.Next(0, 2), kind);
    return faces;
}

TEST_F(BombGeneratorTest, DrawsInTheOrderThatSeedsRelyOn) {
    for (const char* kind : {"A", "B", "C"}) AddKind(kind);
    AddPool(3, {"A", "B", "C"});
    for (int seed = 0; seed < 40; ++seed) {
        Build({}, seed);
        EXPECT_EQ((std::array{NamesOn(0), NamesOn(1)}), WorkedExample(seed)) << seed;
    }
}

TEST_F(BombGeneratorTest, PutsModulesInTheirSlotsAndIntoTheSelectableTree) {
    AddKind("Deep", "BombComponent", R"(, "RequiresDeepBackingGeometry": true)");
    AddPool(20, {"Deep"});
    Build({});
    EXPECT_EQ(Bomb->GetMaxModules(), 11);
    EXPECT_EQ(Bomb->GetSolvableComponentCount(), 11);
    for (const auto& face : Bomb->Faces) {
        for (int slot = 0; slot < 6; ++slot) {
            const engine::GameObject& module = *face->Occupants[slot];
            const auto* selectable = module.GetComponent<Selectable>();
            EXPECT_EQ(module.Parent(), Bomb->visualTransform);
            EXPECT_LT(distance(module.Position(), face->Anchors[slot]->Position()), 1e-5f);
            EXPECT_GT(dot(module.Up(), module.Position()), 0) << "faces outwards";
            EXPECT_FLOAT_EQ(module.WorldScale().x, 0.74f);
            EXPECT_EQ(face->Backings[slot]->BackingDeep->IsActiveSelf(), module.Name == "Deep");
            EXPECT_EQ(face->GetComponent<Selectable>()->GetChild(slot % 3, slot / 3), selectable);
            // Seen from the player, whose right is the module's, columns run to the right and rows down.
            EXPECT_NEAR(dot(module.Right(), module.Position()), (slot % 3 - 1) * 0.22f * 0.74f, 1e-4f);
            EXPECT_EQ(dot(module.Forward(), module.Position()) > 0, slot < 3);
        }
    }
}

TEST_F(BombGeneratorTest, FrontFaceOnlyCoversTheRear) {
    AddKind("A");
    AddPool(7, {"A"});
    Setting.FrontFaceOnly = true;
    Build({});
    EXPECT_EQ(Count("A", 0), 5);
    EXPECT_EQ(Count("Cover", 1), 6);
    EXPECT_EQ(Bomb->GetComponent<Selectable>()->Children.size(), 1u);
}

TEST_F(BombGeneratorTest, ModulesThatNeedTheTimerGetItsFaceFirst) {
    AddKind("Any");
    AddKind("Timed", "BombComponent", R"(, "RequiresTimerVisibility": true)");
    AddPool(4, {"Any"});
    AddPool(6, {"Timed"});
    for (int seed = 0; seed < 8; ++seed) {
        Build({}, seed);
        const int timerFace = Count("Timer", 1);
        EXPECT_EQ(Count("Timed", timerFace), 5);
        EXPECT_EQ(Count("Timed", 1 - timerFace), 1);
    }
}

TEST_F(BombGeneratorTest, BuildsOnPastUnknownKindsSecondTemplatesAndAMissingTimerSlot) {
    AddPool(2, {"Unknown"});
    AddPool(1, {"Unknown", "A"});
    AddKind("A");
    AddKind("A", "NeedyComponent");
    Generator->BombTemplateOverride = &engine::Templates::Parse(R"({ "use": "bomb/Case", "parts": {
        "Front": { "components": [{ "type": "BombFace", "TimerAnchors": ["/Visual"] }] },
        "Rear": { "components": [{ "type": "BombFace", "TimerAnchors": ["/Visual"] }] } } })");
    Build({});
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(HasSubstr("No slot for the timer"), HasSubstr("\"Unknown\""),
                                                   HasSubstr("Skipping the pool"), HasSubstr("\"Unknown\"")));
    EXPECT_EQ(Bomb->GetSolvableComponentCount(), 1);
    EXPECT_EQ(Bomb->GetTimer(), nullptr);
    EXPECT_EQ(Bomb->BombComponents.size(), 12u);
    for (int i = 0; i < 5; ++i) Strike("A");
    EXPECT_FALSE(Bomb->HasDetonated());
}

TEST_F(BombGeneratorTest, TakesACaseFromThePoolOrTheRoomOnlyIfItHasSlotsForAllModules) {
    engine::GameObject* small = &engine::Templates::Parse(R"({ "name": "Small", "use": "bomb/Case",
        "components": [{ "type": "JxBombFace", "Anchors": [".", "."] }, { "type": "JxBomb", "Faces": ["."] }] })");
    Generator->BombTemplatePool->Objects = {small};
    AddModule("A");
    EXPECT_EQ(Build({}).Name(), "Small");
    AddModule("B");
    EXPECT_EQ(Build({}).Name(), "Bomb");
    Generator->BombTemplateOverride = small;
    EXPECT_EQ(Build({}).Name(), "Bomb");
    AddPool(10, {"A"});
    EXPECT_EQ(Build({}).Name(), "Small") << "the pool has no case for twelve either";
}

TEST_F(BombGeneratorTest, ASeedGivesOneBombAtAnyFrameRateAndInAnotherProcess) {
    const ProgramResult program = RunProgram("vantorel --headless --describe-bomb --seed 42 --modules 11");
    EXPECT_EQ(program.ExitCode, 0);
    EXPECT_THAT(program.Output, testing::ContainsRegex(R"(SerialNumber \{"serial":"[A-Z0-9]{6}"\})"));

    Setting.ComponentPools = {{.Count = 11, .SpecialComponentType = SpecialComponentTypeEnum::ALL_SOLVABLE}};
    std::vector<std::int64_t> draws;
    for (const int framesPerSecond : {30, 144}) {
        Build({}, 42);
        for (int frame = 0; frame < 3 * framesPerSecond; ++frame) engine::Application::RunFrame(1.0f / framesPerSecond);
        EXPECT_THAT(program.Output, testing::EndsWith(BombDescription::Of(*Bomb)));
        draws.push_back(engine::Random::Logic().Draws());
    }
    EXPECT_EQ(draws[0], draws[1]);
}

}  // namespace
}  // namespace game
