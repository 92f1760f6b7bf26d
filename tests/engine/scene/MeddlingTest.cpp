/*
 * Puts the component hooks under random stress: Meddler changes the scene from inside its own
 * hooks, tasks and tweens, and its flags check that creation, start and destruction do not repeat
 * and that switching on and off takes turns. The test builds a small family for each seed, lets it
 * meddle for two frames, then loads an empty scene and expects nothing to be left.
 */
#include "engine/scene/Scenes.h"
#include "engine/time/Tween.h"
#include "support/GameTest.h"

namespace {

using namespace engine;

/// Changes the scene at random from inside each of its hooks, tasks and tweens, and checks the life that it is given.
class Meddler : public Component {
public:
    static inline int DeedsLeft = 0;

    ~Meddler() override {
        EXPECT_FALSE(isOn);
        EXPECT_EQ(wasDestroyed, wasCreated);
    }

    static void Meddle() {
        Random& random = Random::Logic();
        if (DeedsLeft <= 0 || random.Index(2) == 0) return;
        // Taken before the deed, because a deed can run hooks that call Meddle again; the falling
        // count is what ends that nesting.
        --DeedsLeft;
        const std::vector<Meddler*> all = World::FindComponents<Meddler>(Search::WithInactive);
        if (all.empty()) return;
        Meddler& one = *all[random.Index(all.size())];
        GameObject& object = one.Owner();
        GameObject& other = all[random.Index(all.size())]->Owner();
        switch (random.Index(9)) {
            case 0: return Destroy(&object);
            case 1: return Destroy(&one);
            case 2: return one.SetEnabled(!one.IsEnabled());
            case 3: return object.SetActive(!object.IsActiveSelf());
            case 4: return object.SetActive(true);
            // Hanging an object under its own descendant would close a loop, so it goes to the
            // root instead.
            case 5: return object.SetParent(other.IsInside(object) ? nullptr : &other);
            case 6: object.AddComponent<Meddler>(); return;
            case 7: Instantiate(object, &other); return;
            default: GameObject::Create("new", &object).AddComponent<Meddler>();
        }
    }

    bool IsOn() const { return isOn; }

private:
    void OnCreated() override {
        EXPECT_FALSE(std::exchange(wasCreated, true));
        StartTask(KeepMeddling());
        Tween::Value(*this, 0, 1, 0.05f, [](float) { Meddle(); });
        Meddle();
    }
    void OnEnabled() override { Switch(true); }
    void OnDisabled() override { Switch(false); }
    void OnStarted() override {
        EXPECT_FALSE(std::exchange(wasStarted, true));
        Meddle();
    }
    void OnStep() override {
        EXPECT_TRUE(wasStarted && isOn && Owner().IsActiveInHierarchy());
        Meddle();
    }
    void OnDestroyed() override {
        EXPECT_FALSE(std::exchange(wasDestroyed, true));
        Meddle();
    }

    void Switch(bool on) {
        // Switching on twice in a row, or off twice, fails here, as the old value must differ from
        // the new one.
        EXPECT_NE(std::exchange(isOn, on), on);
        Meddle();
    }

    Task KeepMeddling() {
        // The loop has no end of its own; the engine must stop the task, and a resume after
        // destruction or while inactive fails the check.
        for (;;) {
            co_await NextFrame();
            EXPECT_TRUE(!IsDestroyed() && Owner().IsActiveInHierarchy());
            Meddle();
        }
    }

    bool wasCreated = false, isOn = false, wasStarted = false, wasDestroyed = false;

    BOOST_DESCRIBE_CLASS(Meddler, (Component), (), (), ())
};
ENGINE_REGISTER(Meddler);

using Meddling = GameTest;

TEST_F(Meddling, EveryComponentGetsAWholeLifeWhateverHooksDoToTheScene) {
    const GameObject& family = Templates::Parse(R"({"components": [{"type": "Meddler"}], "children": [
        {"components": [{"type": "Meddler"}], "children": [{"components": [{"type": "Meddler"}]}]},
        {"components": [{"type": "Meddler"}, {"type": "Meddler"}]}]})");
    AddResource("scenes/empty.json", "{}");
    for (int seed = 0; seed < 2000 && !HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        // Seeding per round lets a failure be repeated from the traced number.
        Random::Logic().Seed(seed);
        Meddler::DeedsLeft = 20;
        Instantiate(family);
        RunFrames(2);
        for (const Meddler* one : World::FindComponents<Meddler>(Search::WithInactive))
            EXPECT_EQ(one->IsOn(), one->IsEnabled() && one->Owner().IsActiveInHierarchy());
        // A few deeds are granted for the change of scene, so hooks can also meddle while the old
        // one is torn down.
        Meddler::DeedsLeft = 5;
        Scenes::Load("empty");
        RunFrames();
        EXPECT_THAT(World::Roots(), testing::IsEmpty());
    }
}

}  // namespace
