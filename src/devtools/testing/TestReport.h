#pragma once

#include <boost/describe/enum.hpp>
#include <deque>
#include <string>

namespace game {

/// How one case of a test fixture went.
struct TestReport {
    enum class ResultEnum { Passed, Skipped, Error, Failure };
    BOOST_DESCRIBE_NESTED_ENUM(ResultEnum, Passed, Skipped, Error, Failure)

    std::string Name;
    std::string ClassName;
    float Duration = 0;  ///< seconds on the wall clock
    ResultEnum Result = ResultEnum::Passed;
    std::string ErrorMessage;
    std::string ErrorType;
    std::string SystemOutLog;
    std::string SystemErrorLog;
};

/// The cases of one cycle, in the order in which they were started.
struct TestSuiteReport {
    std::string Name;
    std::deque<TestReport> TestReports;

    int NumTests() const { return static_cast<int>(TestReports.size()); }
    int NumErrors() const { return Count(TestReport::ResultEnum::Error); }
    int NumFailures() const { return Count(TestReport::ResultEnum::Failure); }
    int NumSkipped() const { return Count(TestReport::ResultEnum::Skipped); }
    int Count(TestReport::ResultEnum result) const;
    float Time() const;
};

}  // namespace game
