#include "engine/animation/Animator.h"

#include "engine/render/Renderer.h"
#include "engine/render/assets/Material.h"
#include "support/GameTest.h"

using namespace engine;

namespace {

class AnimatedLamp : public Component {
public:
    float Brightness = 0.25f;
    int Flashes = 0;

    void OnFlashed() { ++Flashes; }
    void Vanish() { Destroy(&Owner()); }

    BOOST_DESCRIBE_CLASS(AnimatedLamp, (Component), (Brightness, OnFlashed, Vanish), (), ())
};
ENGINE_REGISTER(AnimatedLamp);

}  // namespace

class AnimatorTest : public GameTest {
protected:
    Animator& Animate(const std::string& table) {
        GameObject& object = Make(R"({ "components": [ { "type": "AnimatedLamp" } ], "animation": )" + table +
                                  R"(, "children": [ { "name": "Lid", "box": [1, 1, 1], "material": {},
                                      "position": [0, 1, 0] } ] })");
        lamp = object.GetComponent<AnimatedLamp>();
        lid = object.Find("Lid");
        return *object.GetComponent<Animator>();
    }

    Ptr<AnimatedLamp> lamp;
    Ptr<GameObject> lid;
};

TEST_F(AnimatorTest, ABlendTurnsBackFromWhereItIsAndDisablingBeginsAnew) {
    Animator& animator = Animate(R"({
        "Closed": { "when": { "IsOpen": false }, "blend": 1, "ease": "Linear" },
        "Open": { "when": { "IsOpen": true }, "blend": 1, "ease": "Linear", "poses": { "Lid:position": [0, 5, 0] } } })");
    animator.SetBool("IsOpen", true);
    RunFrames(30);
    EXPECT_NEAR(lid->LocalPosition().y, 3, 1e-3);
    animator.SetBool("IsOpen", false);
    RunFrames(30);
    EXPECT_NEAR(lid->LocalPosition().y, 2, 1e-3);
    animator.SetBool("IsOpen", true);
    RunSeconds(2);
    EXPECT_EQ(lid->LocalPosition().y, 5);

    animator.Owner().SetActive(false);
    animator.Owner().SetActive(true);
    RunFrames();
    EXPECT_EQ(lid->LocalPosition().y, 1);
}

TEST_F(AnimatorTest, ATriggerPlaysItsStateAnewWithItsCalls) {
    Animator& animator = Animate(R"({ "Dark": {}, "Flash": { "when": "Flash", "next": "Dark", "poses": [
        { "AnimatedLamp.Brightness": 1, "Lid:active": false, "call": "OnFlashed" },
        { "at": 1, "AnimatedLamp.Brightness": 0 } ] } })");
    for (int flash = 1; flash <= 2; ++flash) {
        animator.SetTrigger("Flash");
        RunFrames(15);
        EXPECT_NEAR(lamp->Brightness, 0.75f, 1e-3);
        EXPECT_FALSE(lid->IsActiveSelf());
        EXPECT_EQ(lamp->Flashes, flash);
    }
    RunSeconds(2);
    EXPECT_EQ(animator.StateName(), "Dark");
    EXPECT_EQ(lamp->Brightness, 0.25f);
    EXPECT_TRUE(lid->IsActiveSelf());
}

TEST_F(AnimatorTest, AWholeStateFinishesBeforeTheChangeThatCameMeanwhile) {
    Animator& animator = Animate(R"({ "Up": { "when": { "Pressed": false } },
        "Down": { "when": "WasPressed", "from": "Up", "whole": true, "blend": 0.5 } })");
    animator.SetTrigger("WasPressed");
    RunFrames(20);
    EXPECT_EQ(animator.StateName(), "Down");
    RunFrames(20);
    EXPECT_EQ(animator.StateName(), "Up");
}

TEST_F(AnimatorTest, ALoopMakesEveryCallAndACallMayDestroyTheObject) {
    Animator& animator = Animate(R"({ "Blink": { "loop": true, "poses": { "at": 0.007, "call": "OnFlashed" } },
        "Leave": { "next": "Blink", "poses": [ { "call": "Vanish" }, { "call": "OnFlashed" } ] } })");
    RunFrames(60);
    EXPECT_EQ(lamp->Flashes, 142);
    animator.Play("Leave");
    RunFrames(2);
    EXPECT_FALSE(lamp);
}

TEST_F(AnimatorTest, AParameterDrivesAMaterialOfTheObjectsOwn) {
    Animator& animator = Animate(R"({ "Heat": { "by": "Grip", "poses": [
        { "Lid:Material.Glow": 0 }, { "at": 1, "Lid:Material.Glow": 8 } ] } })");
    const MaterialPtr shared = lid->GetComponent<Renderer>()->SharedMaterial();
    RunFrames(5);
    animator.SetFloat("Grip", 0.5f);
    RunFrames();
    EXPECT_EQ(lid->GetComponent<Renderer>()->SharedMaterial()->Glow, 4);
    EXPECT_EQ(shared->Glow, 0);
}

TEST_F(AnimatorTest, MistakesAreNamed) {
    const std::pair<const char*, const char*> CASES[] = {
        {R"({ "A": { "poses": { "Lad:scale": 1 } } })", "Lad:scale: no such object"},
        {R"({ "A": { "poses": { "AnimatedLamp.Flashes": 1 } } })", "no described field Flashes"},
        {R"({ "A": { "poses": { "call": "Explode" } } })", "Explode"},
        {R"({ "A": { "next": "B" } })", "B: no such animation state"},
        {R"({ "A": { "loop": true } })", "A: a loop needs a length"},
        {R"({ "A": { "blnd": 1 } })", "A: blnd"},
    };
    for (const auto& mistake : CASES)
        EXPECT_THAT([&] { Animate(mistake.first).Check(); },
                    testing::ThrowsMessage<std::exception>(testing::HasSubstr(mistake.second)));
}
