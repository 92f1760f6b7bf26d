#include "devtools/testing/TestCase.h"

#include <memory>

#include "devtools/testing/TestMissionData.h"

namespace game {

std::string TestCase::DescribeArg() const {
    const auto* missionData = std::any_cast<std::shared_ptr<TestMissionData>>(&Arg);
    return missionData ? (*missionData)->ToString() : ArgText;
}

}  // namespace game
