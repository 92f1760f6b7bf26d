#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Text;
}

namespace game {

class ControlsTutorialScreen;
class TouchControlsTutorialScreen;
class VisualPing;

/// Base of the tutorials' instruction panels, on which the sentence of each step fades in and out in turn.
class ControlsTutorialTextBase : public engine::Component {
public:
    float TextFadeInDuration = 0.75f;
    float TextFadeOutDuration = 0.2f;

    void Pause() { paused = true; }
    void Resume() { paused = false; }

    // Each fades by one frame's share.
    void FadeInText(engine::Text& text) const;
    void FadeOutText(engine::Text& text) const;
    static void SetTextInvisible(engine::Text& text) { SetTextTransparency(text, 0); }
    /// Its object is active only above 0.
    static void SetTextTransparency(engine::Text& text, float transparency);

protected:
    bool paused = false;

    BOOST_DESCRIBE_CLASS(ControlsTutorialTextBase, (engine::Component), (TextFadeInDuration, TextFadeOutDuration), (),
                         ())
};

/// The sentences of the lessons on two bombs.
class TwoBombTutorialText : public ControlsTutorialTextBase {
public:
    engine::Ptr<engine::Text> SelectBombText, CutWireText;
    engine::Ptr<engine::Text> SelectNewBombText;  ///< shown with either of the next two
    engine::Ptr<engine::Text> SelectNewBombAText, SelectNewBombBText;
    engine::Ptr<engine::Text> PressButtonText, PressButtonDeselectWiresText, RotateText, DeselectAndFinishText;

protected:
    void OnCreated() override;

    template <class State>
    void Follow(State state) const;

private:
    /// Every text, and whether that step shows it.
    template <class State>
    auto TextsIn(State state) const;

    BOOST_DESCRIBE_CLASS(TwoBombTutorialText, (ControlsTutorialTextBase),
                         (SelectBombText, CutWireText, SelectNewBombText, SelectNewBombAText, SelectNewBombBText,
                          PressButtonText, PressButtonDeselectWiresText, RotateText, DeselectAndFinishText),
                         (), ())
};

class ControlsTutorialText : public TwoBombTutorialText {
public:
    engine::Ptr<ControlsTutorialScreen> Screen;
    engine::Ptr<game::VisualPing> VisualPing;

private:
    void OnLateStep() override;

    BOOST_DESCRIBE_CLASS(ControlsTutorialText, (TwoBombTutorialText), (Screen, VisualPing), (), ())
};

class TouchControlsTutorialText : public TwoBombTutorialText {
public:
    engine::Ptr<TouchControlsTutorialScreen> Screen;

private:
    void OnLateStep() override;

    BOOST_DESCRIBE_CLASS(TouchControlsTutorialText, (TwoBombTutorialText), (Screen), (), ())
};

}  // namespace game
