#pragma once

#include "flow/rooms/FacilityRoom.h"
#include "flow/rooms/SetupRoom.h"

namespace game {

/// Makes a mod's `JxSetupRoom` a room in which missions are chosen.
class ModSetupRoom : public SetupRoom {
public:
    /// Fills the template, once.
    void CopySettingsFromProxy();

private:
    void OnCreated() override;
    void UpdateQualityLevel() override;

    BOOST_DESCRIBE_CLASS(ModSetupRoom, (SetupRoom), (), (), ())
};

/// Makes a mod's `JxGameplayRoom` a room in which rounds are played.
class ModGameplayRoom : public FacilityRoom {
public:
    /// Fills the template, once.
    void CopySettingsFromProxy();
    engine::GameObject* CaseForRound() const override;

private:
    void OnCreated() override;
    void UpdateQualityLevel() override;

    BOOST_DESCRIBE_CLASS(ModGameplayRoom, (FacilityRoom), (), (), ())
};

/// Tells a mod's room when to be lit; how is the mod's matter.
class ModCeilingLight : public CeilingLight {
public:
    void TurnOn(bool) override { Switch(true); }
    void TurnOff(bool) override { Switch(false); }
    void BuzzLights(bool) override {}
    void KillLights() override { Switch(false); }

private:
    void Switch(bool on) const;

    BOOST_DESCRIBE_CLASS(ModCeilingLight, (CeilingLight), (), (), ())
};

}  // namespace game
