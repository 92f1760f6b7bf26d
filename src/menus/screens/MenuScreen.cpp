#include "menus/screens/MenuScreen.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "flow/visuals/PausedTransparency.h"
#include "flow/visuals/RenderQueueOffeset.h"
#include "input/QvInputManager.h"
#include "menus/animation/MenuAnimation.h"
#include "menus/screens/Countdown.h"
#include "menus/screens/MenuManager.h"
#include "menus/widgets/Fadeable.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {
namespace {

using engine::Search;

const engine::Logger menuScreenLog("MenuScreen");

template <class Step>
Step AtDepth(const std::vector<Step>& steps, int level) {
    return steps.at(std::min<std::size_t>(level, steps.size() - 1));
}

std::string_view ClassNameOf(const MenuScreen& screen) {
    return screen.Class() ? std::string_view(screen.Class()->Name) : screen.Name();
}

}  // namespace

ENGINE_REGISTER(MenuScreen);

MenuManager& MenuScreen::ParentMenuManager() const {
    return CustomMenuManager ? *CustomMenuManager : *MenuManager::Instance;
}

void MenuScreen::EnterScreen(Action onComplete) {
    menuScreenLog.Info("Entering screen {0}", ClassNameOf(*this));
    Owner().SetActive(true);
    if (!loaded) Load();
    const auto animations = GetComponentsInChildren<MenuAnimateInBase>();
    const Action report = Countdown(animations.size(), [this, onComplete] {
        onComplete();
        EnterScreenComplete();
    });
    for (MenuAnimateInBase* animation : animations) animation->AnimateIn(report);
}

void MenuScreen::LeaveScreen(Action onComplete, bool animated) {
    menuScreenLog.Info("Leaving screen {0}", ClassNameOf(*this));
    for (MenuAnimateInBase* animation : GetComponentsInChildren<MenuAnimateInBase>()) animation->CancelAndComplete();
    Pause();

    std::vector<MenuAnimateOutBase*> animations;
    if (animated) animations = GetComponentsInChildren<MenuAnimateOutBase>();
    const Action report = Countdown(animations.size(), [this, onComplete] {
        if (std::exchange(thisHasBeenDestroyed, true)) return;
        Cleanup();
        if (onComplete) onComplete();
        engine::Destroy(&Owner());
    });
    for (MenuAnimateOutBase* animation : animations) animation->AnimateOut(report);
}

void MenuScreen::MoveToDepth(int level, Action onComplete) {
    const MenuManager& manager = ParentMenuManager();
    DepthLevel = level;
    SetRenderQueueTemporaryOffset(Owner(), AtDepth(manager.StackRenderQueueOffsets, level));

    AlphaChange change;
    for (const Fadeable& child : Fadeable::AllIn(Owner(), Search::WithInactive)) {
        const auto* paused = child.Owner().GetComponent<PausedTransparency>();
        const float onTop = paused ? paused->Transparency : 1;
        change.Add(child, child.Alpha(), onTop * AtDepth(manager.StackTransparencySteps, level));
    }
    const Action report = Countdown(2, std::move(onComplete));
    engine::Tween::MoveLocal(Owner(), AtDepth(manager.StackLocalPositionSteps, level), manager.StackMoveDuration)
        .Eased(engine::Ease::InOutQuad)
        .Then(report);
    engine::Tween::Value(*this, 0, 1, manager.StackMoveDuration, change).Then(report);
}

void MenuScreen::SetRenderQueueTemporaryOffset(const engine::GameObject& object, int tempQueueOffset) {
    for (RenderQueueOffeset* offset : object.GetComponentsInChildren<RenderQueueOffeset>(Search::WithInactive))
        offset->TemporaryOffset = tempQueueOffset;
}

void MenuScreen::Pause() {
    for (const Fadeable& child : Fadeable::AllIn(Owner(), Search::WithInactive))
        if (child.Alpha() != 1 && !child.Owner().GetComponent<PausedTransparency>())
            child.Owner().AddComponent<PausedTransparency>().Transparency = child.Alpha();
    for (auto* animation : GetComponentsInChildren<MenuAnimateInBase>(Search::WithInactive)) animation->Pause();
}

void MenuScreen::Resume() {
    for (auto* paused : GetComponentsInChildren<PausedTransparency>(Search::WithInactive)) engine::Destroy(paused);
    for (auto* animation : GetComponentsInChildren<MenuAnimateInBase>(Search::WithInactive)) animation->Resume();
}

void MenuScreen::SetupSelection() {
    SwitchCrosshairOccluders(true);
    selectionActive = true;
    QvInputManager::Instance->SetControlsMode(AbstractControls::ControlsMode::Menu);
}

void MenuScreen::ReleaseSelection() {
    if (Selectable* root = QvInputManager::Instance->RootSelectable()) root->DeactivateImmediateChildSelectableAreas();
    SwitchCrosshairOccluders(false);
    selectionActive = false;
    QvInputManager::Instance->SetControlsMode(AbstractControls::ControlsMode::Normal);
}

void MenuScreen::SwitchCrosshairOccluders(bool active) const {
    for (const auto& occluder : CrosshairOccluders) occluder->Owner().SetActive(active);
}

void MenuScreen::OnStep() {
    if (!selectionActive || !AllowDossierMenu || !AbstractPlatformUtil::Instance().AllowMenuHotkey()) return;
    if (!QvInputManager::Instance->MenuHotkeyDown()) return;
    ParentMenuManager().TransitionToScreen(MenuManager::ScreenType::DossierMenuScreen,
                                           MenuManager::TransitionType::PushToDepth);
}

engine::Task MenuScreen::TestAnimateIn() {
    co_await engine::Seconds(1);
    for (MenuAnimateInBase* animation : GetComponentsInChildren<MenuAnimateInBase>()) animation->AnimateIn();
}

engine::Task MenuScreen::TestAnimateOut() {
    co_await engine::Seconds(1);
    for (MenuAnimateOutBase* animation : GetComponentsInChildren<MenuAnimateOutBase>()) animation->AnimateOut();
}

}  // namespace game
