/*
 * Lets a bot that knows the way and a monkey that presses at random take turns in one running
 * game, on each device. The bot walks a fixed list of stops until it comes to a place where the
 * monkey has not yet been let loose. There it is removed, the monkey has its fit, and a new bot
 * goes on with the unfinished stop from whatever state is left. The number of the stop and the
 * places of earlier fits outlive the bots, so the turns come to an end once the last stop is done.
 */
#include <nlohmann/json.hpp>

#include "devtools/defuser/DefuseBot.h"
#include "devtools/defuser/Whereabouts.h"
#include "devtools/testing/TestMissionData.h"
#include "engine/Application.h"
#include "engine/data/Resources.h"
#include "engine/scene/Scenes.h"
#include "flow/loading/Preloader.h"
#include "flow/rooms/Room.h"
#include "input/MonkeyBusiness.h"
#include "input/hands/QvTrackedController.h"
#include "manual/web/ManualHoldable.h"
#include "mods/screens/ManageModsScreen.h"
#include "mods/screens/ModDetailScreen.h"
#include "mods/screens/ModManagerHoldable.h"
#include "platform/localization/Localization.h"
#include "platform/localization/LocalizationManager.h"
#include "platform/logging/LogMan.h"
#include "support/Devices.h"

namespace monkey_tour_test {

using namespace game;
using engine::Task;

/// The defuser shows the monkey round the whole game. Wherever they come for the first time, the monkey takes over,
/// and the defuser has to find its way from what is left.
class MonkeyTour : public MonkeyBusiness, public testing::WithParamInterface<std::string> {
protected:
    static constexpr int FRAMES_OF_A_FIT = 400;

    void SetUp() override {
        // A build need not have typeset every edition.
        for (const auto& edition : nlohmann::json::parse(engine::Resources::Read("Manual/ManualMetaData.json"))) {
            const std::string language = edition.at("LanguageCode"), version = edition.at("ManualVersion");
            AddResource(fmt::format("Codexa/{}/print/Vantorel-BombDefusalManual-v{}.pdf", language, version), "shared");
        }
        // Comes first because HasMods asks this instance, and the scene that is loaded below
        // starts on it.
        AbstractPlatformUtil::SetInstance(Platforms::Create(GetParam(), /*verifiesManual=*/true));
        if (HasMods()) InstallSample();
        LogMan::ForceLoggingOn();
        LocalizationManager::Create();
        engine::Scenes::Load(Preloader::SCENE_NAME);
        // Guide asks the input manager for the control scheme, so the first tour has to wait for
        // it.
        ASSERT_TRUE(RunUntil([] { return QvInputManager::Instance.Get(); }));
    }

    static bool HasMods() { return AbstractPlatformUtil::Instance().AreModsSupported(); }

    /// Whether it has come to the tour's end, and not to a new place.
    bool Guide() {
        DefuseBot::FirstScheme = SchemeToGoOnWith();
        auto& bot = engine::GameObject::Create("Guide").AddComponent<DefuseBot>();
        // The tour runs on this component and leads through several scenes, so the bot must
        // outlive their unloading.
        engine::World::KeepAcrossScenes(bot.Owner());
        engine::Time::Scale = 6;
        const engine::TaskHandle tour = bot.StartTask(Tour(bot));
        // The insertion succeeds only for a place that is not in the set yet, which ends the bot's
        // turn. At a known place it fails and the tour goes on. A tour that has ended is asked
        // first, so its last place is not entered.
        EXPECT_TRUE(RunUntil([&] { return !tour.IsRunning() || placesOfFits.insert(Place()).second; }, /*seconds=*/120))
            << "stuck in " << Place() << " with " << engine::NameOf(QvInputManager::CurrentControlType());
        // The hurry is for the bot alone; the monkey's frames run at normal speed.
        engine::Time::Scale = 1;
        // The bot has to be gone before the monkey starts, or its unfinished tour would go on
        // pressing things during the fit.
        engine::Destroy(&bot.Owner());
        RunFrames();
        return stop == STOPS;
    }

    // Tracked hands come first, then the holdable of the selection. Null means that nothing is
    // held.
    static const engine::GameObject* HeldThing() {
        for (const auto* hand : engine::World::FindComponents<QvTrackedController>())
            if (hand->CurrentlyGrabbedObject()) return hand->CurrentlyGrabbedObject();
        const FloatingHoldable* held = Selection().GetCurrentFloatingHoldable();
        return held ? &held->Owner() : nullptr;
    }

    // The text is the identity of a place, so the same screen counts again with something else in
    // hand or during a fade. Something named Binder held while the manual is open adds ", Binder,
    // manual" to the description.
    static std::string Place() {
        const engine::GameObject* held = HeldThing();
        return fmt::format("{}{}{}{}{}", Whereabouts::Describe(), held ? ", " + held->Name : "",
                           Whereabouts::IsInManual() ? ", manual" : "",
                           Whereabouts::IsTitleListening() ? ", listening" : "",
                           Whereabouts::IsFading() ? ", fading" : "");
    }

    /// The monkey cannot end the game: that only goes to the background, and comes back.
    static void UndoQuitting() {
        if (!Whereabouts::IsIn(State::Quitting)) return;
        engine::Application::OnPause(false);
        EXPECT_TRUE(RunUntil([] { return !Whereabouts::IsIn(State::Quitting); }));
    }

    void AfterFrame() override {
        // Noted before quitting is undone, so that the quitting state itself still counts as a
        // place.
        monkeysPlaces.insert(Place());
        UndoQuitting();
    }

    std::set<std::string> monkeysPlaces;

private:
    // A plain enum, so that the int stop can count through it. STOPS is 6, one past the last stop,
    // and marks the end of the tour.
    enum Stop { FIRST_ROUND, TABLE, MANUAL, MODS, LANGUAGE, LAST_ROUND, STOPS };

    /// After the title the one in use, as a player's choice there may be final.
    ControlType SchemeToGoOnWith() {
        if (SceneManager::Instance || QvInputManager::IsMotionControlMode())
            return QvInputManager::CurrentControlType();
        // Still on the title and without motion control any available scheme will do, so the dice
        // choose one for this bot.
        const std::vector<ControlType> schemes = DefuseBot::AvailableSchemes();
        return schemes[dice.Index(schemes.size())];
    }

    /// It takes up again at the stop that it did not finish.
    Task Tour(DefuseBot& bot) {
        // The count rises only after the bot is back in the setup room. If it is removed during
        // MODS, stop stays 3 and the next bot starts that visit over.
        for (; stop < STOPS; ++stop) {
            co_await bot.GoToSetupRoom();
            // The visits expect empty hands, whatever the fit before has left in them.
            co_await bot.DropHoldable();
            Task visit = Visit(bot);
            co_await visit;
            co_await bot.GoToSetupRoom();
        }
    }

    Task Visit(DefuseBot& bot) {
        switch (stop) {
            case TABLE: return TryEverythingOnTheTable(bot);
            case MANUAL: return OpenTheManual(bot);
            case MODS: return HasMods() ? LookAtAMod(bot) : Task();
            case LANGUAGE: return TakeOtherLanguage(bot);
            default: return PlayARound(bot);
        }
    }

    static Task PlayARound(DefuseBot& bot) {
        // With the seed fixed, a round that has to be repeated after a fit has the same bomb.
        const auto mission = std::make_shared<TestMissionData>(
            TestMissionData{.MissionID = "firsttime", .OverrideBombSeed = true, .RequestedBombSeed = 1});
        co_await bot.StartMission(mission);
        co_await bot.WaitForState(State::Gameplay);
        co_await bot.SolveBomb();
        EXPECT_TRUE(Bomb().IsSolved());
    }

    static Task TryEverythingOnTheTable(DefuseBot& bot) {
        for (FloatingHoldable* thing : Scene().CurrentRoom()->GetComponentsInChildren<FloatingHoldable>())
            co_await bot.PickupHoldable(*thing);
    }

    static Task OpenTheManual(DefuseBot& bot) {
        const auto* booklet = Scene().CurrentRoom()->GetComponentInChildren<ManualHoldable>();
        // A room without the booklet leaves nothing to do, and the stop counts as done.
        if (!booklet) co_return;
        co_await bot.PickupHoldable(*booklet->GetComponent<FloatingHoldable>());
        co_await bot.ChangeToAndSelect(booklet->ShownViewButton());
        co_await engine::Until([] { return Whereabouts::IsInManual() && !Whereabouts::IsFading(); });
    }

    static Task LookAtAMod(DefuseBot& bot) {
        const auto& catalogue = *engine::Ptr(Scene().CurrentRoom()->GetComponentInChildren<ModManagerHoldable>());
        co_await bot.PickupHoldable(*catalogue.GetComponent<FloatingHoldable>());
        co_await bot.ChangeToAndSelect(*catalogue.OpenModManagerButton);
        co_await bot.WaitForState(State::ModManager);
        // An earlier fit or a visit cut short may have enabled the mods already. The warning does
        // not come then, and waiting for it would leave the bot stuck.
        if (!Mods().AreModsEnabled()) {
            co_await bot.WaitForScreen<ModWarningScreen>();
            co_await bot.ChangeToAndSelect(*Shown<ModWarningScreen>().EnableModsButton);
        }
        co_await bot.WaitForScreen<ModManagerMainMenuScreen>();
        co_await bot.ChangeToAndSelect(*Shown<ModManagerMainMenuScreen>().ManageModsButton);
        co_await bot.WaitForScreen<ManageModsScreen>();
        // The sample that SetUp installs provides the first entry; with an empty list at() would
        // throw.
        co_await bot.ChangeToAndSelect(*Shown<ManageModsScreen>().Entries().at(0)->ViewDetailsButton);
        co_await bot.WaitForScreen<ModDetailScreen>();
    }

    template <class Screen>
    static const Screen& Shown() {
        // The cast throws if another screen has the input, so wait for the screen before asking
        // for it here.
        return dynamic_cast<Screen&>(*Whereabouts::ScreenWithInput());
    }

    Task TakeOtherLanguage(DefuseBot& bot) {
        std::vector<std::string> others = Localization::GetAllLanguageCodes();
        // Without the current language the pick is a real change. At least one other has to be
        // there for the dice.
        std::erase(others, Localization::GetCurrentLanguageCode());
        return bot.ChangeLanguage(others[dice.Index(others.size())]);
    }

    std::set<std::string> placesOfFits;
    int stop = FIRST_ROUND;
};
ON_EVERY_DEVICE(MonkeyTour);

TEST_P(MonkeyTour, LeavesAGameInWhichTheDefuserFindsItsWay) {
    // The monkey may resize the screen, so the size is put back after each fit.
    const glm::ivec2 size = engine::Screen::Size();
    std::string way;
    while (!Guide()) {
        // Errors are taken after each turn, so that they can be blamed on the bot or on the
        // monkey.
        ASSERT_THAT(TakeErrors(), testing::IsEmpty()) << "of the defuser, after fits in" << way;
        // A failed expectation inside Guide does not end the test by itself, and without this a
        // stuck bot would be followed by fit after fit.
        ASSERT_FALSE(HasFailure()) << "after fits in" << way;
        // Collects the places of the fits in order, as the way to repeat a failure.
        way += "\n" + Place();
        monkeysPlaces.insert(Place());  // it may leave in its first frame
        HaveAFit(FRAMES_OF_A_FIT);
        LetGoOfEverything();
        UndoQuitting();
        engine::Screen::SetSize(size.x, size.y);
        ASSERT_THAT(TakeErrors(), testing::IsEmpty()) << "of the monkey, after fits in" << way;
    }
    // Guards against a tour that passes because the monkey hardly got anywhere. Parts of the text
    // are enough, since a place may also name what is held.
    for (const char* place :
         {"preloadingScene", "LearnMoreScreen", "TutorialScreen", "LanguageScreen", "Binder", "Gameplay", "PostGame"})
        EXPECT_THAT(monkeysPlaces, testing::Contains(testing::HasSubstr(place)));
    if (HasMods()) {
        EXPECT_THAT(monkeysPlaces, testing::Contains(testing::HasSubstr("ModDetailScreen")));
    }
}

}  // namespace monkey_tour_test
