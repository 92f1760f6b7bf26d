#pragma once

#include <optional>

#include "engine/scene/Component.h"

namespace game {

/// The first scene. It brings up the log, the player's files, the platform, the rules and everything that lives for
/// the whole run, and then loads the scene in which play begins. Coming back to it repeats none of the run's set-up.
class Preloader : public engine::Component {
public:
    static constexpr const char* SCENE_NAME = "preloadingScene";

    /// A scene that the command line asks for in place of `SceneToLoad`.
    static inline std::optional<std::string> ChosenScene;

    std::string SceneToLoad = "mainScene";
    std::vector<engine::Ptr<engine::GameObject>> OneTimeLoadTemplates;

private:
    void OnCreated() override;

    engine::Task StartUp();
    static engine::Task DoLoadPlayerSettingsAndProgression();
    void InitializeGame() const;
    static engine::Task LoadPlayerData();

    static inline bool hasDoneFirstLoad = false;

    BOOST_DESCRIBE_CLASS(Preloader, (engine::Component), (SceneToLoad, OneTimeLoadTemplates), (), ())
};

}  // namespace game
