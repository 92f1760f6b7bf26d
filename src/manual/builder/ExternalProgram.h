#pragma once

#include <sys/types.h>

#include <string>
#include <vector>

namespace game {

/// Another program, running beside this one. No shell is involved: each argument arrives as it is given.
class ExternalProgram {
public:
    /// The first argument is the program, looked for on the search path. Throws when it cannot be started.
    /// The variables, "NAME=value", come before those of this program's environment.
    explicit ExternalProgram(std::vector<std::string> arguments, std::vector<std::string> variables = {});
    ExternalProgram(const ExternalProgram&) = delete;
    ~ExternalProgram();

    /// Waits for its end, once, and throws unless it succeeded.
    void Finish();

private:
    bool Wait();

    std::string name;
    pid_t process = 0;
};

}  // namespace game
