#pragma once

#include "progress/tournaments/TournamentManager.h"

/// Starts a tournament as its file would. The default has two teams and three rounds in snake order.
inline game::Tournament& HoldTournament(
    game::TournamentSettings settings = game::TournamentManager::CreateDefaultSettings()) {
    game::TournamentManager& manager = game::TournamentManager::Instance();
    manager.IsActive = true;
    manager.CurrentTournament.reset();
    manager.StartTournament(std::make_unique<game::Tournament>(std::move(settings)));
    return *manager.CurrentTournament;
}
