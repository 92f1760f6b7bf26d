#include "menus/results/ResultPage.h"

#include "core/interaction/Highlightable.h"
#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/audio/Audio.h"
#include "engine/scene/PrototypeCheck.h"
#include "input/QvInputManager.h"
#include "manual/binder/BinderForms.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/MissionIdentifierText.h"
#include "menus/results/LeaderboardPage.h"
#include "menus/widgets/Fadeable.h"
#include "menus/widgets/TypewrittenText.h"
#include "platform/Util.h"
#include "platform/localization/Localization.h"
#include "platform/services/AbstractServices.h"
#include "progress/DemoManager.h"
#include "progress/RecordManager.h"
#include "progress/StatsManager.h"

namespace game {
namespace {

const engine::Logger resultPageLog("ResultPage");

// Seconds.
constexpr float DEAF_AFTER_SKIP = 0.2f;
constexpr float LEADERBOARD_DELAY = 0.5f;
constexpr float WAIT_FOR_ACHIEVEMENTS = 1;

/// Of the buttons, while a press would only end the typing.
constexpr float FAINT = 0.3f;

std::string CauseTermOf(const GameRecord& record) {
    if (record.Result == GameResultEnum::ExplodedDueToTime) return "BombBinder/results_TimeRanOut";
    const int strikes = record.GetStrikeCount();
    if (record.Result != GameResultEnum::ExplodedDueToStrikes || strikes == 0) return {};

    const StrikeSource& last = *record.Strikes[strikes - 1];
    if (std::string term = last.GetComponentNameTerm(); !term.empty()) return term;
    const std::string kind(engine::NameOf(last.ComponentType));
    resultPageLog.Error(
        "Trying to write cause of explosion for {0} but there is no value for this key in the ModuleNameMapping.",
        kind);
    return kind;
}

}  // namespace

ENGINE_REGISTER(ResultPage);

const bool CHECKS_RESULT_PAGE = engine::RegisterPrototypeCheck([](const engine::GameObject& object) {
    if (const auto* page = object.GetComponent<ResultPage>(); page && page->CauseOfExplosion)
        engine::RequireReference(page->CauseOfExplosionTitle, "ResultPage", "CauseOfExplosionTitle");
});

void ResultPage::OnCreated() {
    Selectable& first = FirstButton();
    for (Selectable* button : {ContinueButton.Get(), RestartDemoButton.Get()})
        if (button) button->Owner().SetActive(button == &first);
    first.OnInteract.Add(this, &ResultPage::Continue);
    if (RetryButton) RetryButton->OnInteract.Add(this, &ResultPage::Retry);

    if (!StampSpawn || !BombBinder) return;  // a picture of the page alone has no binder
    stamp = &engine::Instantiate(*BombBinder->StampTemplate, StampSpawn.Get());
    stamp->Show(StampType);
    stamp->Owner().SetActive(false);
}

Selectable& ResultPage::FirstButton() const {
    const bool isDemo = DemoManager::Instance().Settings.ShowRestartDemoLabels;
    return isDemo && RestartDemoButton ? *RestartDemoButton : *ContinueButton;
}

Selectable* ResultPage::ParentSelectable() const {
    return BombBinder->Selectable;
}

void ResultPage::ShowResultsPage(OnDismissEvent handler, float delayBeforeInteractionAllowed) {
    onDismiss = std::move(handler);
    hasQueuedAchievements = AbstractServices::Instance().HasQueuedAchievements();
    After(delayBeforeInteractionAllowed, [this] { SetupSelectable(); });

    const GameRecord& record = *RecordManager::Instance().GetCurrentRecord();
    RemainingTime->SetFullText(Util::GetResultsFormattedTimeRemaining(std::max(record.TimeRemaining(), 0.0f)));
    ShowFacts(record);
    if (TellsCause()) Localization::SetTerm(CauseTermOf(record), CauseOfExplosion->Owner());
    displayRoutine.Stop();
    SetButtonAlpha(FAINT);
    displayRoutine = StartTask(RunDisplay());
}

void ResultPage::DebugShowResultsPage() {
    if (stamp) stamp->Owner().SetActive(false);
    ShowResultsPage([](UserAction) {}, 0);
}

void ResultPage::SetupSelectable() const {
    Selectable& root = *BombBinder->Selectable;
    const auto [left, right] = forms::InReadingOrder(&FirstButton(), RetryButton);
    root.Children.clear();
    for (Selectable* button : {left, right})
        if (button) root.Children.push_back(button);
    const Selectable* usual = RetryButton && &FirstButton() == ContinueButton ? RetryButton.Get() : &FirstButton();
    root.DefaultSelectableIndex = root.Children.front() == usual ? 0 : 1;
    root.ChildRowLength = std::ssize(root.Children);
    for (Selectable* button : root.Children) button->Parent = &root;
    root.Init();
    QvInputManager::Instance->SetRootSelectable(&root);
    QvInputManager::Instance->SelectRootDefault();
}

void ResultPage::SetButtonAlpha(float alpha) const {
    for (const Selectable* button : {&FirstButton(), RetryButton.Get()}) {
        if (!button) continue;
        for (const Fadeable& part : Fadeable::AllIn(button->Owner(), engine::Search::WithInactive))
            part.SetAlpha(alpha);
        button->Highlight->Opacity = alpha;
    }
}

engine::Task ResultPage::RunDisplay() {
    co_await engine::Seconds(InitialDelay);
    co_await DisplayTask();
    OnDisplayRoutineComplete();
}

engine::Task ResultPage::DisplayTask() {
    Stamp();
    co_await engine::Seconds(AfterStampPause);
    co_await Type(*RemainingTimeTitle, AfterRemainingTimeTitlePause);
    co_await Type(*RemainingTime);
    if (!TellsCause()) co_return;
    co_await engine::Seconds(AfterRemainingTimePause);
    co_await Type(*CauseOfExplosionTitle, AfterCauseOfExplosionTitlePause);
    co_await Type(*CauseOfExplosion);
}

void ResultPage::ImmediatelyShow() {
    if (stamp) stamp->Owner().SetActive(true);
    RemainingTimeTitle->ImmediatelyShowText();
    RemainingTime->ImmediatelyShowText();
    if (!TellsCause()) return;
    CauseOfExplosionTitle->ImmediatelyShowText();
    CauseOfExplosion->ImmediatelyShowText();
}

engine::Task ResultPage::Type(TypewrittenText& line, float pauseAfter) {
    const float typing = line.TypeText(0);
    co_await engine::Seconds(typing + pauseAfter);
}

void ResultPage::Stamp() const {
    if (!stamp) return;
    stamp->Owner().SetActive(true);
    if (auto* animator = StampSpawn->GetComponent<engine::Animator>()) animator->SetTrigger("Stamp");
    engine::Audio::PlayAt("Stamp", StampSpawn->Position());
    QvInputManager::Instance->AddInteractionPunch(StampSpawn->Position(), HapticType::Stamp);
}

void ResultPage::OnDisplayRoutineComplete() {
    SetButtonAlpha(1);
    if (!std::exchange(hasDisplayedAchievements, true)) StatsManager::Instance().DisplayNewAchievements();
    After(LEADERBOARD_DELAY, [this] {
        LeaderboardPage& leaderboard = *BombBinder->LeaderboardPage;
        if (leaderboard.PageForAdditionalSelectable == this) leaderboard.TryDisplayLeaderboard();
    });
}

bool ResultPage::ButtonPressed(UserAction action) {
    if (IsDisplaying())
        SkipDisplay();
    else
        Dismiss(action);
    return false;
}

void ResultPage::SkipDisplay() {
    displayRoutine.Stop();
    ImmediatelyShow();
    OnDisplayRoutineComplete();

    const engine::Ptr root = QvInputManager::Instance->RootSelectable();
    QvInputManager::Instance->SetRootSelectable(nullptr);
    After(DEAF_AFTER_SKIP, [root] {
        QvInputManager::Instance->SetRootSelectable(root);
        QvInputManager::Instance->SelectRootDefault();
    });
}

void ResultPage::Dismiss(UserAction action) {
    QvInputManager::Instance->SetRootSelectable(nullptr);
    if (const OnDismissEvent handler = std::exchange(onDismiss, {}))
        After(hasQueuedAchievements ? WAIT_FOR_ACHIEVEMENTS : 0, [handler, action] { handler(action); });
}

void ResultPage::After(float seconds, std::function<void()> action) {
    if (seconds > 0)
        StartTask(Util::PerformDelegateAfterDelayRoutine(seconds, std::move(action)));
    else
        action();
}

}  // namespace game
