#pragma once

#include <boost/describe/enum.hpp>
#include <filesystem>
#include <string>

#include "engine/scene/Event.h"

namespace game {

struct SaveProblem {
    enum class Kind {
        SetAside,    ///< damaged, and kept under another name
        Unreadable,  ///< damaged, and left where it is
        NotSaved,
        InUse,       ///< another game has the data folder
        WorksAgain,  ///< that game has ended, or the folder has turned up
    };
    BOOST_DESCRIBE_NESTED_ENUM(Kind, SetAside, Unreadable, NotSaved, InUse, WorksAgain)

    Kind Is;
    std::filesystem::path File;
    std::string Reason;
};

/// Tells the player what went wrong with their files. It goes to the console and not through a logger, since a release
/// run has those switched off. A file that keeps failing to save is told of once.
class SaveProblems {
public:
    static inline engine::Event<void(const SaveProblem&)> OnProblem;

    static void Report(const SaveProblem& problem);
    static void NoteSaved(const std::filesystem::path& file);
};

}  // namespace game
