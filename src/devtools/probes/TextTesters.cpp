#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/HoldableTarget.h"
#include "core/interaction/InteractiveObject.h"
#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/text/Text.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"
#include "manual/binder/BombBinder.h"
#include "platform/localization/Localization.h"

namespace game {

/// Shows a term with every count from 0 to 39, in four columns, to read a language's plural forms.
class LocalizationPluralsTester : public engine::Component {
public:
    engine::Ptr<engine::Text> TextTemplate;  ///< in the scene, with the term

    void SetLanguage(const std::string& code) {
        Localization::ChangeLanguageByLanguageCode(code, /*savePlayerSettings=*/false);
    }

    void SetupPlurals() {
        constexpr int COUNTS = 40, ROWS = 10;
        engine::GameObject& original = TextTemplate->Owner();
        original.SetActive(true);
        for (const engine::Text* text : engine::World::FindComponents<engine::Text>())
            if (text != TextTemplate) engine::Destroy(&text->Owner());
        for (int count = 0; count < COUNTS; ++count) {
            const engine::Vec3 position(count / ROWS * 40, count % ROWS * -5, 0);
            engine::GameObject& copy = engine::Instantiate(original, position, original.Rotation());
            Localization::SetParameter("MODULE_COUNT", std::to_string(count), copy);
            copy.Name = fmt::format("PluralText_{}", count);
        }
        original.SetActive(false);
    }

    BOOST_DESCRIBE_CLASS(LocalizationPluralsTester, (engine::Component), (TextTemplate, SetLanguage, SetupPlurals), (),
                         ())
};

/// A page on the binder whose buttons, while they are held, change the sizes of two texts and the distance at which the
/// binder floats. It tells the values, to be copied into the real pages.
class TextSizeTestPage : public engine::Component {
public:
    engine::Ptr<game::BombBinder> BombBinder;
    engine::Ptr<engine::Text> LabelText, MainText;
    engine::Ptr<engine::Text> LabelTextDisplay, MainTextDisplay, HoldDistanceDisplay, ActualHoldDistanceDisplay;
    engine::Ptr<engine::Text> CameraOffset;
    engine::Ptr<Selectable> DecreaseLabel, IncreaseLabel, DecreaseText, IncreaseText, DecreaseHold, IncreaseHold;

    /// Gives the controls to the six buttons.
    void SetupSelectable() {
        Selectable& root = *BombBinder->Selectable;
        root.Children = Buttons();
        root.ChildRowLength = 2;
        root.Init();
        for (Selectable* button : root.Children) {
            button->Parent = &root;
            button->Init();
        }
        QvInputManager::Instance->SetRootSelectable(&root);
        QvInputManager::Instance->SelectRootDefault();
    }

private:
    // For each physics step.
    static constexpr float SIZE_STEP = 0.0005f, DISTANCE_STEP = 0.001f;

    std::vector<engine::Ptr<Selectable>> Buttons() const {
        return {DecreaseLabel, IncreaseLabel, DecreaseText, IncreaseText, DecreaseHold, IncreaseHold};
    }

    void OnCreated() override {
        for (const Selectable* button : Buttons()) {
            auto& part = button->NeedComponent<InteractiveObject>();
            part.OnInteract.Add(this, [this, button](InteractiveObject&) { held.push_back(button); });
            part.OnInteractEnded.Add(this, [this, button](InteractiveObject&) { std::erase(held, button); });
        }
    }

    float Push(const Selectable* increase, const Selectable* decrease) const {
        const auto isHeld = [this](const Selectable* button) { return std::ranges::count(held, button) != 0; };
        return static_cast<float>(isHeld(increase) - isHeld(decrease));
    }

    void OnPhysicsStep() override {
        LabelText->Size += Push(IncreaseLabel, DecreaseLabel) * SIZE_STEP;
        MainText->Size += Push(IncreaseText, DecreaseText) * SIZE_STEP;
        FloatingHoldable& holdable = BombBinder->NeedComponent<FloatingHoldable>();
        if (const float push = Push(IncreaseHold, DecreaseHold); push != 0) {
            holdable.FocusDistance += push * DISTANCE_STEP;
            holdable.Hold();
        }
        ShowValues(holdable, *engine::Ptr(PlayerController::Current()));
    }

    void ShowValues(const FloatingHoldable& holdable, const PlayerController& player) const {
        const engine::Vec3 eyes = player.GetActiveCenterTransform().Position();
        const engine::Vec3 offset = eyes - player.FloatingHoldableTargetTransform->Owner().Position();
        LabelTextDisplay->Content = fmt::format("Label size: {:g}", LabelText->Size);
        MainTextDisplay->Content = fmt::format("Main Text: {:g}", MainText->Size);
        HoldDistanceDisplay->Content = fmt::format("Hold Distance: {:g}m", holdable.FocusDistance);
        ActualHoldDistanceDisplay->Content =
            fmt::format("Actual Hold Distance: {:g}m", glm::distance(holdable.Owner().Position(), eyes));
        CameraOffset->Content = fmt::format("({0:g}m, {1:g}m, {2:g}m)", offset.x, offset.y, offset.z);
    }

    std::vector<const Selectable*> held;

    BOOST_DESCRIBE_CLASS(TextSizeTestPage, (engine::Component),
                         (BombBinder, LabelText, MainText, LabelTextDisplay, MainTextDisplay, HoldDistanceDisplay,
                          ActualHoldDistanceDisplay, CameraOffset, DecreaseLabel, IncreaseLabel, DecreaseText,
                          IncreaseText, DecreaseHold, IncreaseHold, SetupSelectable),
                         (), ())
};

ENGINE_REGISTER(LocalizationPluralsTester);
ENGINE_REGISTER(TextSizeTestPage);

}  // namespace game
