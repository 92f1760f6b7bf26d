/*
 * Drives the shared tournament manager by hand: one call puts a tournament built from the settings
 * in place, a second starts it, and the fake turns then feed it invented results. Each of these
 * ends in ShowChange, which refreshes the whiteboard and logs the manager's text, while OnStep
 * copies the same text to the label. The calls must come in that order, since a turn is refused
 * unless the tournament is in progress.
 */
#include "engine/Engine.h"
#include "engine/log/Console.h"
#include "engine/ui/Label.h"
#include "menus/tournaments/TournamentWhiteboard.h"
#include "progress/GameRecord.h"
#include "progress/missions/MissionManager.h"
#include "progress/tournaments/TournamentManager.h"

namespace game {

/// Takes a tournament through made-up turns, to see what the whiteboard and the scoring make of them.
class TournamentTester : public engine::Component {
public:
    game::TournamentSettings TournamentSettings;
    engine::Ptr<engine::Label> Display;

    void SetTournament() {
        Manager().CurrentTournament = std::make_unique<Tournament>(TournamentSettings);
        Manager().IsActive = true;  // the whiteboard shows no other
        ShowChange();
    }

    void StartTournament() {
        if (!Manager().CurrentTournament) return;
        Manager().CurrentTournament->Start();
        ShowChange();
    }

    void FakeTurnDefuse() { FakeTurn(GameResultEnum::Defused); }
    void FakeTurnExplode() { FakeTurn(GameResultEnum::ExplodedDueToStrikes); }

private:
    static TournamentManager& Manager() { return TournamentManager::Instance(); }

    void OnCreated() override {
        MissionManager::Instance().Initialize();
        Manager().Initialize();
        whiteboard = engine::World::FindComponent<TournamentWhiteboard>();
    }

    void OnStep() override { Display->Content = Manager().ToString(); }

    void FakeTurn(GameResultEnum result) const {
        Tournament* tournament = Manager().CurrentTournament.get();
        // The pointer is tested first because the state is read through it. A tournament that is
        // set but not started is turned away as well.
        if (!tournament || tournament->State != Tournament::TournamentStateEnum::InProgress)
            return engine::Console::Warning("No tournament is in progress: run SetTournament and StartTournament.");
        const auto seconds = static_cast<float>(engine::Random::Logic().Range(0, 300));
        // The result goes in before StartNextTurn, while the turn that it belongs to is still the
        // current one. Swapping the two would record it against the turn that follows.
        Manager().RecordGameResult(std::make_shared<GameRecord>(
            GameRecord{.Result = result, .MissionID = MissionManager::FIRST_MISSION_ID, .TimeElapsed = seconds}));
        tournament->StartNextTurn();
        ShowChange();
    }

    void ShowChange() const {
        whiteboard->UpdateState();
        engine::Console::Log(Manager().ToString());
    }

    engine::Ptr<TournamentWhiteboard> whiteboard;

    BOOST_DESCRIBE_CLASS(TournamentTester, (engine::Component),
                         (TournamentSettings, Display, SetTournament, StartTournament, FakeTurnDefuse, FakeTurnExplode),
                         (), ())
};

ENGINE_REGISTER(TournamentTester);

}  // namespace game
