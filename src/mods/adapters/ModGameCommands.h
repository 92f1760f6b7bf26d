#pragma once

#include "engine/scene/Component.h"

namespace game {

class JxBomb;
struct JxGeneratorSetting;
struct JxMission;

/// Carries out a mod's `JxGameCommands`. Where there is no scene or no round for a command, it does nothing. A seed
/// that is no number is thrown back at the mod.
class ModGameCommands : public engine::Component {
public:
    // From the setup room, a round or its results. Elsewhere the mod is told off in the log.
    void StartMission(const std::string& missionId, const std::string& seed) const;
    void StartCustomMission(const JxMission& mission, const std::string& seed) const;
    static void CauseStrike(const std::string& reason);
    static std::vector<JxBomb*> GetBombs();
    /// From the mission of that identifier, or where there is none from the setting.
    static JxBomb* CreateBomb(const std::string& missionId, const JxGeneratorSetting* generatorSettings,
                              engine::GameObject* spawnTarget, const std::string& seed);
    static bool RemoveSolvedBomb(JxBomb* bomb);

private:
    void OnCreated() override;
    void StartRound(std::function<void()> start) const;

    BOOST_DESCRIBE_CLASS(ModGameCommands, (engine::Component), (), (), ())
};

}  // namespace game
