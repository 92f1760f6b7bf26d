#pragma once

#include "engine/scene/Component.h"

namespace game {

/// A place for a holdable, with its cell in the room's selection grid.
class JxHoldableSpawnPoint : public engine::Component {
public:
    int SelectableIndexX = 0;
    int SelectableIndexY = 0;

    BOOST_DESCRIBE_CLASS(JxHoldableSpawnPoint, (engine::Component), (SelectableIndexX, SelectableIndexY), (), ())
};

/// What the two kinds of a mod's room have in common.
class JxRoom : public engine::Component {
public:
    engine::OptionalPtr<engine::GameObject> BombSpawnPosition;
    engine::Ptr<engine::GameObject> PlayerSpawnPosition;
    engine::Ptr<engine::GameObject> DossierSpawn;
    engine::OptionalPtr<engine::GameObject> CameraAnimator;
    bool UseModQualitySettings = true;
    engine::OptionalPtrs<JxHoldableSpawnPoint> HoldableSpawnPoints;

    BOOST_DESCRIBE_CLASS(JxRoom, (engine::Component),
                         (BombSpawnPosition, PlayerSpawnPosition, DossierSpawn, CameraAnimator, UseModQualitySettings,
                          HoldableSpawnPoints),
                         (), ())
};

/// A room in which bombs are defused.
class JxGameplayRoom : public JxRoom {
public:
    using JxGameplayLightChange = engine::Event<void(bool on)>;

    JxGameplayLightChange OnLightChange;
    engine::OptionalPtr<engine::GameObject> AlarmClockSpawnNonVR;  ///< not read by the game
    engine::Ptr<engine::GameObject> AlarmClockSpawn;
    engine::OptionalPtr<engine::GameObject> BombTemplateOverride;  ///< the case for all missions that fit into it

    BOOST_DESCRIBE_CLASS(JxGameplayRoom, (JxRoom), (AlarmClockSpawnNonVR, AlarmClockSpawn, BombTemplateOverride), (),
                         ())
};

/// A room in which missions are chosen.
class JxSetupRoom : public JxRoom {
public:
    engine::Ptr<engine::GameObject> FreeplayDeviceSpawn;
    engine::Ptr<engine::GameObject> BombBinderSpawn;
    engine::Ptr<engine::GameObject> ModManagerHoldableSpawn;

    BOOST_DESCRIBE_CLASS(JxSetupRoom, (JxRoom), (FreeplayDeviceSpawn, BombBinderSpawn, ModManagerHoldableSpawn), (), ())
};

}  // namespace game
