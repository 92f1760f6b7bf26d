#include <boost/algorithm/string/replace.hpp>

#include "core/BombEvents.h"
#include "core/generation/BombGenerator.h"
#include "core/interaction/HighlightOutline.h"
#include "engine/data/Json.h"
#include "engine/formats/Zip.h"
#include "engine/localization/Localizer.h"
#include "engine/render/DrawList.h"
#include "engine/render/MeshRenderer.h"
#include "engine/text/Text.h"
#include "flow/rooms/FacilityRoom.h"
#include "flow/states/SetupState.h"
#include "mods/adapters/ModBomb.h"
#include "mods/adapters/ModHoldable.h"
#include "mods/adapters/ModModules.h"
#include "mods/adapters/ModRooms.h"
#include "mods/api/JxFramework.h"
#include "progress/RecordManager.h"
#include "progress/missions/MissionUtil.h"
#include "support/ModTest.h"
#include "support/Zipped.h"

namespace {

using namespace game;
using engine::GameObject;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::UnorderedElementsAre;

class Brittle : public engine::Component {
public:
    static inline bool Throws = false;

    Brittle() {
        if (Throws) throw std::runtime_error("it broke");
    }

    void OnStep() override {
        if (Throws) throw std::runtime_error("it broke again");
    }

    BOOST_DESCRIBE_CLASS(Brittle, (engine::Component), (), (), ())
};
ENGINE_REGISTER_FOR_ALL(Brittle);

class OwnKey : public JxSelectable {
    BOOST_DESCRIBE_CLASS(OwnKey, (JxSelectable), (), (), ())
};
ENGINE_REGISTER_FOR_ALL(OwnKey);

class KeyMaker : public engine::Component {
    void OnCreated() override {
        auto& node = NeedComponent<JxSelectable>();
        for (const char* name : {"Key0", "Key1", "Key2"})
            node.Children.emplace_back(&GameObject::Create(name, &Owner()).AddComponent<JxSelectable>());
        node.UpdateChildren();
    }

    BOOST_DESCRIBE_CLASS(KeyMaker, (engine::Component), (), (), ())
};
ENGINE_REGISTER_FOR_ALL(KeyMaker);

class ModPlay : public ModTest {
protected:
    /// A mod whose service has every component through which code talks to the game.
    void LoadWithService() {
        Install("probe", {{"templates/Probe.json", R"({ "components": [ { "for": { "api": ["JxService", "JxBombInfo",
                    "JxGameInfo", "JxGameCommands", "JxGamepad", "JxAudio", "JxModSettings"] }, "each": { "type": "{api}" } } ] })"},
                          {"sounds/boom.ogg", engine::Resources::Read("sounds/effects/snip-1.ogg")},
                          {"templates/Plain.json", ModuleOfType("plain")},
                          {"templates/Needy.json", ModuleOfType("needy", "JxNeedyModule")}});
        LoadMods();
    }

    template <class Api>
    static Api& Service() {
        return *engine::Ptr(Mods().Owner().Find("Probe"))->template GetComponent<Api>();
    }

    void Play(const std::vector<std::string>& modTypes) {
        for (const std::string& type : modTypes)
            Mission.GeneratorSetting.ComponentPools.push_back({.Count = 1, .ModTypes = {type}});
        StartRound({});
    }

    /// Takes a bomb with that module of type "m" in hand.
    const BombComponent& PickUpWith(const std::string& module) {
        Install("a", {{"templates/M.json", module}});
        LoadMods();
        Mission.GeneratorSetting.FrontFaceOnly = true;
        Play({"m"});
        Click(PixelOf(BombNode()));
        return Module(ComponentTypeEnum::Mod);
    }

    /// A thing without parts.
    static constexpr const char* TOY = R"({ "box": 0.1, "components": [
        { "type": "JxHoldable", "HoldableAvailability": "ALL" }, { "type": "JxSelectable" } ] })";

    /// Adds a bomb with one plain module.
    static engine::Ptr<JxBomb> AddBomb() {
        JxGeneratorSetting setting;
        setting.ComponentPools = {{.Count = 1, .ModTypes = {"plain"}}};
        return Service<JxGameCommands>().CreateBomb("", &setting, &PlaceBehindBomb(), "3");
    }

    /// Picks it up, and tells where in the player's picture it is then, from 0 to 1, and how far away.
    static engine::Vec3 PlaceInPictureOnceHeld(const engine::Component& thing) {
        Click(PixelOf(thing.GetComponent<Selectable>()));
        EXPECT_TRUE(Parent()->Owner().IsInside(thing.Owner()));
        const engine::Vec3 place = engine::Camera::Main()->WorldToViewportPoint(thing.Owner().Position());
        Click({10, 10}, engine::MouseButton::Right);
        return place;
    }

    static Selectable* NodeAt(const engine::Component& module, const char* path) {
        return module.Owner().Find(path)->GetComponent<Selectable>();
    }
};

TEST_F(ModPlay, TheSamplesCompassIsSolvedWithTheMouseByItsPageInItsOwnRoomAndCase) {
    InstallSample();
    LoadMods();
    GameplayRoom& cabin = *Mods().GetGameplayRooms().at(0);
    cabin.GetComponent<JxGameplayRoom>()->BombTemplateOverride = &Mods().GetBombs().at(0)->Owner();
    GameplayState::GameplayRoomTemplateOverride = &cabin.Owner();
    Mission.GeneratorSetting.FrontFaceOnly = true;
    Play({"sampleCompass"});
    ASSERT_TRUE(Bomb().GetComponent<ModBomb>());
    EXPECT_TRUE(Round().Room->Owner().Find("Around/Lit")->IsActiveSelf());
    EXPECT_EQ(Round().Room->Owner().GetComponents<Selectable>().size(), 1);

    Click(PixelOf(Round().Room->GetComponentInChildren<ModHoldable>()->GetComponent<Selectable>()));
    Click(PixelOf(NodeAt(*Round().Room, "DeskBell/Plunger")));
    EXPECT_EQ(Parent()->Name(), "DeskBell");
    Click({10, 10}, engine::MouseButton::Right);

    const BombComponent& compass = Module(ComponentTypeEnum::Mod);
    Click(PixelOf(BombNode()));
    Click(PixelOf(compass.GetComponent<Selectable>()));
    // The page's columns, from north round to west.
    const bool isHigh =
        std::ranges::count(Bomb().WidgetManager.GetWidgetQueryResponses("tide"), R"({"tide":"high"})") > 0;
    const std::string column = isHigh ? "0231" : "1203";
    const auto keyFor = [&](int turn) {
        const int heading = std::lround(compass.Owner().Find("Needle")->LocalEulerAngles().y / 90 + 4 + turn) % 4;
        return NodeAt(compass, fmt::format("Key{}", column[heading]).c_str());
    };
    Click(PixelOf(keyFor(1)));
    EXPECT_EQ(Bomb().NumStrikes, 1);
    EXPECT_EQ(RecordManager::Instance().GetCurrentRecord()->Strikes.at(0)->ComponentName, "Compass");
    for (int key = 0; key < 3; ++key) Click(PixelOf(keyFor(0)));
    EXPECT_TRUE(Bomb().IsSolved());
    EXPECT_GT(engine::Audio::CountVoices("SampleMod_bell"), 0);
}

TEST_F(ModPlay, TheGamesOwnRoomAndCaseStayAmongTheCandidatesAndHaveRoomForAHoldable) {
    InstallSample();
    LoadMods();
    std::set<std::string> drawn;
    for (int seed = 1; drawn.size() < 4 && seed < 30; ++seed) {
        EnterRound({ComponentTypeEnum::Wires}, seed);
        drawn.insert({Round().Room->Name(), Bomb().Name()});
        EXPECT_TRUE(Round().Room->GetComponentInChildren<ModHoldable>());
        Scene().ReturnToSetupState();
    }
    EXPECT_THAT(drawn, UnorderedElementsAre("Cabin", "Facility", "SeaChest", "Bomb"));
    drawn.clear();
    for (int team = 0; team < 5; ++team) {
        engine::Random::Logic().Seed(team);
        EnterRound({ComponentTypeEnum::Wires});
        drawn.insert({Round().Room->Name(), Bomb().Name()});
        Scene().ReturnToSetupState();
    }
    EXPECT_EQ(drawn.size(), 2) << "a seed brings the same room and case to every team";
    ReachSetup();
    Click(PixelOf(Scene().SetupState->Room->GetComponentInChildren<ModHoldable>()->GetComponent<Selectable>()));
    EXPECT_EQ(Parent()->Name(), "DeskBell");
}

TEST_F(ModPlay, AThingThatOnlyTurnsTheViewIsHeldBeforeThePlayersEyes) {
    Install("toy", {{"templates/Toy.json", R"({ "box": 0.1,
        "children": [{ "name": "Key", "components": [{ "type": "JxSelectable" }] }],
        "components": [ { "type": "JxHoldable", "HoldableAvailability": "SETUP", "targetRotation": [4, 0, 0] },
                        { "type": "JxSelectable", "Highlight": ".", "Children": ["Key"] }, { "type": "JxHighlightable" } ] })"}});
    LoadMods();
    Scene().ReturnToSetupState();
    ReachSetup();
    const engine::Vec3 place = PlaceInPictureOnceHeld(*Scene().SetupState->Room->GetComponentInChildren<ModHoldable>());
    EXPECT_LT(glm::distance(engine::Vec2(place), engine::Vec2(0.5f)), 0.2f);
    EXPECT_GT(place.z, 0);
}

TEST_F(ModPlay, AModsSetupRoomIsLaidWithTheGamesThingsAndOneInTheBindersCell) {
    Install("den", {{"templates/Toy.json", TOY}, {"templates/Den.json", R"({
        "position": [0, 0.6, 2], "rotation": [0, 180, 0], "scale": 2,
        "children": [ { "for": { "i": 5 }, "each": { "name": "P{i}", "position": ["{i*0.3-0.3}", 0.74, -0.5] } },
            { "name": "Spare", "position": [0.3, 0.74, -0.2], "components": [
                { "type": "JxHoldableSpawnPoint", "SelectableIndexX": 2, "SelectableIndexY": 2 } ] } ],
        "components": [ { "type": "JxSetupRoom", "PlayerSpawnPosition": "P0", "FreeplayDeviceSpawn": "P1",
                          "BombBinderSpawn": "P2", "ModManagerHoldableSpawn": "P3", "DossierSpawn": "P4",
                          "HoldableSpawnPoints": ["Spare"] } ] })"}});
    LoadMods();
    for (int tries = 0; tries < 30 && Scene().SetupState->Room->Name() != "Den"; ++tries) {
        Scene().ReturnToSetupState();
        ReachSetup();
    }
    const SetupRoom& room = *Scene().SetupState->Room;
    ASSERT_EQ(room.Name(), "Den");
    EXPECT_EQ(engine::Quality::Level, engine::QualityLevel::High);
    Click(PixelOf(room.GetComponentInChildren<ModHoldable>()->GetComponent<Selectable>()));
    EXPECT_TRUE(IsHeld());
    Click({10, 10}, engine::MouseButton::Right);
    EXPECT_FALSE(IsHeld());
    EXPECT_LT(PlaceInPictureOnceHeld(*room.HoldableAt(room.LegacySpawnPoints->Bombs)).z, 0.5f) << "it is to be read";
}

TEST_F(ModPlay, OneTemplateIsTheRoomForRoundsAndBetweenThemAndAnotherInItIsScenery) {
    const std::string rooms = R"("components": [
        { "type": "JxSetupRoom", "for": { "place": ["PlayerSpawnPosition", "DossierSpawn", "BombBinderSpawn",
          "FreeplayDeviceSpawn", "ModManagerHoldableSpawn"] }, "each": { "{place}": "." } },
        { "type": "JxGameplayRoom", "for": { "place": ["PlayerSpawnPosition", "DossierSpawn", "BombSpawnPosition",
          "AlarmClockSpawn"] }, "each": { "{place}": "." } } ])";
    Install("den", {{"templates/Den.json", fmt::format(R"({{ "children": [{{ {0} }}], {0} }})", rooms)}});
    LoadMods();
    GameplayState::GameplayRoomTemplateOverride = &Mods().GetGameplayRooms().at(0)->Owner();
    for (int tries = 0; tries < 30 && Scene().SetupState->Room->Name() != "Den"; ++tries) {
        StartRound({ComponentTypeEnum::Wires});
        EXPECT_EQ(Round().Room->Name(), "Den");
        Scene().ReturnToSetupState();
        Reach(State::Setup);
    }
    EXPECT_EQ(Scene().SetupState->Room->Name(), "Den");
}

TEST_F(ModPlay, AThingInTheBombsCellGetsAFreeOneOnTheSideWhereItLies) {
    Install("toy", {{"templates/Toy.json", TOY}});
    LoadMods();
    GameplayState::GameplayRoomTemplateOverride = &engine::Templates::Parse(R"({ "use": "rooms/Facility", "parts": {
        "Spare2": { "components": [{ "type": "HoldableSpawnPoint", "SelectableIndexX": 1, "SelectableIndexY": 1 }] } } })");
    StartRound({ComponentTypeEnum::Wires});
    const Selectable* toy = Round().Room->GetComponentInChildren<ModHoldable>()->GetComponent<Selectable>();
    EXPECT_EQ(BombNode()->GetSelectable(Direction::Down), toy) << "it lies nearer to the player";
    EXPECT_EQ(toy->GetSelectable(Direction::Up), BombNode());
}

TEST_F(ModPlay, KeysOfPartsAndOfTextsThatCodeWritesArePressedAndJudgedUntilTheBombIsDefused) {
    Install("lock", {{"templates/Lock.json", R"({
        "children": [
            { "name": "Plate", "box": [0.19, 0.03, 0.19], "components": [{ "type": "JxHighlightable" }] },
            { "name": "Parts", "position": [-0.04, 0.03, 0], "children": [{ "box": [0.03, 0.02, 0.03] }],
              "components": [{ "type": "JxSelectable", "Highlight": "." }, { "type": "JxHighlightable" }] },
            { "name": "Digit", "position": [0.04, 0.03, 0],
              "children": [{ "name": "Text", "active": false, "text": { "Size": 0.02 } }],
              "components": [{ "type": "OwnKey", "Highlight": "." }, { "type": "JxHighlightable" }] } ],
        "components": [ { "type": "JxBombModule", "ModuleType": "lock" },
                        { "type": "JxSelectable", "Highlight": "Plate", "Children": ["Parts", "Digit"] } ] })"}});
    LoadMods();
    Mission.GeneratorSetting.FrontFaceOnly = true;
    Play({"lock"});
    const BombComponent& lock = Module(ComponentTypeEnum::Mod);
    int presses = 0, timesLit = 0;
    for (const char* name : {"Parts", "Digit"}) {
        auto& key = *lock.Owner().Find(name)->GetComponent<JxSelectable>();
        key.OnHighlight.Add([&] { ++timesLit; });
        key.OnInteract.Add([&] {
            if (++presses == 2) lock.GetComponent<JxBombModule>()->HandlePass();
            if (presses > 2) lock.GetComponent<JxBombModule>()->HandleStrike();
            return false;
        });
    }
    Click(PixelOf(BombNode()));
    Click(PixelOf(lock.GetComponent<Selectable>()));
    GameObject& text = *lock.Owner().Find("Digit/Text");
    text.SetActive(true);
    text.GetComponent<engine::Text>()->Content = "7";
    NodeAt(lock, "Parts")->GetComponentInChildren<engine::MeshRenderer>()->Owner().SetLocalPosition({0, 0, 0.06f});
    RunFrames();
    Click(PixelOf(NodeAt(lock, "Parts")));
    ClickTwice(PixelOf(NodeAt(lock, "Digit")));
    EXPECT_EQ(presses, 3);
    EXPECT_EQ(timesLit, 2);
    EXPECT_TRUE(lock.Owner().Find("Digit")->GetComponentInChildren<HighlightOutline>(engine::Search::WithInactive));
    EXPECT_EQ(Bomb().NumStrikes, 0) << "once it is defused";
}

TEST_F(ModPlay, AModuleThatIsPointedAtDoesNotLightItsKeys) {
    const BombComponent& module = PickUpWith(R"({ "box": [0.19, 0.03, 0.19],
        "children": [{ "name": "Key", "children": [{ "name": "Cap", "components": [{ "type": "JxHighlightable" }] }],
                       "components": [{ "type": "JxSelectable", "Highlight": "Cap" }] }],
        "components": [{ "type": "JxBombModule", "ModuleType": "m" }, { "type": "JxSelectable", "Children": ["Key"] }] })");
    engine::Input::FeedPointer(PixelOf(module.GetComponent<Selectable>()));
    RunFrames();
    EXPECT_TRUE(module.GetComponent<Selectable>()->Highlight->IsOn());
    EXPECT_FALSE(NodeAt(module, "Key")->Highlight->IsOn());
}

TEST_F(ModPlay, HighlightsBelowThatOfAModuleAreOutlinedInItsPlace) {
    const BombComponent& module = PickUpWith(R"({
        "children": [{ "name": "Ring", "box": [0.19, 0.03, 0.19], "components": [{ "type": "JxHighlightable" }] }],
        "components": [{ "type": "JxBombModule", "ModuleType": "m" }, { "type": "JxSelectable", "Highlight": "." },
                       { "type": "JxHighlightable" }] })");
    engine::Input::FeedPointer(PixelOf(module.GetComponent<Selectable>()));
    RunFrames();
    const auto outlines = module.GetComponentsInChildren<HighlightOutline>();
    ASSERT_EQ(outlines.size(), 1);
    EXPECT_TRUE(outlines[0]->Owner().IsInside(*module.Owner().Find("Ring")));
}

TEST_F(ModPlay, AKeyThatGivesWayToThePointerStaysUnderIt) {
    const BombComponent& module = PickUpWith(R"({ "box": [0.19, 0.03, 0.19],
        "children": [{ "name": "Key", "position": [0, 0.03, 0], "children": [{ "name": "Cap", "box": 0.02 }],
                       "components": [{ "type": "JxSelectable", "Highlight": "." }, { "type": "JxHighlightable" }] }],
        "components": [{ "type": "JxBombModule", "ModuleType": "m" }, { "type": "JxSelectable", "Children": ["Key"] }] })");
    Click(PixelOf(module.GetComponent<Selectable>()));
    auto& key = *module.Owner().Find("Key")->GetComponent<JxSelectable>();
    GameObject& cap = *key.Owner().Find("Cap");
    int timesLit = 0;
    key.OnHighlight.Add([&] {
        ++timesLit;
        cap.SetLocalPosition({0.03f, 0, 0});
    });
    key.OnHighlightEnded.Add([&cap] { cap.SetLocalPosition({}); });
    engine::Input::FeedPointer(PixelOf(NodeAt(module, "Key")));
    RunFrames(10);
    EXPECT_EQ(timesLit, 1);
    engine::Destroy(&cap);
    RunFrames();
    EXPECT_EQ(NodeAt(module, "Key")->Highlight->HitBounds().Size, engine::Vec3(0)) << "nothing is left to press";
}

TEST_F(ModPlay, AKeyThatGlidesAwayAtAPressIsOutlinedAndTakesTheNextOneAtItsNewPlace) {
    const BombComponent& module = PickUpWith(R"({ "box": [0.19, 0.03, 0.19],
        "children": [{ "name": "Key", "position": [0, 0.03, 0],
                       "children": [{ "name": "Cap", "box": 0.02 }, { "name": "Later", "active": false, "box": 0.1 }],
                       "components": [{ "type": "JxSelectable", "Highlight": "." }, { "type": "JxHighlightable" }] }],
        "components": [{ "type": "JxBombModule", "ModuleType": "m" }, { "type": "JxSelectable", "Children": ["Key"] }] })");
    Click(PixelOf(module.GetComponent<Selectable>()));
    GameObject& cap = *module.Owner().Find("Key/Cap");
    int presses = 0;
    module.Owner().Find("Key")->GetComponent<JxSelectable>()->OnInteract.Add([&] {
        engine::Tween::MoveLocal(cap, {++presses * 0.03f, 0, 0}, 0.5f);
        return false;
    });
    for (const int wanted : {1, 2}) {
        const engine::Vec2 old(engine::Camera::Main()->WorldToScreenPoint(cap.Position()));
        Click(old);
        Click(old);
        EXPECT_EQ(presses, wanted);
        auto& outline =
            *module.Owner().Find("Key")->GetComponentInChildren<HighlightOutline>(engine::Search::WithInactive);
        engine::DrawList list;
        outline.Submit(list);
        EXPECT_NEAR(outline.LocalBounds().Center.x, cap.LocalPosition().x, 1e-3f);
    }
}

TEST_F(ModPlay, AMouseFindsKeysWhoseAuthorNamesNothingToPointAt) {
    const BombComponent& module = PickUpWith(R"({ "box": [0.19, 0.03, 0.19],
        "children": [{ "name": "Key", "position": [-0.05, 0.03, 0], "box": 0.04, "components": [{ "type": "JxSelectable" }] },
                     { "name": "Panel", "position": [0, 0.03, 0.06], "box": 0.04, "components": [{ "type": "JxSelectable", "Children": ["Inner"] }],
                       "children": [{ "name": "Inner", "components": [{ "type": "JxSelectable" }] }] },
                     { "name": "OfCode", "position": [0.05, 0.03, 0], "components": [{ "type": "MeshRenderer" }] }],
        "components": [{ "type": "JxBombModule", "ModuleType": "m" }, { "type": "JxSelectable", "Children": ["Key", "Panel"] }] })");
    auto& node = *module.GetComponent<JxSelectable>();
    node.Children.emplace_back(&module.Owner().Find("OfCode")->AddComponent<JxSelectable>());
    node.UpdateChildren();
    module.Owner().Find("OfCode")->GetComponent<engine::MeshRenderer>()->Mesh =
        module.Owner().Find("Key")->GetComponent<engine::MeshRenderer>()->Mesh;
    Click(PixelOf(module.GetComponent<Selectable>()));
    int presses = 0;
    for (const auto& key : node.Children) {
        key->OnInteract.Add([&presses] { return ++presses < 0; });
        Click(PixelOf(key->GetComponent<Selectable>()));
        EXPECT_TRUE(key->GetComponent<Selectable>()->Highlight->IsOn());
    }
    EXPECT_EQ(presses, 3);
}

TEST_F(ModPlay, KeysThatAreOnlyPaintedOnAPlateTakePressesBesideAnEmptySlot) {
    const BombComponent& module = PickUpWith(R"({
        "children": [{ "name": "Plate", "box": [0.19, 0.03, 0.19], "components": [{ "type": "JxHighlightable" }] },
                     { "for": { "place": [{ "Name": "Slot", "At": 0, "Scale": 0.3 }, { "Name": "A", "At": 0.04, "Scale": [0.03, 1, 0.03] },
                                          { "Name": "B", "At": 0.08, "Scale": 1 }] },
                       "each": { "name": "{place.Name}", "position": ["{place.At}", 0.015, 0], "scale": "{place.Scale}",
                                 "components": [{ "type": "JxSelectable", "Highlight": "." }, { "type": "JxHighlightable" }] } }],
        "components": [{ "type": "JxBombModule", "ModuleType": "m" },
                       { "type": "JxSelectable", "Highlight": "Plate", "Children": ["Slot", "A", "B"] }] })");
    module.Owner().Find("B")->SetLocalScale({0.03f, 0.01f, 0.03f});  // as a mod's code may do
    Click(PixelOf(module.GetComponent<Selectable>()));
    std::string pressed;
    for (const char* name : {"Slot", "A", "B"}) {
        module.Owner().Find(name)->GetComponent<JxSelectable>()->OnInteract.Add(
            [&pressed, name] { return (pressed += name).empty(); });
        Click(PixelOf(NodeAt(module, name)));
    }
    EXPECT_EQ(pressed, "AB");
}

TEST_F(ModPlay, AsThePlayerLeavesAModHearsTheAlarmClockEndAndCanStrikeNoMore) {
    LoadWithService();
    Mission.GeneratorSetting.NumStrikes = 1;
    Play({"plain"});
    std::vector<bool> heard;
    Service<JxGameInfo>().OnAlarmClockChange.Add([&](bool on) {
        heard.push_back(on);
        if (!on) Module(ComponentTypeEnum::Mod).GetComponent<JxBombModule>()->HandleStrike();
    });
    dynamic_cast<FacilityRoom&>(*Round().Room).TurnOnAlarmClock();
    Round().ExitState();
    EXPECT_THAT(heard, ElementsAre(true, false));
    EXPECT_EQ(RecordManager::Instance().GetCurrentRecord()->Result, GameResultEnum::Incomplete);
    Service<JxGameInfo>().OnAlarmClockChange.Clear();
}

TEST_F(ModPlay, AThingThatVanishesFromTheHandLeavesTheTableInSight) {
    Install("toy", {{"templates/Toy.json", TOY}});
    LoadMods();
    StartRound({ComponentTypeEnum::Wires});
    const engine::Ptr toy = Round().Room->GetComponentInChildren<ModHoldable>();
    Click(PixelOf(toy->GetComponent<Selectable>()));
    ASSERT_TRUE(IsHeld());
    engine::Destroy(&toy->Owner());
    Settle();
    EXPECT_FALSE(IsHeld());
    for (const GameObject* left : engine::World::Roots()) EXPECT_NE(left->Name, "tempTweenHolder");
    Click(PixelOf(BombNode()));
    EXPECT_TRUE(IsHeld());
}

TEST_F(ModPlay, AModuleThatTakesItselfAwayIsNobodysTaskUnlessThePlayerLeaves) {
    Install("a", {{"templates/M.json", ModuleOfType("m")}});
    LoadMods();
    Mission.GeneratorSetting.ComponentPools = {{.Count = 1, .ModTypes = {"m"}}};
    for (const bool isLeaving : {true, false})
        for (const bool isDark : {true, false}) {
            EnterRound({});
            EXPECT_TRUE(isDark || RunUntil([] { return Round().RoundStarted(); }));
            if (isLeaving) Scene().ReturnToSetupState();
            engine::Destroy(&Module(ComponentTypeEnum::Mod).Owner());
            RunFrames();
            const GameResultEnum result = RecordManager::Instance().GetCurrentRecord()->Result;
            EXPECT_EQ(result, isLeaving ? GameResultEnum::Incomplete : GameResultEnum::Defused);
            if (isLeaving) continue;
            Reach(State::PostGame);
            Scene().ReturnToSetupState();
        }
}

TEST_F(ModPlay, ABombCanBePutDownWhoseModuleGoesWhenItsNextKeyIsPressed) {
    Install("a", {{"templates/M.json", R"({
        "children": [{ "for": { "i": 2 }, "each": { "name": "Key{i}", "position": ["{i*0.05}", 0.03, 0], "box": 0.03,
                                                    "components": [{ "type": "JxSelectable" }] } }],
        "components": [{ "type": "JxBombModule", "ModuleType": "m" }, { "type": "JxSelectable", "Children": ["Key0", "Key1"] }] })"}});
    LoadMods();
    Mission.GeneratorSetting.FrontFaceOnly = true;
    Play({"m", "m"});
    GameObject& module = Module(ComponentTypeEnum::Mod).Owner();
    Click(PixelOf(BombNode()));
    Click(PixelOf(module.GetComponent<Selectable>()));
    module.Find("Key0")->GetComponent<JxSelectable>()->OnDeselect.Add([&module] { engine::Destroy(&module); });
    for (const char* key : {"Key0", "Key1"}) Click(PixelOf(module.Find(key)->GetComponent<Selectable>()));
    Click({10, 10}, engine::MouseButton::Right);
    EXPECT_FALSE(IsHeld());
}

TEST_F(ModPlay, ARoundIsWonWhateverItsModulesHaveClearedAway) {
    Install("a", {{"templates/M.json", R"({ "components": [
                      { "type": "JxBombModule", "ModuleType": "m" }, { "type": "JxStatusLightParent" }, { "type": "JxBombInfo" } ] })"},
                  {"templates/N.json", ModuleOfType("needy", "JxNeedyModule")}});
    LoadMods();
    Mission.GeneratorSetting.ComponentPools = {{.Count = 2, .ModTypes = {"m"}}, {.Count = 1, .ModTypes = {"needy"}}};
    EnterRound({});
    RunFrames();
    const NeedyComponent& needy = dynamic_cast<NeedyComponent&>(Module(ComponentTypeEnum::NeedyMod));
    engine::Destroy(&Module(ComponentTypeEnum::Mod).Owner());
    EXPECT_TRUE(RunUntil([] { return Round().RoundStarted(); }));
    EXPECT_EQ(needy.State(), NeedyComponent::NeedyStateEnum::AwaitingActivation) << "nobody has worked on the bomb";

    const JxBombModule& module = *Bomb().GetComponentInChildren<JxBombModule>();
    engine::Destroy(module.GetComponent<JxBombInfo>());
    for (const engine::Component* each : std::initializer_list<const engine::Component*>{&module, &needy})
        for (GameObject* part : std::vector(each->Owner().Children())) engine::Destroy(part);
    module.HandlePass();
    EXPECT_EQ(RecordManager::Instance().GetCurrentRecord()->Result, GameResultEnum::Defused);
}

TEST_F(ModPlay, ACaseIsPickedUpAndEnteredHoweverItIsBuilt) {
    Install("hall", {{"templates/Hall.json", R"({
        "children": [ { "name": "Place", "position": [0.1, 0.9, -0.35] }, { "name": "Box", "active": false,
            "children": [
                { "name": "Case", "rotation": [0, 180, 0], "box": [0.5, 0.2, 0.3], "children": [
                    { "name": "Left", "position": [-0.11, 0.1, 0] }, { "name": "Right", "position": [0.11, 0.1, 0] },
                    { "name": "Back", "position": [0, -0.1, 0], "rotation": [0, 0, 180] } ] },
                { "name": "Rear", "components": [{ "type": "JxBombFace", "Anchors": ["../Case/Back"] }] } ],
            "components": [{ "type": "JxBomb", "Faces": [".", "Rear"], "visualTransform": "Case", "WidgetAreas": ["Case"] },
                           { "type": "JxBombFace", "Anchors": ["Case/Left", "Case/Right"] }] } ],
        "components": [{ "type": "JxGameplayRoom", "BombTemplateOverride": "Box", "for": { "place": ["PlayerSpawnPosition",
            "BombSpawnPosition", "DossierSpawn", "AlarmClockSpawn"] }, "each": { "{place}": "Place" } }] })"}});
    LoadMods();
    GameplayState::GameplayRoomTemplateOverride = &Mods().GetGameplayRooms().at(0)->Owner();
    Mission.GeneratorSetting.FrontFaceOnly = true;
    StartRound({ComponentTypeEnum::Wires});
    ASSERT_TRUE(Bomb().GetComponent<ModBomb>());
    Click(PixelOf(BombNode()));
    const BombComponent& wires = Module(ComponentTypeEnum::Wires);
    Click(PixelOf(wires.GetComponent<Selectable>()));
    EXPECT_EQ(Parent()->Name(), "Wires");
    EXPECT_NEAR(engine::Camera::Main()->WorldToViewportPoint(wires.Owner().Position()).x, 0.5f, 0.01f);
}

TEST_F(ModPlay, ANeedyModuleHearsItsPhasesAndOwnsItsClockWhileItRuns) {
    LoadWithService();
    Mission.GeneratorSetting.TimeBeforeNeedyActivation = 3;
    Play({"plain", "needy"});
    JxNeedyModule& needy = *Module(ComponentTypeEnum::NeedyMod).GetComponent<JxNeedyModule>();
    std::string heard;
    needy.OnNeedyActivation.Add([&] { heard += "on "; });
    needy.OnTimerExpired.Add([&] { heard += "expired "; });
    needy.OnNeedyDeactivation.Add([&] { heard += "off"; });
    EXPECT_EQ(needy.GetNeedyTimeRemaining(), -1);
    EXPECT_EQ(needy.GetRuleGenerationSeed(), 1);

    ASSERT_TRUE(RunUntil([&] { return needy.GetNeedyTimeRemaining() > 0; }));
    needy.SetNeedyTimeRemaining(-1);  // a penalty of more than was left
    RunSeconds(2);
    EXPECT_EQ(Bomb().NumStrikes, 0);
    ASSERT_TRUE(RunUntil([&] { return needy.GetNeedyTimeRemaining() > 0; }));
    needy.HandlePass();
    EXPECT_EQ(needy.GetNeedyTimeRemaining(), -1);
    Module(ComponentTypeEnum::Mod).GetComponent<JxBombModule>()->HandlePass();
    EXPECT_EQ(heard, "on expired on off");
    needy.OnNeedyDeactivation.Clear();
}

TEST_F(ModPlay, ANeedWithoutALimitHasNoneAfterAPenalty) {
    Install("a", {{"templates/M.json", ModuleOfType("plain")}, {"templates/N.json", R"({ "components": [
                      { "type": "JxNeedyModule", "ModuleType": "needy", "CountdownTime": 0 } ] })"}});
    LoadMods();
    Mission.GeneratorSetting.TimeBeforeNeedyActivation = 3;
    Play({"plain", "needy"});
    const JxNeedyModule& needy = *Module(ComponentTypeEnum::NeedyMod).GetComponent<JxNeedyModule>();
    ASSERT_TRUE(RunUntil([&] { return needy.GetNeedyTimeRemaining() == 0; }));
    needy.SetNeedyTimeRemaining(-5);
    RunSeconds(1);
    EXPECT_EQ(needy.GetNeedyTimeRemaining(), -5) << "it would be -1 once it has run out";
}

TEST_F(ModPlay, AServiceFollowsTheGameAndCommandsIt) {
    LoadWithService();
    auto& info = Service<JxBombInfo>();
    auto& commands = Service<JxGameCommands>();
    const auto states = std::make_shared<std::vector<JxGameInfo::State>>();
    Service<JxGameInfo>().OnStateChange.Add([states](JxGameInfo::State state) { states->push_back(state); });
    EXPECT_FALSE(info.IsBombPresent());
    EXPECT_EQ(info.GetStrikes(), 0);
    EXPECT_EQ(Service<JxGameInfo>().GetAvailableModuleInfo()->at(MissionUtil::SOLVABLE_KINDS.size()).ModuleId, "plain");
    EXPECT_THROW(commands.StartMission("firsttime", "7 dwarfs"), std::invalid_argument);

    JxMission mission;
    mission.GeneratorSetting.ComponentPools = {
        {.Count = 1, .ComponentTypes = {JxComponentPool::ComponentTypeEnum::Wires}},
        {.Count = 1, .ModTypes = {"needy"}}};
    commands.StartMission(mission, " -7 ");
    Reach(State::Gameplay);
    ASSERT_TRUE(RunUntil([] { return Round().RoundStarted(); }));
    EXPECT_EQ(states->back(), JxGameInfo::State::Gameplay);
    EXPECT_EQ(Bomb().Seed, -7);
    EXPECT_THAT(info.GetModuleIDs(), UnorderedElementsAre("Wires", "needy"));
    EXPECT_THAT(info.GetSolvableModuleIDs(), ElementsAre("Wires"));
    EXPECT_EQ(info.QueryWidgets(JxBombInfo::QUERYKEY_GET_SERIAL_NUMBER, "").size(), 1);

    JxBomb* second = commands.CreateBomb("", &mission.GeneratorSetting, &GameObject::Create("Place"), "3");
    RunSeconds(1);
    EXPECT_THAT(commands.GetBombs(), ElementsAre(Bomb().GetComponent<JxBomb>(), second));
    EXPECT_LT(Round().Bombs[1]->GetTimer()->TimeRemaining, 300);
    EXPECT_FALSE(commands.RemoveSolvedBomb(second));

    info.OnBombExploded.Add([&commands] { commands.CauseStrike("once more"); });
    for (const char* reason : {"one", "two", "three"}) commands.CauseStrike(reason);
    EXPECT_TRUE(Bomb().HasDetonated());
    EXPECT_FALSE(engine::Audio::IsBusMuted(engine::Audio::FindGroup("probe_boom")->Bus));
    const auto record = RecordManager::Instance().GetCurrentRecord();
    EXPECT_EQ(record->Strikes.size(), 6) << "for both bombs";
    EXPECT_EQ(record->Strikes.at(record->GetStrikeCount() - 1)->ComponentName, "three");
}

TEST_F(ModPlay, ABombThatAModAddsIsPickedUpAndDefusedAndCanBeTakenFromThePlayersHands) {
    LoadWithService();
    Play({"plain"});
    const auto& commands = Service<JxGameCommands>();
    JxGeneratorSetting setting;
    setting.ComponentPools = {{.Count = 1, .ModTypes = {"plain"}}};
    const auto add = [&](const char* place) {
        JxBomb* added = commands.CreateBomb("", &setting, Round().Room->Owner().Find(place), "3");
        Settle();
        return engine::Ptr(added);
    };
    const auto solve = [](const engine::Component& bomb) {
        bomb.GetComponentsInChildren<JxBombModule>().at(0)->HandlePass();
    };
    const Selectable& grid = *Round().Room->GetComponent<Selectable>();
    const engine::Ptr second = add("Spare2");
    const std::size_t cells = grid.Children.size();
    while (grid.Children.size() == cells) add("Spare0");

    Click(PixelOf(second->GetComponent<Selectable>()));
    EXPECT_TRUE(Parent()->Owner().IsInside(second->Owner()));
    solve(*second);
    EXPECT_TRUE(commands.RemoveSolvedBomb(second));
    Settle();
    EXPECT_FALSE(second);
    EXPECT_EQ(Parent(), QvInputManager::Instance->RootSelectable());
    Click(PixelOf(BombNode()));
    EXPECT_TRUE(Parent()->Owner().IsInside(Bomb().Owner()));
    solve(Bomb());
    EXPECT_EQ(Scene().CurrentState(), State::Gameplay);
    Bomb().GetComponentsInChildren<JxBombModule>().at(0)->HandleStrike();
    EXPECT_EQ(Bomb().NumStrikes, 0) << "it judged a press too late";
    const float untilFirst = Bomb().GetTimer()->TimeElapsed();
    RunSeconds(2);
    for (const auto& other : std::vector(Round().Bombs)) solve(*other);
    Reach(State::PostGame);
    EXPECT_GT(RecordManager::Instance().GetCurrentRecord()->TimeElapsed, untilFirst);
    EXPECT_FALSE(add("Spare0")) << "it would go off among the results";
}

TEST_F(ModPlay, ABombThatAModAddsIsHeldWhereTheFirstOneIsInEveryRoom) {
    InstallSample();
    LoadWithService();
    Mission.GeneratorSetting.ComponentPools = {{.Count = 1, .ModTypes = {"plain"}}};
    for (GameObject* room : {&engine::Templates::Get("rooms/Facility"), &Mods().GetGameplayRooms().at(0)->Owner()}) {
        GameplayState::GameplayRoomTemplateOverride = room;
        StartRound({});
        const engine::Ptr second = AddBomb();
        Settle();
        const engine::Vec3 usual = PlaceInPictureOnceHeld(Bomb()), place = PlaceInPictureOnceHeld(*second);
        EXPECT_LT(glm::distance(engine::Vec2(usual), engine::Vec2(0.5f)), 0.1f) << room->Name;
        EXPECT_GT(usual.z, 0.3f) << room->Name;
        EXPECT_LT(glm::distance(place, usual), 0.01f) << room->Name;
        Scene().ReturnToSetupState();
    }
}

TEST_F(ModPlay, ABombThatAModAddsIsSwitchedOnWithTheOthersOrAtOnce) {
    LoadWithService();
    Mission.GeneratorSetting.ComponentPools = {{.Count = 1, .ModTypes = {"plain"}}};
    EnterRound({});
    GameObject& tag = Make(R"({ "components": [ { "type": "JxWidget" }, { "type": "ModWidget" } ] })");
    Bomb().WidgetManager.AddWidget(*tag.GetComponent<Widget>());
    tag.GetComponent<JxWidget>()->OnWidgetActivate.Add([] { AddBomb(); });
    Module(ComponentTypeEnum::Mod).GetComponent<JxBombModule>()->OnActivate.Add([] { AddBomb(); });
    Service<JxGameInfo>().OnLightsChange.Add([](bool on) {
        if (on) AddBomb();
    });
    AddBomb();
    ASSERT_TRUE(RunUntil([] { return Round().Bombs.size() == 5; }));
    RunSeconds(0.1f);
    const auto expectOn = [](bool isCounting) {
        for (const game::Bomb* bomb : Round().Bombs) {
            EXPECT_TRUE(std::ranges::all_of(bomb->BombComponents, [](const auto& each) { return each->IsActive; }));
            EXPECT_EQ(bomb->GetTimer()->IsUpdating(), isCounting);
            EXPECT_NEAR(bomb->GetTimer()->TimeRemaining, Bomb().GetTimer()->TimeRemaining, 0.02f);
        }
    };
    expectOn(/*isCounting=*/false);
    ASSERT_TRUE(RunUntil([] { return Round().RoundStarted(); }));
    AddBomb();
    RunFrames(3);
    expectOn(/*isCounting=*/true);
}

TEST_F(ModPlay, OfTwoBombsTheFirstToExplodeEndsTheRound) {
    LoadWithService();
    Play({"plain"});
    AddBomb();
    Settle();
    int explosions = 0;
    BombEvents::OnBombDetonated.Add(this, [&] { ++explosions; });
    Bomb().GetTimer()->TimeRemaining = 2;
    Round().Bombs.back()->GetTimer()->TimeRemaining = 1;
    Reach(State::PostGame);
    EXPECT_EQ(explosions, 1);
}

TEST_F(ModPlay, AServiceStartsMissionsFromWhereverARoundCanBegin) {
    LoadWithService();
    const auto& commands = Service<JxGameCommands>();
    JxMission mission;
    mission.GeneratorSetting.ComponentPools = {{.Count = 1, .ModTypes = {"plain"}}};
    const auto expectRound = [](int seed) {
        EXPECT_TRUE(RunUntil([seed] {
            return SceneManager::Instance && Scene().GameplayState && Round().RoundStarted() && Bomb().Seed == seed;
        })) << seed;
    };
    using Entered = JxGameInfo::State;
    const auto seeds = std::make_shared<std::map<Entered, const char*>>();
    Service<JxGameInfo>().OnStateChange.Add([seeds, mission, &commands](Entered state) {
        if (const auto seed = seeds->extract(state)) commands.StartMission(mission, seed.mapped());
    });
    JxMission practice = mission;  // without limits
    practice.GeneratorSetting.TimeLimit = std::numeric_limits<float>::infinity();
    practice.GeneratorSetting.NumStrikes = std::numeric_limits<int>::max();
    commands.StartMission(practice, "1");
    expectRound(1);
    RunFrames(2);
    EXPECT_FALSE(Bomb().HasDetonated());
    mission.DisplayName = "The next";
    commands.StartMission(mission, "2");
    expectRound(2);
    EXPECT_EQ(engine::Localizer::Translate(Round().Mission->DisplayNameTerm), "The next");

    *seeds = {{Entered::PostGame, "3"}, {Entered::Setup, "4"}};
    for (int strike = 0; strike < 3; ++strike) commands.CauseStrike("late");
    expectRound(3);
    Scene().ReturnToSetupState();
    expectRound(4);

    commands.StartMission("absent", "5");
    RunSeconds(1);
    EXPECT_EQ(Scene().CurrentState(), State::Gameplay);
    EXPECT_THAT(Warnings, Contains(HasSubstr("Mod \"probe\" cannot start a mission now: there is no \"absent\"")));

    Module(ComponentTypeEnum::Mod).GetComponent<JxBombModule>()->HandlePass();
    commands.StartMission(mission, "5");
    Reach(State::PostGame);
    EXPECT_THAT(Warnings, Contains(HasSubstr("Mod \"probe\" cannot start a mission now: the game's state")));
    EXPECT_EQ(GameplayState::BombSeedToUse, 4);
}

TEST_F(ModPlay, AComponentThatATemplateLacksIsNamedAndTheRoundGoesOn) {
    InstallSample();
    const std::string path = "mods/SampleMod/SampleMod.bundle";
    Files files = engine::UnzipFile(path);
    boost::replace_first(files.at("templates/BilgePump.json"), R"({ "type": "JxAudio" },)", "");
    Write("SampleMod/SampleMod.bundle", Zipped(files));
    LoadMods();
    Play({"sampleCompass", "sampleBilgePump"});
    EXPECT_THAT(TakeErrors(), ElementsAre(AllOf(HasSubstr("SampleMod's BilgePump on "), HasSubstr("needs a JxAudio"))));
}

TEST_F(ModPlay, AServiceReadsThePadItsSettingsAndSoundsThatAreNotThere) {
    Write("probe/modSettings.json", "first");
    LoadWithService();
    EXPECT_EQ(Service<JxModSettings>().Settings, "first");
    Write("../data/Modsettings/probe-settings.txt", "edited");
    Service<JxModSettings>().RefreshSettings();
    EXPECT_EQ(Service<JxModSettings>().Settings, "edited");

    Service<JxAudio>().PlaySoundAtTransformWithRef("absent", Mods().Owner())->StopSound();
    const JxAudio::Ref alarm =
        Service<JxAudio>().PlayGameSoundAtTransformWithRef(JxAudio::SoundEffect::NeedyWarning, Mods().Owner());
    EXPECT_EQ(engine::Audio::CountVoices("needy_warning"), 1);
    alarm->StopSound();
    RunFrames();
    EXPECT_EQ(engine::Audio::CountVoices("needy_warning"), 0);
    GameObject& place = GameObject::Create("Place");
    Service<JxAudio>().PlayGameSoundAtTransform(JxAudio::SoundEffect::AlarmClockBeep, place);
    place.SetActive(false);
    RunFrames(2);
    EXPECT_EQ(engine::Audio::CountVoices("alarm_clock_beep"), 0) << "nor does a loop outlast its place";

    const engine::SharedDevice pad = Plug();
    QvInputManager::Instance->SetCurrentDevice(pad);
    pad->FeedButton(engine::PadControl::Action4, true);
    pad->FeedTrigger(engine::PadControl::RightTrigger, 1);
    RunFrames();
    EXPECT_TRUE(Service<JxGamepad>().GetButtonDown(JxGamepad::ButtonEnum::Y));
    EXPECT_FALSE(Service<JxGamepad>().GetButtonDown(JxGamepad::ButtonEnum::Y, /*controller=*/3));
    EXPECT_EQ(Service<JxGamepad>().GetAxisValue(JxGamepad::AxisEnum::RT), 1);
}

TEST_F(ModPlay, WhatAModsHandlerThrowsIsLoggedUnderItsNameAndTheRoundGoesOn) {
    LoadWithService();
    Mission.GeneratorSetting.ComponentPools = {{.Count = 1, .ModTypes = {"plain"}}};
    EnterRound({ComponentTypeEnum::Wires});
    Module(ComponentTypeEnum::Mod).GetComponent<JxBombModule>()->OnActivate.Add([] { throw 7; });
    EXPECT_TRUE(RunUntil([] { return Round().RoundStarted(); }));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Mod \"probe\" failed")));
}

TEST_F(ModPlay, AConstructorThatThrowsCostsItsComponentAndNotTheRound) {
    Install("a", {{"templates/M.json", R"({ "components": [ { "type": "Brittle" },
                                            { "type": "JxBombModule", "ModuleType": "brittle" } ] })"}});
    LoadMods();
    Brittle::Throws = true;
    Play({"brittle"});
    Brittle::Throws = false;
    EXPECT_TRUE(Round().RoundStarted());
    EXPECT_FALSE(Module(ComponentTypeEnum::Mod).GetComponent<Brittle>());
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("it broke")));
}

TEST_F(ModPlay, AStepThatKeepsThrowingIsToldOnce) {
    Install("a", {{"templates/S.json", R"({ "components": [ { "type": "Brittle" }, { "type": "JxService" } ] })"}});
    LoadMods();
    Brittle::Throws = true;
    RunFrames(5);
    Brittle::Throws = false;
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("it broke again")));
}

TEST_F(ModPlay, ABombWithNothingToSolveLeadsBackToTheSetupRoom) {
    LoadWithService();
    JxMission mission;
    mission.GeneratorSetting.ComponentPools = {{.Count = 1, .ModTypes = {"needy"}}};
    Service<JxGameCommands>().StartMission(mission, "1");
    ASSERT_TRUE(RunUntil([] { return !SceneManager::Instance || !Scene().SetupState; }));
    Reach(State::Setup);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("has nothing to solve")));
}

TEST_F(ModPlay, ANodeTakesNewChildrenWhileThePlayerIsAmongThem) {
    InstallSample();
    LoadMods();
    Mission.GeneratorSetting.FrontFaceOnly = true;
    Play({"sampleCompass"});
    const BombComponent& compass = Module(ComponentTypeEnum::Mod);
    Click(PixelOf(BombNode()));
    Click(PixelOf(compass.GetComponent<Selectable>()));
    QvInputManager::Instance->Select(NodeAt(compass, "Key1"));

    JxSelectable& node = *compass.GetComponent<JxSelectable>();
    JxSelectable& added = GameObject::Create("Added", &compass.Owner()).AddComponent<JxSelectable>();
    int ends = 0;
    added.OnInteractEnded.Add([&ends] { ++ends; });
    node.Children = {nullptr, &added};
    node.UpdateChildren(&added);
    Selectable* selected = QvInputManager::Instance->GetCurrentSelectable();
    ASSERT_EQ(selected, NodeAt(compass, "Added"));
    selected->OnInteractEnded();
    selected->HandleInteract();
    selected->OnInteractEnded();
    EXPECT_EQ(ends, 1);
}

TEST_F(ModPlay, AGamepadReachesTheKeysThatAModulesCodeHasMade) {
    Install("a", {{"templates/M.json", R"({
        "children": [{ "name": "Panel", "components": [{ "type": "JxSelectable" }, { "type": "KeyMaker" }] }],
        "components": [{ "type": "JxBombModule", "ModuleType": "keys" }, { "type": "JxSelectable", "Children": ["Panel"] }] })"}});
    LoadMods();
    Mission.GeneratorSetting.FrontFaceOnly = true;
    Play({"keys"});
    JxSelectable& node = *Module(ComponentTypeEnum::Mod).Owner().Find("Panel")->GetComponent<JxSelectable>();

    const engine::SharedDevice pad = Plug();
    using enum engine::PadControl;
    for (const auto control : {Action1, Action1, Action1, Action1, DPadRight, DPadRight}) Tap(pad, control);
    EXPECT_EQ(QvInputManager::Instance->GetCurrentSelectable(), NodeAt(node, "Key2"));

    int presses = 0, ends = 0;
    for (const auto& key : node.Children) key->OnInteract.Add([&presses] { return ++presses < 0; });
    NodeAt(node, "Key1")->Owner().SetActive(false);
    Tap(pad, DPadLeft);
    EXPECT_EQ(QvInputManager::Instance->GetCurrentSelectable(), NodeAt(node, "Key0"));
    NodeAt(node, "Key0")->Owner().SetActive(false);
    Tap(pad, Action1);
    EXPECT_EQ(presses, 0) << "nobody sees it any more";

    node.Children.clear();
    node.UpdateChildren();
    EXPECT_FALSE(QvInputManager::Instance->GetCurrentSelectable());
    node.OnInteractEnded.Add([&ends] { ++ends; });
    Tap(pad, Action1);
    EXPECT_EQ(ends, 1);
}

TEST_F(ModPlay, TheLightsComeOnAroundAPlayerWhoIsInAModuleWithoutKeys) {
    Install("a", {{"templates/M.json", R"({ "box": [0.19, 0.03, 0.19], "components": [
                      { "type": "JxBombModule", "ModuleType": "bare" }, { "type": "JxHighlightable" },
                      { "type": "JxSelectable", "Highlight": "." } ] })"}});
    LoadMods();
    Mission.GeneratorSetting = {.FrontFaceOnly = true, .ComponentPools = {{.Count = 1, .ModTypes = {"bare"}}}};
    EnterRound({});
    RunFrames();
    Selectable* module = Module(ComponentTypeEnum::Mod).GetComponent<Selectable>();
    for (Selectable* node : {BombNode(), module}) Click(PixelOf(node));
    ASSERT_FALSE(Round().RoundStarted());
    ASSERT_TRUE(RunUntil([] { return Round().RoundStarted(); }));
    EXPECT_EQ(Parent(), module);
}

TEST_F(ModPlay, APlayerGoesAtOnceFromOneModuleWithoutKeysToTheNext) {
    Install("a", {{"templates/M.json", R"({ "box": [0.19, 0.03, 0.19], "components": [
                      { "type": "JxBombModule", "ModuleType": "bare" }, { "type": "JxHighlightable" },
                      { "type": "JxSelectable", "Highlight": "." } ] })"}});
    LoadMods();
    Mission.GeneratorSetting = {.FrontFaceOnly = true, .ComponentPools = {{.Count = 2, .ModTypes = {"bare"}}}};
    StartRound({});
    Click(PixelOf(BombNode()));
    for (const BombComponent* module : Bomb().BombComponents) {
        const auto* node = module->GetComponent<Selectable>();
        if (!node) continue;
        Hold(PixelOf(node));
        Release();
        EXPECT_EQ(Parent(), node);
    }
}

/// A module whose keys are on a panel of their own, with the player among them.
class ModPanel : public ModPlay {
protected:
    ModPanel() {
        Install("a", {{"templates/M.json", R"({ "children": [
            { "name": "Plate", "box": [0.19, 0.03, 0.19], "components": [{ "type": "JxHighlightable" }] },
            { "name": "Panel", "position": [0, 0.03, 0], "box": [0.1, 0.02, 0.1],
              "children": [{ "name": "Key", "components": [{ "type": "JxSelectable" }] }],
              "components": [{ "type": "JxSelectable", "Highlight": ".", "Children": ["Key"] }, { "type": "JxHighlightable" }] } ],
        "components": [{ "type": "JxBombModule", "ModuleType": "panels" },
                       { "type": "JxSelectable", "Highlight": "Plate", "Children": ["Panel"] }] })"}});
        LoadMods();
        Mission.GeneratorSetting.FrontFaceOnly = true;
        Play({"panels"});
        BombComponent& module = Module(ComponentTypeEnum::Mod);
        Click(PixelOf(BombNode()));
        for (Selectable* node : {module.GetComponent<Selectable>(), NodeAt(module, "Panel")}) Click(PixelOf(node));
        EXPECT_EQ(Parent(), NodeAt(module, "Panel"));
    }
};

TEST_F(ModPanel, DoesNotKeepThePlayerWhenItGoes) {
    engine::Destroy(&Parent()->Owner());
    Click({10, 10}, engine::MouseButton::Right);
    EXPECT_TRUE(IsSeenWhole());
}

TEST_F(ModPanel, ShowsTheWholeBombOnceItsModuleGoes) {
    engine::Destroy(&Module(ComponentTypeEnum::Mod).Owner());
    Settle();
    EXPECT_NEAR(glm::distance(engine::Camera::Main()->Owner().Position(), Bomb().Owner().Position()), 0.63f, 0.05f);
    Click({10, 10}, engine::MouseButton::Right);
    EXPECT_FALSE(IsHeld());
}

TEST_F(ModPanel, GivesWayToTheWholeBombOnceThatIsDefused) {
    Module(ComponentTypeEnum::Mod).HandlePass();
    RunSeconds(1.5f);
    EXPECT_TRUE(IsSeenWhole());
}

}  // namespace
