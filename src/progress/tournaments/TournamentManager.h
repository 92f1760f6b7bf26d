#pragma once

#include "progress/tournaments/Tournament.h"

namespace game {

/// Reads the organiser's file at start-up, and holds the tournament that it asks for. Nothing of that is saved.
class TournamentManager {
public:
    static constexpr const char* TOURNAMENT_SETTINGS_PATH = "tournamentSettings.xml";

    static TournamentManager& Instance();
    static bool AreSettingsValid(const TournamentSettings& settings) { return settings.FindFault().empty(); }
    /// They start no tournament.
    static TournamentSettings CreateDefaultSettings();

    bool StartsWithGame = true;  ///< off in a run that began with a round of its own, which is no team's turn
    bool IsActive = false;       ///< the settings have started a tournament, now or earlier in this run
    std::unique_ptr<Tournament> CurrentTournament;

    /// Reads the file again each time. Enabled settings replace a running tournament; others leave it alone.
    void Initialize();
    bool Initialized() const { return initialized; }
    bool IsRunningTournament() const { return IsActive && CurrentTournament; }

    void StartTournament(std::unique_ptr<Tournament> tournament);
    /// Once for each tournament from the file: tells the organiser what it asks for in vain. The mods must be loaded.
    void CheckMissions();
    void RecordGameResult(std::shared_ptr<const GameRecord> record) const;
    std::string ToString() const;

private:
    void LoadTournamentSettings();
    void LoadFromWorkingFolder();
    void TakeSettings(TournamentSettings settings);

    bool initialized = false;
    bool isCheckDue = false;
};

}  // namespace game
