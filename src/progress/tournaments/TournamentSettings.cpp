/*
 * Turns a tournament's settings into text: the first fault that keeps it from being held, or a
 * summary of its values.
 */
#include "progress/tournaments/TournamentSettings.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "engine/data/Enums.h"
#include "engine/data/TypeOf.h"

namespace game {

// Each answer views a string literal, so it stays valid after the call.
std::string_view TournamentSettings::FindFault() const {
    const auto isEmpty = [](const std::string& entry) { return entry.empty(); };
    if (Name.empty()) return "<Name> is missing or empty";
    // Must stay ahead of the next check, which dereferences the optional list.
    if (!Teams || Teams->empty()) return "<Teams> names no team";
    if (std::ranges::any_of(*Teams, isEmpty)) return "one of the <Teams> has no name";
    if (MissionIDs.empty()) return "<MissionIDs> names no mission";
    if (std::ranges::any_of(MissionIDs, isEmpty)) return "one of the <MissionIDs> is empty";
    if (TieBreakerMissionID.empty()) return "<TieBreakerMissionID> is missing or empty";
    return {};
}

std::string TournamentSettings::ToString() const {
    // The seed follows its style only under UseFixed, as in "(Seed: 7)".
    return fmt::format(
        "Name: {0}\nTeams: {1}\nMissions: {2}\nTieBreaker: {3}\nTurn Order: {4}\nSeedStyle: {5} {6}\nPacingEvents: {7}",
        Name, Teams ? Teams->size() : 0, fmt::join(MissionIDs, ","), TieBreakerMissionID, engine::NameOf(TurnOrder),
        engine::NameOf(SeedStyle), SeedStyle == SeedStyleEnum::UseFixed ? fmt::format("(Seed: {0})", FixedSeed) : "",
        engine::NameOf(PacingEvents));
}

}  // namespace game
