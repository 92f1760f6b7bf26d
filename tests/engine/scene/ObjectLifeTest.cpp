#include "engine/Application.h"
#include "engine/data/ContentCheck.h"
#include "engine/scene/Scenes.h"
#include "support/GameTest.h"

namespace {

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

std::string story;

/// Tells of its hooks, and does what the test has planned for them.
class Witness : public Component {
public:
    OptionalPtr<GameObject> Other;
    OptionalPtrs<Witness> Friends;
    int Number = 0;
    bool IsLast = false;

    static inline std::map<std::string, std::function<void(Witness&)>> Plans;

    void SetNumber(int number) { Number = number; }

private:
    void OnCreated() override { Tell("created"); }
    void OnEnabled() override { Tell("enabled"); }
    void OnStarted() override { Tell(IsLast ? "started-last" : "started"); }
    void OnStep() override { Tell("step"); }
    void OnDisabled() override { Tell("disabled"); }
    void OnDestroyed() override { Tell("destroyed"); }
    bool StartsLast() const override { return IsLast; }

    void Tell(const std::string& hook) {
        const std::string line = Name() + "." + hook;
        story += line + " ";
        if (auto plan = Plans.extract(line)) plan.mapped()(*this);
    }

    BOOST_DESCRIBE_CLASS(Witness, (Component), (Other, Friends, Number, IsLast, SetNumber), (), ())
};
ENGINE_REGISTER(Witness);

constexpr const char* FAMILY = R"({"name": "a", "components": [{"type": "Witness", "Other": "c"}], "children": [
    {"name": "b", "components": [{"type": "Witness", "Friends": ["..", "/c", null]}]},
    {"name": "c", "components": [{"type": "Witness"}]}]})";

struct Life {
    const char* Name;
    const char* When;
    void (*Plan)(Witness&);
    const char* Story;  ///< of creation and one frame
};

const Life LIVES[] = {
    {"ParentsFirstThenStartsThenSteps", "", nullptr,
     "a.created a.enabled b.created b.enabled c.created c.enabled | a.started b.started c.started "
     "a.step b.step c.step "},
    {"InactiveObjectsWait", "a.created", [](Witness& a) { a.Other->SetActive(false); },
     "a.created a.enabled b.created b.enabled | a.started b.started a.step b.step "},
    {"NestedCreationEndsInsideTheCall", "b.created", [](Witness&) { GameObject::Create("d").AddComponent<Witness>(); },
     "a.created a.enabled b.created d.created d.enabled b.enabled c.created c.enabled | "
     "a.started d.started b.started c.started a.step d.step b.step c.step "},
    {"NoStepFollowsDeactivation", "b.step", [](Witness& b) { b.Owner().Parent()->SetActive(false); },
     "a.created a.enabled b.created b.enabled c.created c.enabled | a.started b.started c.started "
     "a.step b.step a.disabled b.disabled c.disabled "},
    {"DestroyingItselfSkipsNoSibling", "b.created", [](Witness& b) { Destroy(&b.Owner()); },
     "a.created a.enabled b.created c.created c.enabled | a.started c.started a.step c.step b.destroyed "},
    {"DestructionEndsWithTheFrame", "a.step", [](Witness& a) { Destroy(a.Other); },
     "a.created a.enabled b.created b.enabled c.created c.enabled | a.started b.started c.started "
     "a.step c.disabled b.step c.destroyed "},
    {"MovedAwayBeforeItsTurnItStillWakes", "a.created", [](Witness& a) { a.Other->SetParent(nullptr); },
     "a.created a.enabled b.created b.enabled c.created c.enabled | a.started b.started c.started "
     "a.step b.step c.step "},
};

class ObjectLife : public GameTest, public testing::WithParamInterface<Life> {};

TEST_P(ObjectLife, RunsItsHooksInOrder) {
    if (GetParam().Plan) Witness::Plans[GetParam().When] = GetParam().Plan;
    Make(FAMILY);
    story += "| ";
    RunFrames();
    EXPECT_EQ(story, GetParam().Story);
}
INSTANTIATE_TEST_SUITE_P(, ObjectLife, testing::ValuesIn(LIVES), [](const auto& life) { return life.param.Name; });

using Objects = GameTest;

TEST_F(Objects, OneThatStartsLastWaitsForItsObjectOnly) {
    Make(R"({"name": "a", "components": [{"type": "Witness", "IsLast": true}, {"type": "Witness"}],
             "children": [{"name": "b", "components": [{"type": "Witness"}]}]})");
    RunFrames();
    EXPECT_THAT(story, HasSubstr("a.started a.started-last b.started"));
}

TEST_F(Objects, OneThatIsDestroyedWhileItsParentIsDeactivatedIsStillDisabledAndLosesItsTasks) {
    GameObject& a = Make(FAMILY);
    const TaskHandle task = a.Find("c")->GetComponent<Witness>()->StartTask([]() -> Task { co_await Seconds(1); });
    Witness::Plans["a.disabled"] = [](Witness& a) { Destroy(a.Other); };
    story.clear();
    a.SetActive(false);
    EXPECT_EQ(story, "a.disabled c.disabled b.disabled ");
    EXPECT_FALSE(task.IsRunning());
}

TEST_F(Objects, HandlesAndSearchesLoseADestroyedObjectAtOnce) {
    GameObject& a = Make(FAMILY);
    const Ptr<Witness> c = a.Find("c")->GetComponent<Witness>();
    Destroy(&c->Owner());
    EXPECT_FALSE(c);
    EXPECT_THROW(c->SetNumber(1), std::logic_error);
    EXPECT_EQ(World::FindComponents<Witness>(Search::WithInactive).size(), 2u);
    RunFrames();
    Make(FAMILY);  // takes the freed seats
    EXPECT_FALSE(c);
}

TEST_F(Objects, ACopyPointsIntoItselfAndItsPrototypeStaysInert) {
    GameObject& prototype = Templates::Parse(FAMILY);
    prototype.GetComponent<Witness>()->Number = 7;
    EXPECT_EQ(story, "");
    EXPECT_FALSE(World::FindComponent<Witness>(Search::WithInactive));

    const Witness& a = Instantiate(*prototype.GetComponent<Witness>());
    EXPECT_EQ(a.Number, 7);
    EXPECT_THAT(a.Owner().Find("b")->GetComponent<Witness>()->Friends,
                ElementsAre(&a, a.Owner().Find("c")->GetComponent<Witness>(), nullptr));
}

TEST_F(Objects, AUsedTemplateCanBeChangedAndMethodsAreFoundByName) {
    AddResource("templates/Family.json", FAMILY);
    GameObject& top = Make(R"({"children": [{"use": "Family", "position": [1, 0, 0],
        "parts": {"c": {"components": [{"type": "Witness", "Number": 3}]}}}]})");
    Witness& c = *top.Find("Family")->GetComponent<Witness>()->Other->GetComponent<Witness>();
    EXPECT_EQ(c.Number, 3);
    EXPECT_EQ(c.Owner().Position(), Vec3(1, 0, 0));
    c.Invoke("SetNumber", 4);
    EXPECT_EQ(c.Number, 4);
}

TEST_F(Objects, AnExceptionInAHookIsLoggedAndTheFrameGoesOn) {
    Witness::Plans["a.step"] = [](Witness&) { throw std::runtime_error("oops"); };
    Make(FAMILY);
    RunFrames();
    EXPECT_THAT(TakeErrors(), ElementsAre("oops"));
    EXPECT_THAT(story, HasSubstr("c.step"));
}

TEST_F(Objects, AHeldSceneReplacesAllButWhatIsKeptWhenItIsLetGo) {
    AddResource("scenes/next.json", R"({"children": [{"name": "new", "components": [{"type": "Witness"}]}]})");
    GameObject::Create("old").AddComponent<Witness>();
    const Ptr<GameObject> kept = &GameObject::Create("kept");
    World::KeepAcrossScenes(*kept);
    const auto load = Scenes::Load("next");
    load->AllowActivation = false;
    load->OnCompleted = [] { story += "completed "; };
    RunFrames(2);
    EXPECT_TRUE(load->IsRead);

    story.clear();
    load->AllowActivation = true;
    RunFrames(2);
    EXPECT_EQ(story, "old.step old.disabled old.destroyed new.created new.enabled completed new.started new.step ");
    EXPECT_TRUE(kept);
}

TEST_F(Objects, ReparentingKeepsThePoseInTheWorld) {
    GameObject& parent = Make(R"({"position": [1, 2, 3], "rotation": [0, 90, 0], "scale": 2})");
    GameObject& child = Make(R"({"position": [3, 2, 3]})");
    child.SetParent(&parent);
    EXPECT_LT(glm::distance(child.LocalPosition(), Vec3(0, 0, 1)), 1e-5f);
    parent.SetLocalPosition(Vec3(0));
    EXPECT_LT(glm::distance(child.Position(), Vec3(2, 0, 0)), 1e-5f);
    EXPECT_LT(Angle(child.Rotation(), NO_ROTATION), 1e-3f);
}

TEST_F(Objects, TheContentCheckNamesFileAndPlaceOfEveryMistake) {
    const std::pair<const char*, const char*> mistakes[] = {
        {"{\n\"name\" 1}", "parse error at line 2"},
        {R"({"name": "a", "colur": 1})", "colur: an object has no such key"},
        {R"({"components": [{"type": "Nobody"}]})", "there is no class \"Nobody\""},
        {R"({"name": "a", "components": [{"type": "Witness", "Age": 1}]})", "a: Witness: Witness has no field \"Age\""},
        {R"({"components": [{"type": "Witness", "Number": 1.5}]})", "Number: expected a whole number"},
        {R"({"components": [{"type": "Witness", "Friends": [".", "x"]}]})", "Friends: [1]: there is no object \"x\""},
        {R"({"children": [{"use": "Missing"}]})", "templates/Missing.json: there is no such file"},
        {R"({"children": [{"use": "Bad7"}]})", "Bad7 would contain itself"},
    };
    for (int i = 0; const auto& [text, words] : mistakes) AddResource(fmt::format("templates/Bad{}.json", i++), text);
    const std::vector<std::string> errors = ContentCheck::Run().Errors();
    ASSERT_EQ(errors.size(), std::size(mistakes)) << testing::PrintToString(errors);
    for (std::size_t i = 0; i < errors.size(); ++i) {
        EXPECT_THAT(errors[i], testing::StartsWith(fmt::format("templates/Bad{}.json: ", i)));
        EXPECT_THAT(errors[i], HasSubstr(mistakes[i].second));
    }
}

TEST_F(Objects, AnEventRunsASnapshotOfItsLivingHandlers) {
    Event<int()> event;
    GameObject& first = GameObject::Create("first");
    GameObject& second = GameObject::Create("second");
    event.Add(&first, [&] {
        event.Remove(&second);
        event.Add([] { return 3; });
        return 1;
    });
    event.Add(&second, [] { return 2; });
    EXPECT_EQ(event(), 2);
    event.Add(&second, [] { return 4; });
    Destroy(&first);
    Destroy(&second);
    EXPECT_EQ(event(), 3);
}

}  // namespace
