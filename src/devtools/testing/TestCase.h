#pragma once

#include <any>
#include <string>

namespace game {

/// One case of a fixture: a described method, with an argument or none.
struct TestCase {
    std::string MethodName;
    std::any Arg;
    std::string ArgText = "None";  ///< for the log and the overlay
};

}  // namespace game
