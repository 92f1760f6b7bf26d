#include "progress/tournaments/TournamentRound.h"

#include <limits>

#include "engine/data/Enums.h"
#include "engine/data/TypeOf.h"
#include "engine/log/Logger.h"
#include "engine/time/Random.h"
#include "progress/GameRecord.h"
#include "progress/tournaments/Tournament.h"
#include "progress/tournaments/TournamentUtil.h"

namespace game {
namespace {

const engine::Logger tournamentRoundLog("Assets.Scripts.Tournaments.TournamentRound");

int DrawSeed() {
    return engine::Random::Logic().Range(std::numeric_limits<int>::min(), std::numeric_limits<int>::max());
}

std::string StoryOf(const GameRecord* record) {
    if (!record) return "Not Yet Played";
    if (record->Result != GameResultEnum::Defused) return "Exploded";
    return fmt::format("Defused: {0}s", static_cast<int>(record->TimeRemaining()));
}

}  // namespace

TournamentRound::TournamentRound(std::string missionID, const Tournament& tournament)
    : MissionID(std::move(missionID)) {
    using enum TournamentSettings::SeedStyleEnum;
    const TournamentSettings& settings = tournament.Settings;
    const int drawn = DrawSeed();
    const int common = settings.SeedStyle == UseFixed ? settings.FixedSeed : drawn;
    for (const TournamentTeam& team : tournament.Teams) {
        Seeds[&team] = settings.SeedStyle == GenerateDifferent ? DrawSeed() : common;
        Results[&team] = nullptr;
    }
}

void TournamentRound::Start(std::deque<const TournamentTeam*> teams) {
    Expect(TournamentRoundStateEnum::NotStarted, "Start");
    State = TournamentRoundStateEnum::InProgress;
    CurrentTeam = nullptr;
    turnOrder = std::move(teams);
    NextTurn();
}

void TournamentRound::NextTurn() {
    Expect(TournamentRoundStateEnum::InProgress, "NextTurn");
    if (turnOrder.empty()) return FinishRound();
    CurrentTeam = turnOrder.front();
    turnOrder.pop_front();
}

void TournamentRound::FinishRound() {
    Expect(TournamentRoundStateEnum::InProgress, "FinishRound");
    State = TournamentRoundStateEnum::Complete;
    CurrentTeam = nullptr;
    for (const auto& [team, record] : Results)
        if (!record)
            tournamentRoundLog.Error("FinishRound called but no GameRecord found for Team \"{0}\"", team->Name);
}

void TournamentRound::Expect(TournamentRoundStateEnum expected, const char* operation) const {
    if (State != expected)
        tournamentRoundLog.Error("{0}() called, but state is {1}!", operation, engine::NameOf(State));
}

void TournamentRound::RecordGameResult(std::shared_ptr<const GameRecord> record) {
    if (State == TournamentRoundStateEnum::InProgress && CurrentTeam)
        Results[CurrentTeam] = std::move(record);
    else
        tournamentRoundLog.Error("RecordGameResult() called, but state is {0}! Ignoring result.",
                                 engine::NameOf(State));
}

int TournamentRound::GetSeed() const {
    if (const auto seed = Seeds.find(CurrentTeam); seed != Seeds.end()) return seed->second;
    tournamentRoundLog.Error("No seed found for Team \"{0}\". Using default seed of 0.",
                             CurrentTeam ? CurrentTeam->Name : "");
    return 0;
}

const GameRecord* TournamentRound::ResultOf(const TournamentTeam& team) const {
    const auto result = Results.find(&team);
    return result == Results.end() ? nullptr : result->second.get();
}

int TournamentRound::GetScore(const TournamentTeam& team) const {
    return TournamentUtil::GetScore(ResultOf(team));
}

std::string TournamentRound::GetScoreboardString(const TournamentTeam& team) const {
    return TournamentUtil::GetScoreboardStringFromRecord(ResultOf(team));
}

std::string TournamentRound::ToString() const {
    std::string text =
        fmt::format("TournamentRound: MissionID: [{0}] State: [{1}]\n", MissionID, engine::NameOf(State));
    for (const auto& [team, record] : Results)
        text += fmt::format("Team \"{0}\" (Seed: {1}): {2}\n", team->Name, Seeds.at(team), StoryOf(record.get()));
    return text;
}

}  // namespace game
