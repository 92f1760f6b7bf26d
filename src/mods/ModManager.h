#pragma once

#include <memory>

#include "engine/scene/Component.h"

namespace game {

struct Mission;
struct TableOfContentsMetaData;

/// Holds what the loaded mods bring, and answers the rest of the game's questions about it. A run without mods may
/// have no mod manager at all.
class ModManager : public engine::Component {
public:
    struct Module {
        std::string Type;  ///< the name by which pools and the bomb generator know it
        bool IsNeedy = false;
        engine::Ptr<engine::GameObject> Template;
    };

    static inline engine::Ptr<ModManager> Instance;

    std::vector<Module> Modules;
    std::vector<engine::Ptr<engine::GameObject>> Widgets;
    std::vector<engine::Ptr<engine::GameObject>> Bombs;
    std::vector<engine::Ptr<engine::GameObject>> GameplayRooms;
    std::vector<engine::Ptr<engine::GameObject>> GameplayRoomHoldables;
    std::vector<engine::Ptr<engine::GameObject>> SetupRooms;
    std::vector<engine::Ptr<engine::GameObject>> SetupRoomHoldables;
    std::vector<std::shared_ptr<Mission>> ModMissions;
    std::vector<std::shared_ptr<TableOfContentsMetaData>> ModMissionToCs;
    bool WereModsEnabled = false;  ///< in this run

    bool AreModsEnabled() const;
    bool ShouldShowModBrochure() const { return AreModsEnabled(); }
    std::vector<Module> GetSolvableBombModules() const;
    std::vector<Module> GetNeedyModules() const;
    bool HasBombComponent(const std::string& type) const;
    /// The most modules that any of the bombs holds, in all or on its front face; -1 without a bomb.
    int GetMaximumModules() const;
    int GetMaximumModulesFrontFace() const;

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(ModManager, (engine::Component), (), (), ())
};

}  // namespace game
