#pragma once

#include "engine/scene/Component.h"

namespace game {

class TypewrittenText;

/// The scene before a round on a flat screen. It tells the experts to get ready while the round's scene is read, and
/// goes on by itself, or at a press.
class GameplayLoadingManager : public engine::Component {
public:
    std::string SceneName = "gameplayScene";
    float FadeInTime = 1;
    float MinTotalLoadTime = 5;  ///< after which it goes on by itself
    float FadeOutTime = 2;
    engine::Ptr<TypewrittenText> Line;

    /// Does nothing until the scene has been read, and nothing a second time.
    void LoadGameplayScene();

private:
    void OnStarted() override;
    void OnStep() override;

    engine::Task LoadScene();

    bool listenForContinue = false;

    BOOST_DESCRIBE_CLASS(GameplayLoadingManager, (engine::Component),
                         (SceneName, FadeInTime, MinTotalLoadTime, FadeOutTime, Line), (), ())
};

}  // namespace game
