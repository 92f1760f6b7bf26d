#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/HoldableTarget.h"
#include "core/interaction/IHand.h"
#include "core/interaction/Selectable.h"
#include "engine/physics/FixedJoint.h"
#include "engine/physics/Rigidbody.h"
#include "support/GameTest.h"
#include "support/TestControls.h"

using namespace engine;
using namespace game;

namespace {

// The eye looks along the world's x, so that a mistaken axis shows.
constexpr const char* ROOM = R"({"name": "Room",
  "components": [{"type": "Selectable", "ChildRowLength": 1, "Children": ["Case"]}],
  "children": [
    {"name": "Eye", "position": [0, 1.5, 0], "rotation": [0, 90, 0],
     "components": [{"type": "HoldableTarget", "Settings": {"PositionOffset": [0, 0, -0.1]}}]},
    {"name": "Table", "position": [1, 0.8, 0], "components": [{"type": "BoxCollider", "Size": [1, 0.2, 1]}]},
    {"name": "Case", "position": [1, 1, 0], "box": [0.6, 0.2, 0.4], "selectable": {"Style": "Contour"},
     "components": [
       {"type": "Rigidbody", "IsKinematic": true}, {"type": "BoxCollider", "Size": [0.6, 0.2, 0.4]},
       {"type": "Selectable", "ChildRowLength": 2, "Children": ["Front", "Rear"]},
       {"type": "FloatingHoldable", "HoldableTarget": "/Eye", "DistanceCollider": ".",
        "Faces": [{"Face": "Front", "Selectable": "Front"}, {"Face": "Rear", "Selectable": "Rear"}]}],
     "children": [
       {"name": "Front", "components": [
         {"type": "Selectable", "IsPassThrough": true, "ChildRowLength": 2, "Children": ["../A", "../B"]}]},
       {"name": "Rear", "components": [
         {"type": "Selectable", "IsPassThrough": true, "ChildRowLength": 1, "Children": ["../C"]}]},
       {"name": "A", "position": [-0.2, 0.1, 0.1], "box": [0.1, 0.1, 0.1], "selectable": true},
       {"name": "B", "position": [0.2, 0.1, 0.1], "box": [0.1, 0.1, 0.1], "selectable": true,
        "components": [{"type": "Selectable", "FocusOnInteraction": true, "ChildRowLength": 1, "Children": ["Key"]}],
        "children": [{"name": "Key", "box": [0.02, 0.2, 0.02], "selectable": true}]},
       {"name": "C", "position": [0, -0.1, 0], "box": [0.1, 0.1, 0.1], "selectable": true}]}]})";

MATCHER_P(IsNear, expected, "") {
    *result_listener << fmt::format("({}, {}, {})", arg.x, arg.y, arg.z);
    return glm::distance(arg, expected) < 0.002f;
}

struct Hand : Component, IHand {
    std::vector<bool> Releases;
    void ForceReleaseObject(bool jointBroke) override { Releases.push_back(jointBroke); }
};

}  // namespace

class HoldableTest : public GameTest {
protected:
    void Enter(ControlType type) {
        input = &MakeTestInput(type);
        manager = input->SelectableManager;
        room = &Make(ROOM);
        box = room->Find("Case");
        holdable = box->GetComponent<FloatingHoldable>();
        RunFrames();
        input->SetRootSelectable(room->GetComponent<Selectable>());
        input->SelectRootDefault();
    }

    void Interact() {
        manager->HandleInteract();
        RunSeconds(0.6f);
    }

    void Cancel() {
        manager->HandleCancel();
        RunSeconds(0.6f);
    }

    /// The names of the nodes of which this holds.
    std::string Those(const std::function<bool(Selectable&)>& holds) const {
        std::string names;
        for (Selectable* node : room->GetComponentsInChildren<Selectable>())
            if (holds(*node)) names += (names.empty() ? "" : " ") + node->Name();
        return names;
    }
    std::string Lit() const {
        return Those([](Selectable& node) { return node.Highlight && node.Highlight->IsOn(); });
    }
    std::string Hittable() const { return Those(&Selectable::IsSelectableAreaActive); }

    QvInputManager* input = nullptr;
    SelectableManager* manager = nullptr;
    GameObject *room = nullptr, *box = nullptr;
    FloatingHoldable* holdable = nullptr;
};

TEST_F(HoldableTest, PickUpFocusTwoCancelsAndPutDown) {
    Enter(ControlType::Gamepad);
    EXPECT_EQ(Lit(), "Case");
    EXPECT_EQ(Hittable(), "Case");

    Interact();
    EXPECT_THAT(box->Position(), IsNear(Vec3(0.63f, 1.5f, 0)));
    EXPECT_THAT(box->Up(), IsNear(-RIGHT));
    EXPECT_THAT(box->Forward(), IsNear(UP));
    EXPECT_EQ(Lit(), "A");
    EXPECT_EQ(Hittable(), "A B");

    manager->HandleDirectionChange(Direction::Right, false);
    Interact();
    EXPECT_THAT(box->Find("B")->Position(), IsNear(Vec3(0.52f, 1.5f, 0)));
    EXPECT_EQ(Lit(), "Key");
    EXPECT_EQ(Hittable(), "A Key") << "the next module stays within reach";

    Cancel();
    EXPECT_THAT(box->Position(), IsNear(Vec3(0.63f, 1.5f, 0)));
    EXPECT_EQ(Lit(), "B");
    EXPECT_EQ(Hittable(), "A B");

    Cancel();
    EXPECT_EQ(holdable->HoldState, FloatingHoldable::HoldStateEnum::Idle);
    EXPECT_THAT(box->Position(), IsNear(Vec3(1, 1, 0)));
    EXPECT_THAT(box->Up(), IsNear(UP));
    EXPECT_EQ(Lit(), "Case");
    EXPECT_EQ(Hittable(), "Case");

    Cancel();
    EXPECT_EQ(manager->GetCurrentParent()->Name(), "Room");
}

TEST_F(HoldableTest, TheSpinChoosesTheFaceWhichIsKeptWhenItIsPutDown) {
    Enter(ControlType::Gamepad);
    Interact();
    const std::pair<float, const char*> turns[] = {{95, "A"}, {101, "C"}, {85, "C"}, {361, "A"}, {-160, "C"}};
    for (const auto& [spin, selected] : turns) {
        manager->SetZSpin(spin);
        manager->HandleFaceSelection();
        EXPECT_EQ(Lit(), selected) << spin;
    }
    EXPECT_EQ(Hittable(), "C");

    Cancel();
    EXPECT_THAT(box->Up(), IsNear(-UP));
    Interact();
    EXPECT_EQ(manager->GetZSpin(), 180);
    EXPECT_TRUE(manager->StartedOnBackFace());
    EXPECT_THAT(box->Up(), IsNear(RIGHT));
    EXPECT_THAT(box->Forward(), IsNear(UP));
}

TEST_F(HoldableTest, ALockedSelectionIsLeftNeitherSidewaysNorBackwards) {
    Enter(ControlType::Gamepad);
    Interact();
    manager->LockSelection(box->Find("B")->GetComponent<Selectable>());
    manager->HandleDirectionChange(Direction::Left, false);
    EXPECT_EQ(Lit(), "B");
    Interact();
    Cancel();
    EXPECT_EQ(Lit(), "Key");
    manager->UnlockSelection();
    Cancel();
    EXPECT_EQ(Lit(), "B");
}

TEST_F(HoldableTest, ARefusedCancelKeepsItHeld) {
    Enter(ControlType::Gamepad);
    Interact();
    manager->GetCurrentSelectable()->OnCancel.Add([] { return false; });
    Cancel();
    EXPECT_EQ(manager->GetCurrentFloatingHoldable(), holdable);
    EXPECT_EQ(manager->GetCurrentParent()->Name(), "Front");
}

TEST_F(HoldableTest, ItKeepsItsDistanceAndTwitchesAwayFromAPress) {
    Enter(ControlType::Mouse);
    holdable->FocusDistance = 0.35f;
    Interact();
    EXPECT_EQ(Lit(), "");
    EXPECT_NEAR(holdable->GetDistanceFromCamera(), 0.25f, 0.0011);
    EXPECT_THAT(box->Position(), IsNear(Vec3(0.5f, 1.5f, 0)));

    const Vec3 pressed = box->Find("B")->Position();
    input->AddInteractionPunch(pressed, HapticType::KeypadButton);
    RunFrames(4);
    EXPECT_GT(box->Find("B")->Position().x, pressed.x + 0.002f);
    RunSeconds(1);
    EXPECT_THAT(box->Find("B")->Position(), IsNear(pressed));
}

TEST_F(HoldableTest, InAHandItIsABodyThatComesBackWhenItIsLost) {
    Enter(ControlType::Motion);
    EXPECT_EQ(Hittable(), "Case A Key C");
    GameObject& handObject =
        Make(R"({"position": [1, 1, 0], "components": [{"type": "Rigidbody", "IsKinematic": true}]})");
    auto& hand = handObject.AddComponent<Hand>();
    const auto carryAway = [&] {
        handObject.SetPosition(box->Position());
        RunFrames(2);
        holdable->OnMotionHeld(*handObject.GetComponent<Rigidbody>(), 3000, 1250);
        for (int frame = 0; frame < 100; ++frame) {
            handObject.SetPosition(handObject.Position() + Vec3(0, 0.01f, 0.02f));
            RunFrames();
        }
    };

    carryAway();
    RunSeconds(6);
    EXPECT_GT(box->Position().z, 1.9f) << "never taken out of the hand";
    holdable->Reset();
    RunSeconds(1);
    EXPECT_THAT(hand.Releases, testing::ElementsAre(true));
    EXPECT_LT(glm::distance(box->Position(), Vec3(1, 1, 0)), 0.01f) << "not dragged back";

    carryAway();
    holdable->ReleaseObjectAndDestroyJoint(false);
    RunSeconds(4.8f);
    EXPECT_LT(box->Position().y, 0);
    RunSeconds(1);
    EXPECT_LT(glm::distance(box->Position(), Vec3(1, 1, 0)), 0.01f);
}

TEST_F(HoldableTest, ATargetThatIsInitializedBeforeItStartsKeepsItsAuthoredPose) {
    QvInputManager& controls = MakeTestInput(ControlType::Touch);
    GameObject& eye = *Make(ROOM).Find("Eye");
    eye.GetComponent<HoldableTarget>()->Initialize();
    RunFrames();
    EXPECT_THAT(eye.Position(), IsNear(Vec3(0, 1.5f, -0.1f)));
    controls.SetControlType(ControlType::ThreeDOF);
    EXPECT_THAT(eye.Position(), IsNear(Vec3(0, 1.38f, 0)));
    controls.SetControlType(ControlType::Gamepad);
    EXPECT_THAT(eye.Position(), IsNear(Vec3(0, 1.5f, 0)));
    EXPECT_THAT(eye.Forward(), IsNear(RIGHT));
}
