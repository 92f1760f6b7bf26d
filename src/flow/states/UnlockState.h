#pragma once

#include <boost/describe/enum.hpp>
#include <optional>

#include "engine/scene/Component.h"

namespace game {

class UnlockRoom;

/// Shows the screens of the training hall: overview, verification, controls tutorial and languages. They lead to each
/// other by themselves, and the last one ends the state.
class UnlockState : public engine::Component {
public:
    enum class DisplayType { AllApplicableScreens, GameOverview, Controls, LanguageSelect };
    BOOST_DESCRIBE_NESTED_ENUM(DisplayType, AllApplicableScreens, GameOverview, Controls, LanguageSelect)

    /// How far a pointer reaches in the hall, in metres.
    static inline float MaxLaserDistanceOverride = 6;

    engine::Ptr<engine::GameObject> RoomTemplate;
    float FadeInTime = 0.5f;  ///< also of the fade-out

    engine::Ptr<UnlockRoom> Room;

    /// The screens that the player has to see before the setup room, if any.
    static std::optional<DisplayType> ScreensToShow();
    static bool IsVerificationDue();
    static bool IsTutorialDue();

    void EnterState(DisplayType type);
    void EnterTransitionComplete();
    /// What follows the overview and the verification.
    void ShowTutorialOrExit();
    /// Fades over to the setup room.
    void ExitTransition();
    void ExitState();

    /// -1 looks at the cards, 0 at the table; a holdable's target has a number of its own.
    void SetCameraAnimationTarget(int target) const;

private:
    void OnCreated() override;

    void PreloadScreens() const;
    void ShowFirstRunScreen();

    DisplayType currentType = DisplayType::AllApplicableScreens;

    BOOST_DESCRIBE_CLASS(UnlockState, (engine::Component), (RoomTemplate, FadeInTime), (), ())
};

}  // namespace game
