#pragma once

#include <fmt/ranges.h>

#include "progress/tournaments/TournamentManager.h"

/// What an organiser writes for these missions and teams. One mission is the tie-breaker too.
inline std::string TournamentFile(const std::vector<std::string>& missions, const std::vector<std::string>& teams) {
    const auto list = [](const std::vector<std::string>& entries) {
        return fmt::format("<string>{}</string>", fmt::join(entries, "</string><string>"));
    };
    return fmt::format(
        "<TournamentSettings><Enabled>true</Enabled><Name>Cup</Name><Teams>{}</Teams><MissionIDs>{}</MissionIDs>"
        "<TieBreakerMissionID>{}</TieBreakerMissionID></TournamentSettings>",
        list(teams), list(missions), missions.front());
}

/// Starts a tournament as its file would. The default has two teams and three rounds in snake order.
inline game::Tournament& HoldTournament(
    game::TournamentSettings settings = game::TournamentManager::CreateDefaultSettings()) {
    game::TournamentManager& manager = game::TournamentManager::Instance();
    manager.IsActive = true;
    manager.CurrentTournament.reset();
    manager.StartTournament(std::make_unique<game::Tournament>(std::move(settings)));
    return *manager.CurrentTournament;
}
