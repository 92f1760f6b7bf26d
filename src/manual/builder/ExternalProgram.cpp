#include "manual/builder/ExternalProgram.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <system_error>
#include <utility>

namespace game {

ExternalProgram::ExternalProgram(std::vector<std::string> arguments, std::vector<std::string> variables)
    : name(arguments.at(0)) {
    std::vector<char*> list;
    for (std::string& argument : arguments) list.push_back(argument.data());
    list.push_back(nullptr);
    std::vector<char*> environment;
    for (std::string& variable : variables) environment.push_back(variable.data());
    for (char** variable = environ; *variable; ++variable) environment.push_back(*variable);
    environment.push_back(nullptr);
    if (const int error = posix_spawnp(&process, list[0], nullptr, nullptr, list.data(), environment.data()))
        throw std::system_error(error, std::generic_category(), "Could not start " + name);
}

ExternalProgram::~ExternalProgram() {
    if (process) Wait();
}

void ExternalProgram::Finish() {
    if (!Wait()) throw std::runtime_error(name + " failed");
}

bool ExternalProgram::Wait() {
    const pid_t awaited = std::exchange(process, 0);
    int status = 0;
    while (waitpid(awaited, &status, 0) < 0)
        if (errno != EINTR) return false;
    return WIFEXITED(status) && WEXITSTATUS(status) == 0;
}

}  // namespace game
