#pragma once

#include "engine/scene/Component.h"

namespace game {

/// The templates that the bombs of the loaded scene are put together from.
class SceneTemplates : public engine::Component {
public:
    static inline engine::Ptr<SceneTemplates> Instance;

    engine::Ptr<engine::GameObject> StatusLightTemplate;
    engine::Ptr<engine::GameObject> StageIndicatorLED_On;
    engine::Ptr<engine::GameObject> StageIndicatorLED_Off;
    engine::Ptr<engine::GameObject> DeathBarTemplate;
    engine::Ptr<engine::GameObject> NeedyTimerTemplate;
    engine::Ptr<engine::GameObject> BombGenerator;

protected:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(SceneTemplates, (engine::Component),
                         (StatusLightTemplate, StageIndicatorLED_On, StageIndicatorLED_Off, DeathBarTemplate,
                          NeedyTimerTemplate, BombGenerator),
                         (), ())
};

}  // namespace game
