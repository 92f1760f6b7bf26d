#include "platform/files/SaveProblemNotice.h"

#include "engine/ui/Label.h"
#include "support/GameTest.h"

using namespace game;
using testing::HasSubstr;

namespace {

using SaveNotice = GameTest;

std::string Shown() {
    const auto* label = engine::World::FindComponent<engine::Label>();
    return label ? label->Content : "";
}

TEST_F(SaveNotice, TellsOfEachProblemInTurnAndGoes) {
    SaveProblemNotice::Show({SaveProblem::Kind::SetAside, "/saves/stats.xml"});
    SaveProblemNotice::Show({SaveProblem::Kind::NotSaved, "/saves/records.xml"});
    SaveProblemNotice::Show({SaveProblem::Kind::NotSaved, "/saves/progression.xml"});
    RunSeconds(1);
    EXPECT_THAT(Shown(), HasSubstr("damaged: stats.xml"));
    RunSeconds(7);
    EXPECT_THAT(Shown(), HasSubstr("could not be saved"));
    RunSeconds(7);
    EXPECT_EQ(Shown(), "");
}

}  // namespace
