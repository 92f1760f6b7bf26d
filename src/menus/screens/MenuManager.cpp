#include "menus/screens/MenuManager.h"

#include "core/interaction/Highlightable.h"
#include "engine/Engine.h"
#include "flow/visuals/RenderQueueOffeset.h"
#include "input/QvInputManager.h"
#include "input/pointer/DoubleClick.h"
#include "menus/screens/Countdown.h"
#include "menus/screens/MenuScreen.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/Util.h"

namespace game {

ENGINE_REGISTER(MenuManager);

MenuScreen* MenuManager::CurrentScreen() const {
    return screenStack.empty() ? nullptr : screenStack.back().Get();
}

const engine::GameObject* MenuManager::TemplateOf(ScreenType screen) const {
    const bool isTouch = QvInputManager::CurrentControlType() == ControlType::Touch;
    const bool isVR = AbstractPlatformUtil::Instance().IsVRMode();
    const Template& tutorial = QvInputManager::IsMotionControlMode() ? MotionControlsTutorialScreenTemplate
                               : isTouch                             ? TouchControlsTutorialScreenTemplate
                                                                     : ControlsTutorialScreenTemplate;
    const std::pair<ScreenType, Template> templates[] = {
        {ScreenType::VerificationScreen, isTouch ? VerificationScreenTouchTemplate : VerificationScreenTemplate},
        {ScreenType::LearnMoreScreen, isVR ? LearnMoreScreenVRTemplate : LearnMoreScreenNonVRTemplate},
        {ScreenType::ControlsTutorialIntro, ControlsTutorialIntroTemplate},
        {ScreenType::ControlsTutorialScreen, tutorial},
        {ScreenType::ControlsTutorialComplete, ControlsTutorialCompleteTemplate},
        {ScreenType::DossierMenuScreen, DossierTitleMenuScreenTemplate},
        {ScreenType::LanguageScreen, LanguageScreenTemplate},
        {ScreenType::LanguageConfirmScreen, LanguageConfirmScreenTemplate},
        {ScreenType::ModWarningScreen, ModWarningScreenTemplate},
        {ScreenType::ModManagerLoadingScreen, ModManagerLoadingScreenTemplate},
        {ScreenType::ModManagerMainMenu, ModManagerMainMenuScreenTemplate},
        {ScreenType::ModManagerErrorScreen, ModManagerErrorScreenTemplate},
        {ScreenType::ModDetail, ModDetailScreenTemplate},
        {ScreenType::ManageInstalledMods, ManageInstalledModsScreenTemplate},
        {ScreenType::ModLoadingScreen, ModLoadingScreenTemplate},
        {ScreenType::ModManagerManualInstructionScreen, ModManagerManualInstructionScreenTemplate},
        {ScreenType::IncorrectLanguageCodeScreen, IncorrectLanguageCodeScreenTemplate},
        {ScreenType::OldLanguageCodeScreen, OldLanguageCodeScreenTemplate},
    };
    for (const auto& [type, screenTemplate] : templates)
        if (type == screen) return screenTemplate;
    return nullptr;
}

MenuScreen* MenuManager::LoadScreen(ScreenType screen) {
    if (MenuScreen* cached = preloadedScreens[screen]) return cached;
    const engine::GameObject* screenTemplate = Instance->TemplateOf(screen);
    if (!screenTemplate) return nullptr;
    MenuScreen& made = engine::Instantiate(screenTemplate->NeedComponent<MenuScreen>());
    made.Load();
    made.Owner().SetActive(false);
    return preloadedScreens[screen] = &made;
}

void MenuManager::TransitionToScreen(ScreenType screen, TransitionType transitionType, Action onComplete) {
    MenuScreen* loaded = LoadScreen(screen);
    if (!loaded && screen != ScreenType::None) return;
    preloadedScreens.erase(screen);
    TransitionToScreen(loaded, transitionType, std::move(onComplete));
}

void MenuManager::TransitionToScreen(MenuScreen* screen, TransitionType transitionType, Action onComplete) {
    DoubleClick::Ignore();
    Action enter = FocusTopAnd(std::move(onComplete));
    if (screen) {
        screen->Owner().SetActive(false);
        arriving.push_back(screen);
        enter = [this, next = engine::Ptr(screen), onEntered = enter] {
            StartTask(Util::PerformDelegateAfterNextUpdate([=, this] {
                if (next) Push(*next, onEntered);
            }));
        };
    }

    MenuScreen* top = CurrentScreen();
    if (!top) return enter();
    top->ReleaseSelection();
    if (transitionType == TransitionType::Swap) return TakeOffTop(enter);
    top->Pause();
    if (transitionType == TransitionType::PushToDepth) return MoveStack(/*topLevel=*/1, enter);
    top->Owner().SetActive(false);
    enter();
}

void MenuManager::Push(MenuScreen& screen, Action onEntered) {
    std::erase_if(arriving, [&screen](const MenuScreen* other) { return other == &screen; });
    screenStack.push_back(&screen);
    engine::GameObject& object = screen.Owner();
    object.SetParent(&Owner());
    object.SetLocalPosition(engine::Vec3(0));
    object.SetLocalScale(engine::Vec3(1));
    object.SetActive(true);
    screen.EnterScreen(std::move(onEntered));
    if (screen.ApplyRenderQueueOffsetToChildRenderers) PrepareRenderQueueOffsets(object);
}

MenuScreen* MenuManager::PopScreen(Action onComplete) {
    DoubleClick::Ignore();
    MenuScreen* top = CurrentScreen();
    if (screenStack.size() < 2) {
        TransitionToScreen(nullptr, TransitionType::Swap, std::move(onComplete));
    } else {
        top->ReleaseSelection();
        TakeOffTop([this, onComplete] { BringTopBack(onComplete); });
    }
    return top;
}

void MenuManager::TakeOffTop(Action onLeft) {
    const engine::Ptr<MenuScreen> top = screenStack.back();
    screenStack.pop_back();
    leaving.push_back(top);
    const Action report = [this, top, onLeft = std::move(onLeft)] {
        // First, for the action may clean up.
        std::erase_if(leaving, [&top](const MenuScreen* screen) { return !screen || screen == top; });
        onLeft();
    };
    top->LeaveScreen(report, /*animated=*/true);
}

void MenuManager::BringTopBack(Action onComplete) {
    MenuScreen& top = *screenStack.back();
    if (top.DepthLevel != 0) return MoveStack(/*topLevel=*/0, FocusTopAnd(std::move(onComplete)));
    top.Owner().SetActive(true);
    top.SetupSelection();
    top.Resume();
    if (onComplete) onComplete();
}

void MenuManager::MoveStack(int topLevel, Action onMoved) {
    const Action report = Countdown(screenStack.size(), std::move(onMoved));
    int level = topLevel;
    for (const engine::Ptr<MenuScreen>& screen : std::vector(screenStack.rbegin(), screenStack.rend())) {
        screen->MoveToDepth(level, [screen, level, report] {
            if (level == 0) screen->Resume();
            report();
        });
        ++level;
    }
}

MenuManager::Action MenuManager::FocusTopAnd(Action onComplete) {
    return [this, onComplete = std::move(onComplete)] {
        if (MenuScreen* top = CurrentScreen()) top->SetupSelection();
        if (onComplete) onComplete();
    };
}

void MenuManager::Cleanup() {
    while (!screenStack.empty()) {
        const engine::Ptr<MenuScreen> top = screenStack.back();
        screenStack.pop_back();
        top->ReleaseSelection();
        top->LeaveScreen({}, /*animated=*/false);
    }
    for (MenuScreen* screen : std::exchange(leaving, {}))
        if (screen) screen->LeaveScreen({}, /*animated=*/false);
    for (const MenuScreen* screen : std::exchange(arriving, {}))
        if (screen) engine::Destroy(&screen->Owner());
    UnloadScreens();
}

void MenuManager::UnloadScreens() {
    for (const auto& [type, screen] : std::exchange(preloadedScreens, {}))
        if (screen) engine::Destroy(&screen->Owner());
}

void MenuManager::PrepareRenderQueueOffsets(engine::GameObject& object) {
    if (object.GetComponent<ExcludeFromRenderQueueOffset>() || object.GetComponent<Highlightable>()) return;
    if (object.GetComponent<engine::Renderer>()) object.GetOrAddComponent<RenderQueueOffeset>();
    for (engine::GameObject* child : object.Children()) PrepareRenderQueueOffsets(*child);
}

}  // namespace game
