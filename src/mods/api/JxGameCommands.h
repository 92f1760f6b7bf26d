#pragma once

#include "engine/scene/Component.h"
#include "mods/api/JxBomb.h"
#include "mods/api/JxMission.h"

namespace game {

/// The commands that a mod may give the game. Seeds travel as decimal text.
class JxGameCommands : public engine::Component {
public:
    using JxStartMissionCommand = engine::Event<void(const std::string& id, const std::string& seed)>;
    using JxStartCustomMissionCommand = engine::Event<void(const JxMission& mission, const std::string& seed)>;
    using JxCauseStrikeDelegate = engine::Event<void(const std::string& reason)>;
    using GetBombsDelegate = engine::Event<std::vector<JxBomb*>()>;
    using CreateBombDelegate =
        engine::Event<JxBomb*(const std::string& missionId, const JxGeneratorSetting* generatorSettings,
                              engine::GameObject* spawnPoint, const std::string& seed)>;
    using RemoveSolvedBombDelegate = engine::Event<bool(JxBomb* bomb)>;

    // Filled by the game.
    JxStartMissionCommand OnStartMission;
    JxStartCustomMissionCommand OnStartCustomMission;
    JxCauseStrikeDelegate OnCauseStrike;
    GetBombsDelegate OnGetBombs;
    CreateBombDelegate OnCreateBomb;
    RemoveSolvedBombDelegate OnRemoveSolvedBomb;

    void StartMission(const std::string& id, const std::string& seed) const { OnStartMission(id, seed); }
    void StartMission(const JxMission& mission, const std::string& seed) const { OnStartCustomMission(mission, seed); }
    void CauseStrike(const std::string& reason) const { OnCauseStrike(reason); }
    std::vector<JxBomb*> GetBombs() const { return OnGetBombs(); }
    /// None while there is no bomb to be defused.
    JxBomb* CreateBomb(const std::string& missionId, const JxGeneratorSetting* generatorSettings,
                       engine::GameObject* spawnPoint, const std::string& seed) const {
        return OnCreateBomb(missionId, generatorSettings, spawnPoint, seed);
    }
    bool RemoveSolvedBomb(JxBomb* bomb) const { return OnRemoveSolvedBomb(bomb); }

    BOOST_DESCRIBE_CLASS(JxGameCommands, (engine::Component), (), (), ())
};

}  // namespace game
