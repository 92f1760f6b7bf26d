#include "menus/tournaments/ScoreTable.h"

#include "engine/Engine.h"
#include "menus/tournaments/ScoreTableRow.h"
#include "progress/tournaments/Tournament.h"

namespace game {

ENGINE_REGISTER(ScoreTable);

void ScoreTable::UpdateTable(const Tournament& tournament) {
    Setup(tournament);
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const TournamentTeam& team = tournament.Teams[i];
        std::vector<std::string> marks;
        for (const TournamentRound& round : tournament.Rounds) marks.push_back(round.GetScoreboardString(team));
        rows[i]->SetData(team.Name, marks, std::to_string(tournament.GetScore(team)));
    }
}

void ScoreTable::Setup(const Tournament& tournament) {
    if (headerRow) engine::Destroy(&headerRow->Owner());
    for (const ScoreTableRow* row : rows) engine::Destroy(&row->Owner());

    const int numRounds = static_cast<int>(tournament.Rounds.size());
    headerRow = &CreateRow();
    headerRow->ConfigureAsHeader(numRounds);
    float depth = headerRow->PlaceBelow(0);
    rows.resize(tournament.Teams.size());
    for (engine::Ptr<ScoreTableRow>& row : rows) {
        row = &CreateRow();
        row->Configure(numRounds);
        depth += row->PlaceBelow(depth);
    }
}

ScoreTableRow& ScoreTable::CreateRow() const {
    return engine::Instantiate(*RowTemplate, &Owner());
}

}  // namespace game
