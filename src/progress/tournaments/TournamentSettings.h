#pragma once

#include <boost/describe.hpp>
#include <optional>
#include <string>
#include <vector>

namespace game {

/// What an organiser writes into "tournamentSettings.xml". docs/tournaments.md has an example.
struct TournamentSettings {
    enum class TurnOrderEnum {
        Fixed,
        Snake,  ///< every second round runs backwards
    };
    enum class SeedStyleEnum {
        GenerateSame,       ///< a fresh bomb each round, the same for all teams
        GenerateDifferent,  ///< a fresh bomb each turn
        UseFixed,
    };
    enum class PacingEventsEnum { Default, ForceNone, ForceOneMinuteLeftOnly, ForceAll };
    BOOST_DESCRIBE_NESTED_ENUM(TurnOrderEnum, Fixed, Snake)
    BOOST_DESCRIBE_NESTED_ENUM(SeedStyleEnum, GenerateSame, GenerateDifferent, UseFixed)
    BOOST_DESCRIBE_NESTED_ENUM(PacingEventsEnum, Default, ForceNone, ForceOneMinuteLeftOnly, ForceAll)

    bool Enabled = false;
    std::string Name;
    std::optional<std::vector<std::string>> Teams;
    std::vector<std::string> MissionIDs;  ///< one for each round
    std::string TieBreakerMissionID;
    TurnOrderEnum TurnOrder = TurnOrderEnum::Fixed;
    SeedStyleEnum SeedStyle = SeedStyleEnum::GenerateSame;
    int FixedSeed = 0;
    PacingEventsEnum PacingEvents = PacingEventsEnum::ForceOneMinuteLeftOnly;

    /// Why no tournament can be held with them; empty when one can. Missions are not looked up.
    std::string_view FindFault() const;
    std::string ToString() const;

    BOOST_DESCRIBE_CLASS(TournamentSettings, (),
                         (Enabled, Name, Teams, MissionIDs, TieBreakerMissionID, TurnOrder, SeedStyle, FixedSeed,
                          PacingEvents),
                         (), ())
};

}  // namespace game
