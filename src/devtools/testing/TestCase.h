#pragma once

#include <any>
#include <string>

namespace game {

/// One case of a fixture: a described method, with an argument or none.
struct TestCase {
    std::string MethodName;
    std::any Arg;
    std::string ArgText = "None";

    /// For the log and the overlay. Mission data describe themselves, since their seed comes to be known on the way.
    std::string DescribeArg() const;
};

}  // namespace game
