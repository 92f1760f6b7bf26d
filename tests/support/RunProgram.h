#pragma once

#include <string>

struct ProgramResult {
    int ExitCode;
    std::string Output;  ///< both streams
};

/// Runs a command line whose first word is one of the programs that were built beside the tests.
ProgramResult RunProgram(const std::string& commandLine);
