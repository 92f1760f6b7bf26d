#pragma once

#include "core/needy/NeedyComponent.h"

namespace game {

/// Makes a mod's `JxBombModule` a module of the game.
class ModBombComponent : public BombComponent {
public:
    /// Gives the template what the generator reads from it.
    void OnLoadFromBundle();
    const std::string& GetModComponentType() const;
    std::string GetModuleDisplayName() const override;
    void Activate() override;

private:
    void OnCreated() override;
    void OnDestroyed() override;

    BOOST_DESCRIBE_CLASS(ModBombComponent, (BombComponent), (), (), ())
};

/// Makes a mod's `JxNeedyModule` a needy module of the game. Running out of time costs no strike unless the mod gives
/// one.
class ModNeedyComponent : public NeedyComponent {
public:
    /// Gives the template what the generator reads from it.
    void OnLoadFromBundle();
    const std::string& GetModComponentType() const;
    std::string GetModuleDisplayName() const override;
    void Activate() override;

    /// -1 unless it is running.
    float GetNeedyTimeRemaining() const;
    /// Does nothing unless it is running.
    void SetNeedyTimeRemaining(float newTime);

private:
    void OnCreated() override;
    void ChangeState(NeedyStateEnum newState) override;
    void OnTimerExpired() override;
    void OnTimerWarn() override;

    BOOST_DESCRIBE_CLASS(ModNeedyComponent, (NeedyComponent), (), (), ())
};

}  // namespace game
