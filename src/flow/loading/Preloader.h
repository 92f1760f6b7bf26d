#pragma once

#include "engine/scene/Component.h"

namespace game {

/// The first scene. It brings up the log, the player's files, the platform, the rules and everything that lives for
/// the whole run, and then loads the scene in which play begins. Coming back to it repeats none of the run's set-up.
class Preloader : public engine::Component {
public:
    static constexpr const char* SCENE_NAME = "preloadingScene";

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
