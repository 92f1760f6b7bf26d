#include "devtools/testing/TestReport.h"

#include <algorithm>

namespace game {

int TestSuiteReport::Count(TestReport::ResultEnum result) const {
    return static_cast<int>(std::ranges::count(TestReports, result, &TestReport::Result));
}

float TestSuiteReport::Time() const {
    float sum = 0;
    for (const TestReport& report : TestReports) sum += report.Duration;
    return sum;
}

}  // namespace game
