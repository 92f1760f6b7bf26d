#include "menus/tutorials/MotionControlsTutorialScreen.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/HoldableSpawnPoint.h"
#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "engine/text/Text.h"
#include "flow/SceneManager.h"
#include "flow/rooms/UnlockRoom.h"
#include "input/QvInputManager.h"
#include "input/VisualPing.h"
#include "input/hands/MotionControls.h"
#include "input/hands/QvTrackedController.h"
#include "menus/animation/MenuAnimateIn.h"
#include "menus/animation/MenuAnimateOut.h"
#include "menus/dossier/MainMenu.h"
#include "menus/dossier/SetupMenuPage.h"
#include "menus/screens/MenuManager.h"
#include "menus/widgets/ChildTransparency.h"
#include "modules/parts/SnippableWire.h"
#include "modules/wires/TutorialWireSetComponent.h"
#include "platform/Util.h"

namespace game {
namespace {

const engine::Logger motionTutorialLog("MenuScreen");

constexpr int DOSSIER_CELL = 1;
/// From the reset of the room to the closing screen.
constexpr float CLOSING_DELAY = 1;

UnlockRoom& Hall() {
    return dynamic_cast<UnlockRoom&>(*engine::Ptr(SceneManager::Instance->CurrentRoom()));
}

}  // namespace

ENGINE_REGISTER(MotionControlsTutorialScreen);
ENGINE_REGISTER(MotionControlsTutorialText);

void MotionControlsTutorialScreen::Load() {
    BatchBombs({Bomb});
    CreateDossier();
    ControlsDiagram->Owner().SetActive(false);
    TutorialScreenBase::Load();
}

void MotionControlsTutorialScreen::CreateDossier() {
    SetupMenuPage::DisableLanguageSelectionOnNextInitialize = true;
    const engine::GameObject& place = MenuSpawnPoint->Owner();
    MainMenu = &engine::Instantiate(*DossierMenuTemplate, place.Position(), place.Rotation(), &Owner());
    MainMenu->FloatingHoldable->Initialize();
    MainMenu->PageToShowOnPickup = MenuPageEnum::SetupMenu;
    MainMenu->Selectable->Parent = &Root();
    Root().Children.at(DOSSIER_CELL) = MainMenu->Selectable.Get();
    Root().Init();

    auto& entrance = MainMenu->Owner().AddComponent<MenuAnimateInLocalScaleDefaultEase>();
    entrance.TweenType = engine::Ease::OutBack;
    entrance.InDelay = 1;
    entrance.InDuration = 0.4f;
    auto& exit = MainMenu->Owner().AddComponent<MenuAnimateOutLocalScaleDefaultEase>();
    exit.TweenType = engine::Ease::InBack;
    exit.OutDelay = 0.5f;
    exit.OutDuration = 0.4f;
}

void MotionControlsTutorialScreen::EnterScreenComplete() {
    TutorialScreenBase::EnterScreenComplete();
    Hall().MotionControlStaticCollidersTemplate = MotionControlStaticCollidersTemplate.Get();
    Hall().SetInitialState();
    Hall().SetMainMenu(MainMenu);
}

void MotionControlsTutorialScreen::StartTutorial() {
    SetState(State::GrabBomb);
    ControlsDiagram->Owner().SetActive(true);
    ControlsDiagram->AnimateIn();
}

void MotionControlsTutorialScreen::SetupSelection() {
    TutorialScreenBase::SetupSelection();
    QvInputManager::Instance->SetControlsMode(AbstractControls::ControlsMode::Normal);
}

void MotionControlsTutorialScreen::Pause() {
    TutorialScreenBase::Pause();
    TutorialText->Pause();
}

void MotionControlsTutorialScreen::Resume() {
    TutorialText->Resume();
    TutorialScreenBase::Resume();
}

void MotionControlsTutorialScreen::SetState(State state) {
    if (paused || std::exchange(currentState, state) == state) return;
    motionTutorialLog.Info("Motion Controls Tutorial changed to state {0}", engine::NameOf(state));
    if (state >= State::CutWire && TutorialText->Owner().IsActiveInHierarchy())
        TutorialText->VisualPing->Ping(FirstPingDelay);

    if (state == State::ResetRoomAndFinish) Hall().OnRoomReset.Add(this, &MotionControlsTutorialScreen::ResetRoom);
    if (state != State::CutWire) return;
    const auto reward = [this] {
        PlayCorrectSound();
        SetState(State::ResetRoomAndFinish);
    };
    // A hand can cut it while the bomb still lies on the table, and there is no second one.
    if (Bomb->NeedComponentInChildren<TutorialWireSetComponent>().wires.at(WIRE_TO_CUT)->Snipped())
        reward();
    else
        WhenRightWireIsCut(*Bomb, reward);
}

bool MotionControlsTutorialScreen::IsBombInAHand() const {
    return std::ranges::any_of(QvInputManager::Instance->MotionControls->Controllers,
                               [this](const auto& hand) { return hand->CurrentlyGrabbedObject() == &Bomb->Owner(); });
}

void MotionControlsTutorialScreen::OnStep() {
    TutorialScreenBase::OnStep();
    if (!selectionActive || currentState != State::GrabBomb || !IsBombInAHand()) return;
    PlayCorrectSound();
    SetState(State::CutWire);
}

void MotionControlsTutorialScreen::ResetRoom() {
    if (!selectionActive || paused || std::exchange(transitioningAway, true)) return;
    Hall().OnRoomReset.Remove(this);
    Hall().MotionControlStaticCollidersTemplate = nullptr;
    Hall().SetMainMenu(nullptr);
    PlayCorrectSound();
    // Bomb and dossier rise or shrink away now, which no body that falls can do.
    Root().DeactivateMotionControls();
    ReleaseSelection();
    StartTask(Util::PerformDelegateAfterDelayRoutine(CLOSING_DELAY, [this] {
        ParentMenuManager().TransitionToScreen(MenuManager::ScreenType::ControlsTutorialComplete,
                                               MenuManager::TransitionType::Swap);
    }));
}

void MotionControlsTutorialText::OnCreated() {
    for (engine::Text* text : {GrabBombText, CutWireText, ResetRoomAndFinishText}) SetTextInvisible(*text);
}

void MotionControlsTutorialText::OnLateStep() {
    if (paused) return;
    using enum MotionControlsTutorialScreen::State;
    for (const auto& [text, state] :
         {std::pair(GrabBombText, GrabBomb), {CutWireText, CutWire}, {ResetRoomAndFinishText, ResetRoomAndFinish}}) {
        if (Screen->CurrentState() == state)
            FadeInText(*text);
        else
            FadeOutText(*text);
        if (auto* marks = text->GetComponentInChildren<ChildTransparency>()) marks->SetTransparency(text->Colour.A);
    }
}

}  // namespace game
