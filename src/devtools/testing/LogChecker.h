#pragma once

#include <memory>
#include <string>
#include <vector>

namespace game {

namespace appenders {
class SaveOnRequestAppender;
}

/// Keeps every line that the program logs in memory, for the test report, also when logging is set up anew.
class LogChecker {
public:
    LogChecker();
    LogChecker(const LogChecker&) = delete;
    LogChecker& operator=(const LogChecker&) = delete;
    ~LogChecker();

    /// Oldest first.
    std::vector<std::string> Messages() const;
    void Clear();

private:
    void Setup();

    std::shared_ptr<appenders::SaveOnRequestAppender> memoryAppender;
};

}  // namespace game
