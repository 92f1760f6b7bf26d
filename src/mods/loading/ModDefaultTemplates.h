#pragma once

#include "engine/scene/Component.h"

namespace game {

class BombBinder;
class FreeplayDevice;
class MainMenu;

/// What the game puts into a mod's room.
class ModDefaultTemplates : public engine::Component {
public:
    engine::Ptr<engine::GameObject> AlarmClockTemplate;
    engine::Ptr<MainMenu> DossierTemplate;
    engine::Ptr<BombBinder> BombBinderTemplate;
    engine::Ptr<FreeplayDevice> FreeplayDeviceTemplate;
    engine::Ptr<engine::GameObject> ModManagerHoldableTemplate;

    BOOST_DESCRIBE_CLASS(ModDefaultTemplates, (engine::Component),
                         (AlarmClockTemplate, DossierTemplate, BombBinderTemplate, FreeplayDeviceTemplate,
                          ModManagerHoldableTemplate),
                         (), ())
};

}  // namespace game
