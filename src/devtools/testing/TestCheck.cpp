#include "devtools/testing/TestCheck.h"

#include <fmt/format.h>

#include "devtools/testing/TestManager.h"
#include "engine/data/Enums.h"
#include "progress/RecordManager.h"

namespace game {
namespace {

GameRecord CurrentRecord() {
    const auto record = RecordManager::Instance().GetCurrentRecord();
    if (!record) throw std::logic_error("No round has been played that could be checked");
    return *record;
}

}  // namespace

void TestCheck::RoundResult(const std::vector<GameResultEnum>& expectedResults) {
    const GameResultEnum actual = CurrentRecord().Result;
    if (std::ranges::count(expectedResults, actual)) return;
    std::string expected;
    for (const GameResultEnum result : expectedResults) expected += engine::NameOf(result) + ", ";
    TestManager::FailCurrentCase(
        fmt::format("RoundResult check failed. Expected: {0} Actual: {1}", expected, engine::NameOf(actual)));
}

void TestCheck::NumStrikes(int expectedNumStrikes) {
    const int actual = CurrentRecord().GetStrikeCount();
    if (actual == expectedNumStrikes) return;
    TestManager::FailCurrentCase(
        fmt::format("NumStrikes check failed. Expected: {0} Actual: {1}", expectedNumStrikes, actual));
}

}  // namespace game
