#include "platform/files/SaveProblems.h"

#include <fmt/format.h>

#include <set>

#include "engine/log/Console.h"

namespace game {
namespace {

std::set<std::filesystem::path> failing;

std::string Words(const SaveProblem& problem) {
    const std::string file = fmt::format("\"{}\" ({})", problem.File.string(), problem.Reason);
    switch (problem.Is) {
        case SaveProblem::Kind::SetAside:
            return "Could not read " + file +
                   ". The file is kept with the ending .bad, and the game goes on without it.";
        case SaveProblem::Kind::Unreadable: return "Could not read " + file + ". The game goes on without it.";
        case SaveProblem::Kind::InUse:
            return fmt::format("Another game is running on \"{}\". This one plays without saving until that has ended.",
                               problem.File.string());
        case SaveProblem::Kind::WorksAgain: return fmt::format("Saving to \"{}\" works again.", problem.File.string());
        case SaveProblem::Kind::NotSaved: break;
    }
    return "Could not save " + file + ". You can play on, but nothing new is kept until the folder can be written.";
}

}  // namespace

void SaveProblems::Report(const SaveProblem& problem) {
    if (problem.Is == SaveProblem::Kind::NotSaved && !failing.insert(problem.File).second) return;
    engine::Console::Warning(Words(problem));
    OnProblem(problem);
}

void SaveProblems::NoteSaved(const std::filesystem::path& file) {
    failing.erase(file);
}

}  // namespace game
