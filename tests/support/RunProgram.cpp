#include "support/RunProgram.h"

#include <fmt/format.h>
#include <sys/wait.h>

#include <cstdio>

#include "engine/data/Resources.h"

ProgramResult RunProgram(const std::string& commandLine) {
    const std::string folder = engine::Resources::ProgramFolder();
    std::FILE* pipe = popen(fmt::format("'{}'/{} 2>&1", folder, commandLine).c_str(), "r");
    std::string output;
    for (int character; (character = std::fgetc(pipe)) != EOF;) output += static_cast<char>(character);
    const int status = pclose(pipe);
    return {WIFEXITED(status) ? WEXITSTATUS(status) : -1, output};
}
