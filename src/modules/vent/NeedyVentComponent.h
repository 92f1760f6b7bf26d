#pragma once

#include "core/needy/NeedyComponent.h"
#include "modules/parts/IButtonParent.h"

namespace engine {
class Text;
}

namespace game {

class KeypadButton;

/// The venting gas module: a terminal that asks whether to let the gas out, and now and then whether to detonate. An
/// answer counts only once it has been typed onto the screen, and the countdown runs on meanwhile.
class NeedyVentComponent : public NeedyComponent, public IButtonParent {
public:
    enum class QuestionEnum { VENT, DETONATE };

    engine::Ptr<engine::GameObject> VentText;
    engine::Ptr<engine::GameObject> DetonateText;
    engine::Ptr<engine::GameObject> VentingCompleteText;
    engine::Ptr<engine::GameObject> PreventsText;
    engine::Ptr<engine::Text> InputText;
    engine::Ptr<KeypadButton> YesButton;
    engine::Ptr<KeypadButton> NoButton;

    QuestionEnum Question() const { return question; }
    void TurnOff(bool solved) override;

    bool ButtonDown(int index) override;
    bool IsLocked() const override { return HasBombDetonated(); }

    std::string DescribePuzzle() const override;

private:
    void OnStarted() override;
    void OnDisabled() override;
    void ResetAndStart() override;
    void OnTimerExpired() override;

    engine::Task ShowYes();
    engine::Task ShowNo();
    engine::Task TypeAnswer(std::string term, float seconds);
    engine::Task BlinkPreventsText();
    void HideVentingTexts();
    void ClearScreen();

    QuestionEnum question = QuestionEnum::VENT;
    bool displayChanging = false;  ///< presses are ignored meanwhile
    engine::TaskHandle answer;

    BOOST_DESCRIBE_CLASS(NeedyVentComponent, (NeedyComponent),
                         (VentText, DetonateText, VentingCompleteText, PreventsText, InputText, YesButton, NoButton),
                         (), ())
};

}  // namespace game
