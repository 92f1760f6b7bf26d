#pragma once

#include <boost/describe/enum.hpp>
#include <map>

#include "engine/scene/Component.h"

namespace game {

class MenuScreen;

/// Keeps a stack of the screens that stand in the training hall. Only the one on top takes input; those beneath it
/// stand further back or are hidden. Start a transition only from the screen on top, or once the last has completed.
class MenuManager : public engine::Component {
public:
    // clang-format off
    enum class ScreenType {
        None, VerificationScreen, LearnMoreScreen, ControlsTutorialIntro, ControlsTutorialScreen,
        ControlsTutorialComplete, DossierMenuScreen, LanguageScreen, LanguageConfirmScreen, ModWarningScreen,
        ModManagerLoadingScreen, ModManagerMainMenu, ModManagerErrorScreen, ModDetail, SteamWorkshopCategorySelect,
        SteamWorkshopBrowser, SteamWorkshopChildItemsPopup, ManageInstalledMods, ModLoadingScreen,
        ModManagerManualInstructionScreen, IncorrectLanguageCodeScreen, OldLanguageCodeScreen,
    };
    // clang-format on
    enum class TransitionType {
        PushToDepth,     ///< every screen on the stack moves one step back
        PushAndReplace,  ///< the one on top is hidden
        Swap,            ///< the one on top leaves
    };
    using Action = std::function<void()>;
    using Template = engine::OptionalPtr<engine::GameObject>;

    static inline engine::Ptr<MenuManager> Instance;

    float StackMoveDuration = 0.5f;
    // For each depth, from the top down; the last entry serves for all further ones.
    std::vector<float> StackTransparencySteps{1};
    std::vector<engine::Vec3> StackLocalPositionSteps{engine::Vec3(0)};
    std::vector<int> StackRenderQueueOffsets{0};

    Template VerificationScreenTemplate, VerificationScreenTouchTemplate;
    Template LearnMoreScreenVRTemplate, LearnMoreScreenNonVRTemplate;
    Template ControlsTutorialIntroTemplate, ControlsTutorialScreenTemplate, MotionControlsTutorialScreenTemplate;
    Template TouchControlsTutorialScreenTemplate, ControlsTutorialCompleteTemplate;
    Template DossierTitleMenuScreenTemplate;
    Template LanguageScreenTemplate, LanguageConfirmScreenTemplate;
    Template IncorrectLanguageCodeScreenTemplate, OldLanguageCodeScreenTemplate;
    Template ModWarningScreenTemplate, ModManagerMainMenuScreenTemplate, ModDetailScreenTemplate;
    Template ManageInstalledModsScreenTemplate, ModLoadingScreenTemplate, ModManagerLoadingScreenTemplate;
    Template ModManagerErrorScreenTemplate, ModManagerManualInstructionScreenTemplate;

    /// None while the stack is empty.
    MenuScreen* CurrentScreen() const;

    /// The screen that the next transition to this type will show, hidden until then. It is made from the main
    /// manager's template; a type without one gives none.
    virtual MenuScreen* LoadScreen(ScreenType screen);
    /// Does nothing for a type without a template.
    virtual void TransitionToScreen(ScreenType screen, TransitionType transitionType, Action onComplete = {});
    /// The screen may be none. The action runs when the new top has the input.
    virtual void TransitionToScreen(MenuScreen* screen, TransitionType transitionType, Action onComplete = {});
    /// Answers the screen that leaves.
    virtual MenuScreen* PopScreen(Action onComplete = {});
    /// Destroys every screen at once, also those that are on their way in or out.
    virtual void Cleanup();
    /// Destroys the screens that were loaded and never shown.
    void UnloadScreens();

    /// Gives the renderers on and below the object a `RenderQueueOffeset`, but for highlights and what is excluded.
    static void PrepareRenderQueueOffsets(engine::GameObject& object);

protected:
    void OnCreated() override { Instance = this; }

    std::vector<engine::Ptr<MenuScreen>> screenStack;  ///< the top is last

private:
    const engine::GameObject* TemplateOf(ScreenType screen) const;
    void Push(MenuScreen& screen, Action onEntered);
    void TakeOffTop(Action onLeft);
    void BringTopBack(Action onComplete);
    void MoveStack(int topLevel, Action onMoved);
    Action FocusTopAnd(Action onComplete);

    std::map<ScreenType, engine::Ptr<MenuScreen>> preloadedScreens;
    /// On no stack: waiting for their push, and leaving.
    std::vector<engine::Ptr<MenuScreen>> arriving, leaving;

    BOOST_DESCRIBE_CLASS(MenuManager, (engine::Component),
                         (StackMoveDuration, StackTransparencySteps, StackLocalPositionSteps, StackRenderQueueOffsets,
                          VerificationScreenTemplate, VerificationScreenTouchTemplate, LearnMoreScreenVRTemplate,
                          LearnMoreScreenNonVRTemplate, ControlsTutorialIntroTemplate, ControlsTutorialScreenTemplate,
                          MotionControlsTutorialScreenTemplate, TouchControlsTutorialScreenTemplate,
                          ControlsTutorialCompleteTemplate, DossierTitleMenuScreenTemplate, LanguageScreenTemplate,
                          LanguageConfirmScreenTemplate, IncorrectLanguageCodeScreenTemplate,
                          OldLanguageCodeScreenTemplate, ModWarningScreenTemplate, ModManagerMainMenuScreenTemplate,
                          ModDetailScreenTemplate, ManageInstalledModsScreenTemplate, ModLoadingScreenTemplate,
                          ModManagerLoadingScreenTemplate, ModManagerErrorScreenTemplate,
                          ModManagerManualInstructionScreenTemplate),
                         (), ())
};

}  // namespace game
