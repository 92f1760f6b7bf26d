// How the defuser gets through the screens of the training hall. Each step looks afresh, so it can begin anywhere.

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "devtools/defuser/Attempts.h"
#include "devtools/defuser/DefuseBot.h"
#include "devtools/defuser/Whereabouts.h"
#include "devtools/testing/TimeoutTask.h"
#include "engine/Engine.h"
#include "engine/text/Text.h"
#include "flow/loading/Preloader.h"
#include "flow/rooms/Room.h"
#include "menus/dossier/DossierTitleMenuScreen.h"
#include "menus/dossier/MainMenu.h"
#include "menus/dossier/MenuEntry.h"
#include "menus/dossier/SetupMenuPage.h"
#include "menus/screens/LanguageScreen.h"
#include "menus/screens/LearnMoreScreen.h"
#include "menus/screens/VerificationScreen.h"
#include "menus/tutorials/ControlsTutorialCards.h"
#include "menus/tutorials/ControlsTutorialScreen.h"
#include "menus/tutorials/MotionControlsTutorialScreen.h"
#include "menus/tutorials/TouchControlsTutorialScreen.h"
#include "mods/screens/ManageModsScreen.h"
#include "mods/screens/ModDetailScreen.h"
#include "modules/button/TutorialButtonComponent.h"
#include "modules/parts/SnippableWire.h"
#include "modules/wires/TutorialWireSetComponent.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/logging/LogMan.h"
#include "progress/ProgressionManager.h"
#include "rules/RuleManager.h"

namespace game {
namespace {

using engine::Ptr;
using engine::Task;
using State = SceneManager::State;

template <class Screen>
Screen* As(MenuScreen& screen) {
    return dynamic_cast<Screen*>(&screen);
}

template <class Screen>
Screen& Shown() {
    return dynamic_cast<Screen&>(*Ptr(Whereabouts::ScreenWithInput()));
}

Selectable& SelectableOf(const engine::Component& part) {
    return part.NeedComponent<Selectable>();
}

std::string TypedCode(const VerificationScreen& screen) {
    std::string code;
    for (const auto& digit : screen.Digits) code += digit->Content;
    return code;
}

const LanguageSelectButton* ButtonOfLanguage(const LanguageScreen& screen, const std::string& code) {
    for (const LanguageSelectButton* button : screen.LanguageSelectButtons)
        if (button->LangCode == code && button->Owner().IsActiveSelf()) return button;
    return nullptr;
}

}  // namespace

Task DefuseBot::PassFirstRunScreens() {
    if (!SceneManager::Instance) co_await ProgressPastTitleScreen();
    if (Whereabouts::IsIn(State::ModManager)) {
        if (!ModManager::Instance->AreModsEnabled())
            co_await HandleModWarningScreen(/*permitNoModWarningScreen=*/false);
        const TimeoutTask timeout(DefaultTimeout, /*useRealTime=*/true);
        while (!Whereabouts::IsIn(State::Unlock) && !Whereabouts::IsIn(State::Setup)) {
            Task step = StepTowardsSetupRoom();
            co_await step;
            co_await engine::EndOfFrame();
        }
    }
    if (!Whereabouts::IsIn(State::Unlock)) co_return;
    if (!ProgressionManager::Instance().HasWatchedGameOverview()) co_await HandleGameOverview();
    if (UnlockState::IsVerificationDue()) co_await HandleVerificationScreen();
    if (UnlockState::IsTutorialDue()) co_await HandleGamepadTutorial();
}

Task DefuseBot::HandleGameOverview() {
    logger.Debug("HandleGameOverview");
    VerifyState(State::Unlock);
    co_await PassScreen<LearnMoreScreen>();
}

Task DefuseBot::HandleVerificationScreen() {
    logger.Debug("HandleVerificationScreen (lang={0})", Localization::GetCurrentLanguageCode());
    VerifyState(State::Unlock);
    co_await PassScreen<VerificationScreen>();
}

Task DefuseBot::HandleGamepadTutorial() {
    logger.Debug("HandleGamepadTutorial");
    VerifyState(State::Unlock);
    co_await PassScreen<ControlsTutorialIntro>();
    co_await PassScreen<TutorialScreenBase>();
    co_await PassScreen<ControlsTutorialComplete>();
}

Task DefuseBot::HandleModWarningScreen(bool permitNoModWarningScreen) {
    logger.Debug("HandleModWarningScreen");
    const bool areSupported = AbstractPlatformUtil::Instance().AreModsSupported(),
               areFound = ModManager::Instance->ModsFound();
    if (areFound) {
        co_await WaitForState(State::ModManager);
        co_await WaitForScreen<ModWarningScreen>();
        logger.Info("HandleModWarningScreen: selecting default selectable.");
        co_await ChangeToAndSelect(*Shown<ModWarningScreen>().Buttons().GetDefaultChild());
    } else if (permitNoModWarningScreen) {
        logger.Debug(
            "Mod warning is not going to be shown (ModSupported: {0}, ModsDetected: {1}. Skipping "
            "HandleModWarningScreen.",
            areSupported ? "True" : "False", "False");
    } else {
        logger.Error("Expected to wait on Mod Warnings screen, but mods are not enabled so the screen won't be shown!");
    }
}

template <class Screen>
Task DefuseBot::PassScreen() {
    co_await WaitForScreen<Screen>();
    const Ptr screen = Whereabouts::ScreenWithInput();
    const TimeoutTask timeout(DefaultTimeout, /*useRealTime=*/true);
    while (screen && screen->IsSelectionActive()) {
        Task step = StepThrough(*screen);
        co_await step;
        co_await engine::EndOfFrame();
    }
}

Task DefuseBot::StepThrough(MenuScreen& screen) {
    if (!moves->Selection()) return {};
    if (auto* overview = As<LearnMoreScreen>(screen)) return ChangeToAndSelect(*overview->NextButton);
    if (auto* verification = As<VerificationScreen>(screen)) return PressNextKey(*verification);
    if (auto* tutorial = As<ControlsTutorialScreen>(screen)) return TakeLesson(*tutorial);
    if (auto* tutorial = As<TouchControlsTutorialScreen>(screen)) return TakeLesson(*tutorial);
    if (auto* tutorial = As<MotionControlsTutorialScreen>(screen)) return TakeLessonByHand(*tutorial);
    if (auto* card = As<ControlsTutorialIntro>(screen)) return ChangeToAndSelect(*card->Buttons().Children.at(0));
    if (auto* card = As<ControlsTutorialComplete>(screen)) return ChangeToAndSelect(*card->Buttons().Children.at(0));
    if (auto* menu = As<ModManagerMainMenuScreen>(screen)) return ChangeToAndSelect(*menu->ReturnToGameButton);
    if (auto* card = As<ModManagerManualInstructionScreen>(screen)) return ChangeToAndSelect(*card->ContinueButton);

    // From these it goes back. Unasked, it runs nobody's code.
    if (auto* warning = As<ModWarningScreen>(screen)) return ChangeToAndSelect(*warning->DisableModsButton);
    if (auto* error = As<ModManagerErrorScreen>(screen)) return ChangeToAndSelect(*error->BackButton);
    if (auto* list = As<ManageModsScreen>(screen)) return ChangeToAndSelect(*list->BackButton);
    if (auto* detail = As<ModDetailScreen>(screen)) return ChangeToAndSelect(*detail->BackButton);
    if (auto* notice = As<IncorrectLanguageCodeScreen>(screen)) return ChangeToAndSelect(*notice->ContinueButton);
    if (auto* languages = As<LanguageScreen>(screen)) return ChangeToAndSelect(*languages->CancelButton);
    if (auto* question = As<LanguageConfirmScreen>(screen)) return ChangeToAndSelect(*question->CancelButton);
    if (As<DossierTitleMenuScreen>(screen)) return DropHoldable();
    return {};
}

Task DefuseBot::PressNextKey(const VerificationScreen& screen) {
    const std::string code = RuleManager::Instance().CurrentManualMetaData().LockCode;
    const std::string typed = TypedCode(screen);
    int cell = typed == code ? VerificationScreen::SUBMIT_CELL : VerificationScreen::DELETE_CELL;
    if (typed != code && code.starts_with(typed)) {
        logger.Debug("Entering a digit");
        cell = VerificationScreen::DIGIT_CELLS.at(code[typed.size()] - '0');
    }
    // Every move, and every step of the selection, would give a digit away.
    const LogMan::DebugSilence silence;
    co_await ChangeToAndSelect(*screen.Buttons().Children.at(cell));
}

template <class Tutorial>
Task DefuseBot::TakeLesson(const Tutorial& tutorial) {
    using Lesson = typename Tutorial::State;
    const Selectable &first = *tutorial.Bomb1, &second = *tutorial.Bomb2;
    switch (tutorial.CurrentState()) {
        case Lesson::SelectBomb: return PickupHoldable(first.NeedComponent<FloatingHoldable>());
        case Lesson::CutWire: {
            const auto& wires = first.NeedComponentInChildren<TutorialWireSetComponent>().wires;
            return StepOnPracticeBomb(first, &SelectableOf(*wires.at(TutorialScreenBase::WIRE_TO_CUT)));
        }
        case Lesson::SelectNewBombA:
        case Lesson::SelectNewBombB: return PickupHoldable(second.NeedComponent<FloatingHoldable>());
        case Lesson::PressButton:
        case Lesson::PressButtonDeselectWires:
            return StepOnPracticeBomb(second,
                                      &SelectableOf(*second.NeedComponentInChildren<TutorialButtonComponent>().button));
        case Lesson::Rotate: return StepOnPracticeBomb(second, nullptr);
        case Lesson::DeselectAndFinish: return DropHoldable();
        default: return {};
    }
}

Task DefuseBot::TakeLessonByHand(const MotionControlsTutorialScreen& tutorial) {
    using Lesson = MotionControlsTutorialScreen::State;
    if (tutorial.CurrentState() == Lesson::Waiting) return {};
    if (tutorial.CurrentState() != Lesson::ResetRoomAndFinish) {
        const auto& wires = tutorial.Bomb->NeedComponentInChildren<TutorialWireSetComponent>().wires;
        return StepOnPracticeBomb(*tutorial.Bomb, &SelectableOf(*wires.at(TutorialScreenBase::WIRE_TO_CUT)));
    }
    const MainMenu& dossier = *tutorial.MainMenu;
    if (moves->Held() != dossier.FloatingHoldable) return PickupHoldable(*dossier.FloatingHoldable);
    if (dossier.CurrentPage() != dossier.SetupMenuPage()) return LetGo();
    return ChangeToAndSelect(Ptr(dossier.SetupMenuPage()->Owner().Find("ResetRoom"))->NeedComponent<Selectable>());
}

Task DefuseBot::StepOnPracticeBomb(const Selectable& bomb, const Selectable* part) {
    FloatingHoldable& holdable = bomb.NeedComponent<FloatingHoldable>();
    if (moves->Held() != &holdable) return PickupHoldable(holdable);
    const Selectable* next = part && !moves->IsWithinReach(*part) ? part->Parent.Get() : part;
    // A step back straightens it.
    if (next && moves->IsWithinReach(*next)) return moves->IsAskew() ? LetGo() : ChangeToAndSelect(*next);
    const bool isInModule = moves->Selection()->Parent->FocusOnInteraction;
    return isInModule ? LetGo() : RotateLeft();
}

Task DefuseBot::ChangeLanguage(std::string languageCode) {
    logger.Debug("ChangeLanguage: {0}", languageCode);
    VerifyState(State::Setup);
    co_await WaitForSetupRoom();
    const MainMenu& dossier = *SceneManager::Instance->CurrentRoom()->MainMenu;
    co_await TakeFromTable(dossier);
    // A hand finds it open at the page at which it was left.
    Attempts attempts("turn back to the dossier's first page");
    while (dossier.CurrentPage() != dossier.SetupMenuPage() && attempts.Next()) co_await LetGo();
    co_await PressUntil(*dossier.SetupMenuPage()->LanguageEntry, [] { return !Whereabouts::IsAtSetupTable(); });

    co_await WaitForScreen<LanguageScreen>();
    const Ptr list = &Shown<LanguageScreen>();
    co_await PressUntil(*list->NextButton,
                        [&] { return ButtonOfLanguage(*list, languageCode) || !list->HasNextPage(); });
    const LanguageSelectButton* button = ButtonOfLanguage(*list, languageCode);
    if (!button) {
        logger.Error("Could not find language button for language code \"{0}\"", languageCode);
        co_return;
    }
    co_await PressUntil(*button->Selectable, [&] { return !list || !list->IsSelectionActive(); });

    co_await WaitForScreen<LanguageConfirmScreen>();
    co_await PressUntil(*Shown<LanguageConfirmScreen>().ContinueButton,
                        [] { return !Whereabouts::IsIn(State::Unlock); });
    const std::string firstScene = Preloader::SCENE_NAME;
    co_await WaitForEngineScene(firstScene);
    co_await WaitForTitle();
}

}  // namespace game
