#pragma once

#include "core/StatusLightParent.h"
#include "core/interaction/IFocusable.h"
#include "engine/log/Logger.h"
#include "engine/scene/Component.h"
#include "progress/StrikeSource.h"
#include "progress/missions/ComponentTypeEnum.h"
#include "rules/IRuleModule.h"

namespace game {

class Bomb;
class BombComponent;
class ModuleTouchUI;

/// Answers whether this pass solved the whole bomb.
using PassEvent = engine::Event<bool(BombComponent* source)>;
/// Answers whether this strike detonated the bomb.
using StrikeEvent = engine::Event<bool(BombComponent* source)>;

/// Base of everything that fills a slot of a bomb, and the contract between a module and its bomb: the module calls
/// `HandlePass` and `HandleStrike`, and this class tells the records, the status light, the bomb and the rest of the
/// game. A subclass that overrides a hook calls the base's. docs/modules.md tells how a module is made.
class BombComponent : public engine::Component, public IFocusable, public virtual IRuleModule {
public:
    /// Authored on the template, since the generator files its templates under it.
    ComponentTypeEnum ComponentType = ComponentTypeEnum::Empty;
    engine::OptionalPtr<game::StatusLightParent> StatusLightParent;
    engine::OptionalPtr<engine::GameObject> TouchUITemplate;
    bool IsSolvable = true;
    bool RequiresTimerVisibility = false;      ///< goes on the timer's face
    bool RequiresDeepBackingGeometry = false;  ///< reaches below the floor of its slot

    engine::Ptr<game::Bomb> Bomb;  ///< set after `OnCreated` and before `OnStarted`
    StrikeEvent OnStrike;
    PassEvent OnPass;
    bool IsActive = false;
    bool IsSolved = false;

    /// Counts the instances of a class over the whole run; the first is 1.
    static int AssignNextModuleIndex(const std::type_info& moduleClass);

    /// Around the static batching of the bomb.
    virtual void PrepareForBatch() {}
    virtual void BatchComplete() {}
    /// The round starts.
    virtual void Activate() { IsActive = true; }

    void HandleStrike(InteractionTypeEnum interactionType);
    /// The puzzle is solved. A needy module may call it each time that its need has been met.
    void HandlePass();

    void Focused() override {}
    void Defocused() override { HideTouchUI(); }
    virtual bool CanShowTouchUi() const { return true; }

    const IBombFacts& BombFacts() const override;
    std::string ModuleName() const override { return logger.Name(); }
    virtual std::string GetModuleDisplayName() const;
    /// What the defuser sees and what solves it, as lines of plain text. Draws no random number and changes nothing.
    virtual std::string DescribePuzzle() const { return {}; }

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    bool HasBombDetonated() const;

    /// Marks the module as focused, and fades its overlay in once the camera has arrived.
    void ShowTouchUI();
    void HideTouchUI();

    engine::Logger logger{"BombComponent"};  ///< from its creation on, named by class and running number
    engine::Ptr<ModuleTouchUI> touchUI;      ///< only under touch controls
    bool isFocused = false;                  ///< the camera is on this module

private:
    void RecordDisarmed() const;

    BOOST_DESCRIBE_CLASS(BombComponent, (engine::Component),
                         (ComponentType, StatusLightParent, TouchUITemplate, IsSolvable, RequiresTimerVisibility,
                          RequiresDeepBackingGeometry),
                         (), ())
};

}  // namespace game
