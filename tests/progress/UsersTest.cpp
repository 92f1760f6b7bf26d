#include "PlayerDataTest.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "flow/loading/AbstractSceneLoader.h"
#include "flow/loading/LoadingManager.h"
#include "platform/AbstractPlatformUtil.h"
#include "progress/CurrentProfileHUD.h"
#include "progress/UserManager.h"

using namespace game;

namespace {

class Users : public PlayerDataTest {
protected:
    Users() {
        AddResource("scenes/preloadingScene.json", "{}");
        AddResource("scenes/room.json", "{}");
        UserManager::Initialize();
    }

    UserManager& Manager() { return *UserManager::Instance(); }
    AbstractSceneLoader& Loader() { return AbstractPlatformUtil::Instance().GetSceneLoader(); }
};

TEST_F(Users, SigningOutDuringALoadReturnsToTheTitleAfterItWithNothingLost) {
    Start();
    Manager().ChangeUser(User{"Ada"});
    EXPECT_FALSE(Loader().IsLoading());
    Play("firsttime");

    Loader().LoadScene("room");
    Manager().ChangeUser(std::nullopt);
    EXPECT_TRUE(Manager().IsReturnToEngagementPending());
    ASSERT_TRUE(RunUntil([] { return engine::Scenes::ActiveName() == "preloadingScene"; }, 1));
    EXPECT_FALSE(Manager().IsReturnToEngagementPending() || progression.Initialized() || records.Initialized());

    progression.Initialize();
    records.Initialize();
    EXPECT_TRUE(progression.CanPlayFreeplay());
    EXPECT_TRUE(records.GetBestRecordForMission("firsttime"));
}

TEST_F(Users, TheTitleScreenShowsWhoIsSignedIn) {
    LoadingManager::IsAwaitingUserAtEngagementScreen = true;
    auto& hud = *Make(R"({"components": [{"type": "CurrentProfileHUD", "ProfileName": "Name", "ProfilePic": "Pic"}],
                          "children": [{"name": "Name", "label": {}}, {"name": "Pic", "image": {}}]})")
                     .GetComponent<CurrentProfileHUD>();
    EXPECT_FALSE(hud.Owner().IsActiveSelf());

    Manager().ChangeUser(User{"Ada"});
    Manager().ChangeUserName("Grace");
    EXPECT_TRUE(hud.Owner().IsActiveSelf());
    EXPECT_EQ(hud.ProfileName->Content, "Grace");
    EXPECT_FALSE(hud.ProfilePic->Owner().IsActiveSelf());

    Manager().ChangeUser(std::nullopt);
    EXPECT_FALSE(hud.Owner().IsActiveSelf());
    EXPECT_FALSE(Loader().IsLoading()) << "the title screen is waiting already";
}

}  // namespace
