#include "engine/physics/Physics.h"

#include "engine/Application.h"
#include "engine/log/Console.h"
#include "engine/physics/Collider.h"
#include "engine/physics/FixedJoint.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/assets/Mesh.h"
#include "support/GameTest.h"

using namespace engine;

class PhysicsTest : public GameTest {
protected:
    static Rigidbody& MakeCrate(Vec3 position) {
        GameObject& crate = Make(R"({"components": [{"type": "Rigidbody", "Mass": 2},
                                                    {"type": "BoxCollider", "Size": 0.2, "Center": [0, 0.1, 0]}]})");
        crate.SetPosition(position);
        return *crate.GetComponent<Rigidbody>();
    }
};

TEST_F(PhysicsTest, RaysAndSpheresFindEveryShapeToATenthOfAMillimetre) {
    // Each is 1 cm thick after scaling, and 1 m ahead.
    for (const char* shape : {R"("components": [{"type": "BoxCollider", "Size": 0.02}])",
                              R"("components": [{"type": "SphereCollider", "Radius": 0.01}])",
                              R"("components": [{"type": "CapsuleCollider", "Radius": 0.01, "Height": 0.1}])",
                              R"("box": [0.02, 0.02, 0.02], "components": [{"type": "MeshCollider"}])"}) {
        SCOPED_TRACE(shape);
        GameObject& object =
            Make(fmt::format(R"({{"position": [0, 0, 1], "rotation": [0, 90, 0], "scale": 0.5, {}}})", shape));
        const auto hit = Physics::Raycast({Vec3(0), FORWARD});
        ASSERT_TRUE(hit);
        EXPECT_NEAR(hit->Distance, 0.995f, 1e-4);
        EXPECT_NEAR(hit->Normal.z, -1, 1e-3);
        EXPECT_TRUE(Physics::Raycast({{0.0049f, 0, 0}, FORWARD}));
        EXPECT_FALSE(Physics::Raycast({{0.0051f, 0, 0}, FORWARD}));
        EXPECT_FALSE(Physics::Raycast({{0, 0, 1}, FORWARD})) << "from inside";
        EXPECT_FALSE(Physics::Raycast({Vec3(0), FORWARD}, 0.99f));
        EXPECT_EQ(Physics::OverlapSphere({0, 0, 0.9f}, 0.0951f).size(), 1u);
        EXPECT_EQ(Physics::OverlapSphere({0, 0, 0.9f}, 0.0949f).size(), 0u);
        Destroy(&object);
    }
}

TEST_F(PhysicsTest, RaysSeeLayersAndThePoseOfThisMoment) {
    GameObject& far = Make(R"({"position": [0, 0, 5], "layer": 11, "components": [{"type": "BoxCollider"}]})");
    GameObject& near = Make(R"({"position": [0, 0, 2], "components": [{"type": "BoxCollider", "IsTrigger": true}]})");
    const Ray ray{Vec3(0), FORWARD};
    ASSERT_EQ(Physics::RaycastAll(ray).size(), 2u);
    EXPECT_EQ(&Physics::Raycast(ray)->Collider->Owner(), &near);
    EXPECT_EQ(&Physics::Raycast(ray, 10, MaskOf(11))->Collider->Owner(), &far);

    near.GetComponent<Collider>()->SetEnabled(false);
    far.SetPosition({3, 0, 5});
    EXPECT_FALSE(Physics::Raycast(ray));
}

TEST_F(PhysicsTest, ABodyFallsThroughTriggersLandsSleepsAndIsPushedAwake) {
    Make(
        R"({"name": "Floor", "position": [0, -0.05, 0], "box": [4, 0.1, 4], "components": [{"type": "MeshCollider"}]})");
    Make(R"({"position": [0, 0.6, 0], "components": [{"type": "BoxCollider", "Size": 0.3, "IsTrigger": true}]})");
    Rigidbody& crate = MakeCrate({0, 1, 0});
    std::vector<Contact> contacts;
    crate.OnContact.Add([&](const Contact& contact) { contacts.push_back(contact); });

    ASSERT_TRUE(RunUntil([&] { return crate.IsSleeping(); }, 3));
    EXPECT_NEAR(crate.Owner().Position().y, 0, 0.01);
    ASSERT_FALSE(contacts.empty());
    EXPECT_EQ(contacts[0].Other->Name(), "Floor");
    EXPECT_NEAR(contacts[0].RelativeVelocity.y, std::sqrt(2 * 9.81f), 0.2);

    GameObject& hand = Make(R"({"position": [-0.5, 0.1, 0], "components": [
        {"type": "Rigidbody", "IsKinematic": true}, {"type": "BoxCollider", "Size": 0.15}]})");
    for (int frame = 0; frame < 60; ++frame) {
        hand.SetPosition(hand.Position() + RIGHT * 0.01f);
        RunFrames();
    }
    EXPECT_GT(crate.Owner().Position().x, 0.2f);
}

TEST_F(PhysicsTest, WhatLayOnAThingThatGoesFalls) {
    Make(R"({"position": [0, -0.05, 0], "box": [4, 0.1, 4], "components": [{"type": "MeshCollider"}]})");
    const std::pair<const char*, void (*)(GameObject&)> ways[] = {
        {"destroyed", [](GameObject& support) { Destroy(&support); }},
        {"switched off", [](GameObject& support) { support.GetComponent<BoxCollider>()->SetEnabled(false); }},
        {"moved by code", [](GameObject& support) { support.SetPosition(RIGHT); }},
    };
    for (const auto& [way, leave] : ways) {
        SCOPED_TRACE(way);
        const Ptr<Rigidbody> lower = &MakeCrate({0, 0, 0});
        lower->IsKinematic = true;
        Rigidbody& upper = MakeCrate({0, 0.2f, 0});
        ASSERT_TRUE(RunUntil([&] { return upper.IsSleeping(); }, 3));
        leave(lower->Owner());
        RunSeconds(1);
        EXPECT_NEAR(upper.Owner().Position().y, 0, 0.01);
        Destroy(&upper.Owner());
        if (lower) Destroy(&lower->Owner());
    }
}

TEST_F(PhysicsTest, APileThatSleepsOnASlowlyMovingThingGoesAlong) {
    Rigidbody& deck = MakeCrate({0, 0, 0});
    deck.IsKinematic = true;
    const Rigidbody& lower = MakeCrate({0, 0.2f, 0});
    const Rigidbody& upper = MakeCrate({0, 0.4f, 0});
    ASSERT_TRUE(RunUntil([&] { return lower.IsSleeping() && upper.IsSleeping(); }, 3));
    for (const float secondsPerFrame : {1 / 60.0f, 1 / 10.0f}) {
        for (int frame = 0; frame < 200; ++frame) {
            deck.Owner().SetPosition(deck.Owner().Position() + Vec3(1, 1, 0) * 0.006f * secondsPerFrame);
            Application::RunFrame(secondsPerFrame);
        }
        const Vec3 place = deck.Owner().Position();
        EXPECT_LT(glm::distance(lower.Owner().Position(), place + 0.2f * UP), 0.002f) << secondsPerFrame;
        EXPECT_LT(glm::distance(upper.Owner().Position(), place + 0.4f * UP), 0.002f) << secondsPerFrame;
    }
}

TEST_F(PhysicsTest, WhatLiesOnASlowlyTurningThingTurnsAlong) {
    Rigidbody& deck = MakeCrate({0, 0, 0});
    deck.IsKinematic = true;
    const Rigidbody& crate = MakeCrate({0.05f, 0.2f, 0});
    for (int frame = 1; frame <= 300; ++frame) {
        deck.Owner().SetRotation(Euler(0, 0.1f * frame, 0));
        RunFrames();
    }
    EXPECT_LT(Angle(crate.Owner().Rotation(), deck.Owner().Rotation()), 1);
}

TEST_F(PhysicsTest, LongFramesWakeNothingThatSleepsOnATurnedTable) {
    Make(R"({"position": [0, -0.05, 0], "rotation": [0, 30, 0], "box": [4, 0.1, 4],
             "components": [{"type": "MeshCollider"}]})");
    const Rigidbody& crate = MakeCrate({0, 0, 0});
    Rigidbody& balloon = MakeCrate({0, 1, 0});
    balloon.UseGravity = false;
    balloon.SetVelocity(UP);
    ASSERT_TRUE(RunUntil([&] { return crate.IsSleeping(); }, 3));
    Application::RunFrame(2 * Time::PhysicsStep);
    EXPECT_TRUE(crate.IsSleeping());
}

TEST_F(PhysicsTest, WhatIsBeyondTheLibrarysReachBumpsIntoNothing) {
    Make(R"({"position": [0, -0.05, 0], "box": [4, 0.1, 4], "components": [{"type": "MeshCollider"}]})");
    Make(R"({"components": [{"type": "BoxCollider", "Size": 1e30}]})");
    Make(R"({"position": [0, 0.1, 0], "components": [{"type": "BoxCollider", "Size": 0.2},
                                                     {"type": "Rigidbody", "MaxAngularVelocity": -1e38}]})");
    const auto mesh = std::make_shared<Mesh>();
    mesh->EditSubmeshes().emplace_back(3 << 21, 0);
    mesh->AddQuad({{-2, 0.5f, -2}}, {{-2, 0.5f, 2}}, {{2, 0.5f, 2}}, {{2, 0.5f, -2}});
    GameObject& scan = GameObject::Create("Scan");
    scan.AddComponent<MeshRenderer>().Mesh = mesh;
    std::string warning;
    Console::OnMessage.Add(&warning, [&](const std::string& text, auto&, auto) { warning = text; });
    scan.AddComponent<MeshCollider>();
    Console::OnMessage.Remove(&warning);
    EXPECT_THAT(warning, testing::HasSubstr("Scan: nothing bumps into it"));

    Rigidbody& crate = MakeCrate({0.05f, 1, 0});
    RunSeconds(3);
    EXPECT_LT(glm::length(crate.Owner().Position()), 2);
}

TEST_F(PhysicsTest, AJointCarriesABodyUntilTheLoadIsTooMuch) {
    GameObject& hand = Make(R"({"components": [{"type": "Rigidbody", "IsKinematic": true}]})");
    Rigidbody& crate = MakeCrate({0, 0, 0.3f});
    const Ptr<FixedJoint> joint = &crate.Owner().AddComponent<FixedJoint>();
    joint->Connect(*hand.GetComponent<Rigidbody>());
    joint->BreakForce = 3000;
    int breaks = 0;
    joint->OnBreak.Add([&] { ++breaks; });

    for (int frame = 1; frame <= 90; ++frame) {
        hand.SetPosition(UP * (frame / 90.0f));
        hand.SetRotation(Euler(0, frame, 0));
        RunFrames();
    }
    RunSeconds(0.5f);
    EXPECT_LT(glm::distance(crate.Owner().Position(), Vec3(0.3f, 1, 0)), 0.01f);
    ASSERT_EQ(breaks, 0);

    // The headset had lost the hand.
    hand.SetPosition({2, 1, 0});
    RunFrames();
    hand.SetPosition({0, 1, 0});
    RunSeconds(0.5f);
    ASSERT_EQ(breaks, 0);

    // A trembling hand presses it against a table.
    Make(R"({"position": [0, 0.95, 0], "box": [4, 0.1, 4], "components": [{"type": "MeshCollider"}]})");
    for (const auto& [height, expected] : {std::pair(0.999f, 0), {0.86f, 0}, {0.84f, 1}}) {
        SCOPED_TRACE(height);
        for (int frame = 0; frame < 60 && joint; ++frame) {
            hand.SetPosition({0, height + 0.002f * std::sin(frame * 0.8f), 0});
            RunFrames();
            EXPECT_NEAR(crate.Owner().Position().y, 1, 0.004f);
        }
        EXPECT_EQ(breaks, expected);
    }
    EXPECT_FALSE(joint);
}

TEST_F(PhysicsTest, AfterALongFrameNoHandPushesAThingThroughTheTable) {
    Make(R"({"position": [0, -0.05, 0], "components": [{"type": "BoxCollider", "Size": [4, 0.1, 4]}]})");
    GameObject& hand = Make(R"({"position": [0, 0.5, 0], "components": [{"type": "Rigidbody", "IsKinematic": true}]})");
    Rigidbody& sheet = MakeCrate({0, 0.5f, 0});
    sheet.GetComponent<BoxCollider>()->Size = {0.2f, 0.01f, 0.2f};
    sheet.GetComponent<BoxCollider>()->Center = {0, 0.005f, 0};
    sheet.Owner().AddComponent<FixedJoint>().Connect(*hand.GetComponent<Rigidbody>());
    RunFrames();
    hand.SetPosition({0, 0, 0});
    RunSeconds(0.5f);
    EXPECT_NEAR(sheet.Owner().Position().y, 0, 0.01);
}

TEST_F(PhysicsTest, WhatLeansOnOtherThingsComesToRest) {
    Make(R"({"position": [0, -0.05, 0], "box": [4, 0.1, 4], "components": [{"type": "MeshCollider"}]})");
    for (int pile = 0; pile < 12; ++pile) {
        SCOPED_TRACE(pile);
        std::vector<Rigidbody*> things;
        for (int i = 0; i < 4; ++i) {
            const auto any = [] { return Random::Logic().Range(-1.0f, 1.0f); };
            Rigidbody& thing = *things.emplace_back(&MakeCrate({any() * 0.1f, 0.3f + 0.3f * i, any() * 0.1f}));
            thing.Mass = i % 2 ? 3 : 0.3f;
            thing.GetComponent<BoxCollider>()->Size = {0.4f, i % 2 ? 0.14f : 0.02f, 0.3f};
            thing.Owner().SetRotation(Euler(any() * 40, any() * 180, any() * 40));
        }
        for (int seconds = 0; seconds < 20 && !std::ranges::all_of(things, &Rigidbody::IsSleeping); ++seconds)
            RunSeconds(1);
        EXPECT_TRUE(std::ranges::all_of(things, &Rigidbody::IsSleeping));
        for (Rigidbody* thing : things) Destroy(&thing->Owner());
    }
}
