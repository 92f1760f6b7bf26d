#pragma once

#include "engine/scene/Component.h"

namespace engine {
class BoxCollider;
}

namespace game {

class MenuManager;

/// Base of every screen on the stack of a `MenuManager`. It enters and leaves with the menu animations on and below
/// its object, and destroys that when it has left.
class MenuScreen : public engine::Component {
public:
    using Action = std::function<void()>;

    /// Their objects are active only while the screen has the input.
    engine::OptionalPtrs<engine::BoxCollider> CrosshairOccluders;
    /// Whether the menu hotkey opens the dossier over it.
    bool AllowDossierMenu = false;
    bool ApplyRenderQueueOffsetToChildRenderers = true;

    int DepthLevel = 0;  ///< 0 is the top
    engine::Ptr<MenuManager> CustomMenuManager;

    /// The main manager, unless it belongs to another.
    MenuManager& ParentMenuManager() const;
    bool IsSelectionActive() const { return selectionActive; }

    /// Prepares what is built once. A screen may be loaded long before it is shown.
    virtual void Load() { loaded = true; }
    virtual void EnterScreen(Action onComplete);
    /// After the enter animations, and after it got the input.
    virtual void EnterScreenComplete() {}
    virtual void LeaveScreen(Action onComplete, bool animated);
    virtual void MoveToDepth(int level, Action onComplete);
    virtual void Pause();
    virtual void Resume();
    /// It gets the input when every transition is over, and gives it up before any begins.
    virtual void SetupSelection();
    virtual void ReleaseSelection();
    /// Just before its object is destroyed.
    virtual void Cleanup() {}

    // For authors: run the animations after a second.
    virtual engine::Task TestAnimateIn();
    virtual engine::Task TestAnimateOut();

    static void SetRenderQueueTemporaryOffset(const engine::GameObject& object, int tempQueueOffset);

protected:
    void OnStep() override;

    bool selectionActive = false;

private:
    void SwitchCrosshairOccluders(bool active) const;

    bool thisHasBeenDestroyed = false;
    bool loaded = false;

    BOOST_DESCRIBE_CLASS(MenuScreen, (engine::Component),
                         (CrosshairOccluders, AllowDossierMenu, ApplyRenderQueueOffsetToChildRenderers, TestAnimateIn,
                          TestAnimateOut),
                         (), ())
};

}  // namespace game
