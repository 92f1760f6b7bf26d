// The ways between the states outside a round.

#include "core/GameEvents.h"
#include "devtools/testing/LogChecker.h"
#include "engine/Application.h"
#include "engine/scene/Scenes.h"
#include "flow/ScreenFaderUtil.h"
#include "flow/loading/ShortCut.h"
#include "flow/states/SetupState.h"
#include "menus/screens/LanguageScreen.h"
#include "menus/screens/MenuManager.h"
#include "platform/DesktopPlatformUtil.h"
#include "progress/DemoManager.h"
#include "progress/ProgressionManager.h"
#include "support/RoundTest.h"

namespace {

using namespace game;
using engine::Application;
using testing::ElementsAre;
using testing::HasSubstr;
using DisplayType = UnlockState::DisplayType;

std::string story;

class StateMachine : public RoundTest {
protected:
    /// Loads the main scene anew, now as for a player, and answers the state that it begins with.
    static State Restart() {
        ShortCut::SkipsScreens = false;
        Scene().ReturnToSetupState();
        EXPECT_TRUE(RunUntil([] { return Scene().CurrentState() != State::Transitioning; }));
        RunSeconds(1);
        return Scene().CurrentState();
    }
};

TEST_F(StateMachine, TheFirstRunScreensComeFirstUntilTheyHaveBeenSeen) {
    ReachSetup();
    ProgressionManager& progression = ProgressionManager::Instance();
    EXPECT_EQ(Restart(), State::Unlock);
    progression.RecordHasWatchedGameOverview();
    EXPECT_EQ(Restart(), State::Unlock);
    EXPECT_EQ(UnlockState::ScreensToShow(), DisplayType::AllApplicableScreens);
    progression.RecordHasCompletedControlsTutorial();
    EXPECT_EQ(Restart(), State::Setup);
    DemoManager::Instance().Settings.AlwaysShowControlsTutorial = true;
    EXPECT_EQ(Restart(), State::Unlock);
    EXPECT_EQ(UnlockState::ScreensToShow(), DisplayType::Controls);
}

TEST_F(StateMachine, SetupAndTheFirstRunScreensTakeTurnsInOneScene) {
    ReachSetup();
    Restart();
    RunSeconds(2);
    const LogChecker log;
    Scene().EnterSetupState();
    EXPECT_THAT(log.Messages(), testing::IsSupersetOf({HasSubstr("Fading in..."), HasSubstr("Enter SetupState")}));
    EXPECT_THAT(log.Messages().back(), HasSubstr("Enter SetupState")) << "the fade starts first";
    EXPECT_FALSE(MenuManager::Instance->CurrentScreen());
    ReachSetup();

    Scene().EnterUnlockStateFromSetup(DisplayType::LanguageSelect);
    RunSeconds(Scene().SetupState->FadeQuickTime - 0.1f);
    EXPECT_EQ(Scene().CurrentState(), State::Setup);
    Reach(State::Unlock);
    EXPECT_FALSE(Scene().SetupState->IsEntered());
    EXPECT_FALSE(MenuManager::Instance->CurrentScreen());
    RunSeconds(2);
    EXPECT_TRUE(dynamic_cast<LanguageScreen*>(MenuManager::Instance->CurrentScreen()));
}

TEST_F(StateMachine, AStateThatStaysTheSameIsToldAgain) {
    ReachSetup();
    std::vector<State> told;
    GameEvents::OnGameStateChange.Add(&Scene(), [&told](State state) { told.push_back(state); });
    Scene().ReturnToSetupState();
    Scene().ReturnToSetupState();
    EXPECT_THAT(told, ElementsAre(State::Transitioning, State::Transitioning));
    ReachSetup();
}

TEST_F(StateMachine, AChangeOfUserGoesThroughTheFirstSceneAndTheGameStillPlays) {
    ReachSetup();
    Scene().FadeOutAndReturnToEngagementScreen([] { story += "black "; });
    Scene().FadeOutAndReturnToEngagementScreen([] { story += "twice "; });
    EXPECT_TRUE(RunUntil([] { return engine::Scenes::ActiveName() == "preloadingScene"; }));
    EXPECT_EQ(story, "black ");
    StartRound({ComponentTypeEnum::Memory});
    EXPECT_TRUE(ProgressionManager::Instance().Initialized());
}

TEST_F(StateMachine, WhereQuittingOnlyHidesTheGameItComesBackAsItWas) {
    struct Platform : DesktopPlatformUtil {
        void QuitApplication() override { story += "quit "; }
    };
    AbstractPlatformUtil::SetInstance(std::make_unique<Platform>());
    ReachSetup();
    Scene().Exit();
    Scene().EnterUnlockStateFromSetup(UnlockState::DisplayType::LanguageSelect);  // too late
    Reach(State::Quitting);
    Application::OnPause(true);
    Application::OnPause(false);
    Reach(State::Setup);
    EXPECT_EQ(story, "quit ");
    EXPECT_TRUE(Scene().SetupState->IsReady());
    EXPECT_FALSE(ScreenFaderUtil::StateChangeFader().IsFading()) << "or the manual would refuse to open";
}

}  // namespace
