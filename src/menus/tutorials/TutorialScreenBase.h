#pragma once

#include "flow/lighting/Ambience.h"
#include "menus/screens/MenuScreen.h"

namespace game {

class Selectable;
class ShadowInfo;

/// What all controls tutorials share: they begin a moment after they have entered, can be paused, and give the player
/// back the selection that they had. The practice bombs are the children of the `Selectable` beside it.
class TutorialScreenBase : public MenuScreen {
public:
    /// Of the practice wires, the blue one.
    static constexpr int WIRE_TO_CUT = 2;

    // The hall takes these while the screen is shown.
    Ambience AmbientLight;
    engine::Ptr<game::ShadowInfo> ShadowInfo;

    void EnterScreenComplete() override;
    void Pause() override;
    void Resume() override;
    void SetupSelection() override;
    void ReleaseSelection() override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

    /// Enters the first step.
    virtual void StartTutorial() = 0;

    Selectable& Root() const;
    static void PlayCorrectSound();
    /// Shows or hides the model of the player's controller, if there is one.
    static void ShowController(bool visible);
    /// They must be active.
    void BatchBombs(std::initializer_list<Selectable*> bombs) const;
    /// For as long as the screen lives.
    void WhenRightWireIsCut(const Selectable& bomb, Action action);

    bool paused = false;

private:
    enum class Start { NotDue, Waiting, OnResume, Done };

    engine::Task StartAfterDelay();
    void StartNow();
    void SelectFromTheTop() const;

    Start start = Start::NotDue;
    engine::Ptr<Selectable> pausedRootSelectable, pausedParentSelectable;
    Ambience hallAmbience;

    BOOST_DESCRIBE_CLASS(TutorialScreenBase, (MenuScreen), (AmbientLight, ShadowInfo), (), ())
};

}  // namespace game
