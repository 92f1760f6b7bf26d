#pragma once

#include "manual/binder/BombBinderStamp.h"
#include "manual/binder/IAdditionalPageSelectable.h"

namespace game {

class BombBinder;
class MissionIdentifierText;
class TypewrittenText;
struct GameRecord;

/// A page of the binder that reports on the round just played: the stamp falls, the lines are typed, and the player
/// says what comes next. A press while that goes on only shows the rest at once.
class ResultPage : public engine::Component, public IAdditionalPageSelectable {
public:
    enum class UserAction { Continue, Retry };
    using OnDismissEvent = std::function<void(UserAction)>;

    engine::Ptr<game::BombBinder> BombBinder;
    engine::Ptr<Selectable> ContinueButton;
    engine::OptionalPtr<Selectable> RetryButton;
    engine::OptionalPtr<Selectable> RestartDemoButton;  ///< takes the place of the first in a demonstration
    engine::Ptr<MissionIdentifierText> MissionName;
    engine::OptionalPtr<engine::GameObject> StampSpawn;  ///< its animator hears the trigger "Stamp"
    BombBinderStamp::StampTypeEnum StampType = BombBinderStamp::StampTypeEnum::Defused;
    engine::Ptr<TypewrittenText> RemainingTimeTitle;
    engine::Ptr<TypewrittenText> RemainingTime;
    // Only on the pages that can tell of an explosion.
    engine::OptionalPtr<TypewrittenText> CauseOfExplosionTitle;
    engine::OptionalPtr<TypewrittenText> CauseOfExplosion;

    // Seconds, in the order in which they pass.
    float InitialDelay = 0;
    float AfterStampPause = 0;
    float AfterRemainingTimeTitlePause = 0;
    float AfterRemainingTimePause = 0;
    float AfterCauseOfExplosionTitlePause = 0;

    /// Shows the current record. The buttons take presses after the delay, and the handler is called once.
    virtual void ShowResultsPage(OnDismissEvent handler, float delayBeforeInteractionAllowed);
    /// Plays the page again, with buttons that lead nowhere.
    void DebugShowResultsPage();
    bool IsDisplaying() const { return displayRoutine.IsRunning(); }
    bool Continue() { return ButtonPressed(UserAction::Continue); }
    bool Retry() { return ButtonPressed(UserAction::Retry); }
    /// The button that leads on: continue, or the restart of a demonstration.
    Selectable& FirstButton() const;

    Selectable* ParentSelectable() const override;
    std::function<bool()> OnCancel() override { return {}; }

protected:
    void OnCreated() override;

    /// Fills in what is known at once, and gives the typed lines their words.
    virtual void ShowFacts(const GameRecord& record) = 0;
    /// What happens on the page after the initial delay.
    virtual engine::Task DisplayTask();
    /// The end of that, wherever it had got to.
    virtual void ImmediatelyShow();
    virtual bool TellsCause() const { return CauseOfExplosion; }

    /// Ends when the line is typed and the pause is over.
    static engine::Task Type(TypewrittenText& line, float pauseAfter = 0);

    engine::Ptr<BombBinderStamp> stamp;

private:
    void SetupSelectable() const;
    void SetButtonAlpha(float alpha) const;
    engine::Task RunDisplay();
    void Stamp() const;
    void OnDisplayRoutineComplete();
    bool ButtonPressed(UserAction action);
    void SkipDisplay();
    void Dismiss(UserAction action);
    /// At once, when there is no delay.
    void After(float seconds, std::function<void()> action);

    engine::TaskHandle displayRoutine;
    OnDismissEvent onDismiss;
    bool hasDisplayedAchievements = false;
    bool hasQueuedAchievements = false;

    BOOST_DESCRIBE_CLASS(ResultPage, (engine::Component),
                         (BombBinder, ContinueButton, RetryButton, RestartDemoButton, MissionName, StampSpawn,
                          StampType, RemainingTimeTitle, RemainingTime, CauseOfExplosionTitle, CauseOfExplosion,
                          InitialDelay, AfterStampPause, AfterRemainingTimeTitlePause, AfterRemainingTimePause,
                          AfterCauseOfExplosionTitlePause, DebugShowResultsPage),
                         (), ())
};

}  // namespace game
