#pragma once

#include <string>
#include <vector>

namespace game {

/// What `vantorel` does between its command line and its exit code.
class Program {
public:
    static int Run(const std::vector<std::string>& arguments);
};

}  // namespace game
