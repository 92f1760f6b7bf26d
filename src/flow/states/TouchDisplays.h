#pragma once

#include "engine/scene/Component.h"

namespace game {

class BackUI;
class BombRotationUI;
class NeedyActivationUI;
class PostGameDefusedOverlayAnimation;
class TouchControls;

/// What a round shows on a touch screen: arrows while the bomb is seen whole, a back button while anything is held,
/// the flash of a needy module, and the stamp of a defusal. Under other controls a round has none of this.
class TouchDisplays : public engine::Component {
public:
    engine::Ptr<BombRotationUI> BombRotationUITemplate;
    engine::Ptr<game::NeedyActivationUI> NeedyActivationUITemplate;
    engine::Ptr<BackUI> BackUITemplate;
    engine::Ptr<PostGameDefusedOverlayAnimation> DefusedUITemplate;

    game::NeedyActivationUI* NeedyActivationUI() const { return needyActivationUI; }

    /// Lets the back button follow every holdable on or below that object.
    void WatchHoldables(const engine::GameObject& room);
    void WatchBomb(const engine::GameObject& bomb);
    /// Removes the buttons, and fades every other panel on the screen.
    void Clear();
    /// Takes the controls away and plays the overlay, if the platform and the settings want that.
    void ShowDefused();

private:
    void OnCreated() override;
    void OnDisabled() override;

    void SetFocus(bool isHeld, bool isBombWhole);
    void UpdateRotationPanel() const;

    engine::Ptr<TouchControls> touch;
    engine::Ptr<BombRotationUI> rotationUI;
    engine::Ptr<BackUI> backUI;
    engine::Ptr<game::NeedyActivationUI> needyActivationUI;
    engine::Ptr<PostGameDefusedOverlayAnimation> defusedUI;
    bool focusedOnFullBomb = false;
    bool hasLockedControls = false;

    BOOST_DESCRIBE_CLASS(TouchDisplays, (engine::Component),
                         (BombRotationUITemplate, NeedyActivationUITemplate, BackUITemplate, DefusedUITemplate), (), ())
};

}  // namespace game
