#include "devtools/probes/Paint.h"
#include "engine/Engine.h"
#include "engine/headset/Headset.h"
#include "engine/input/Input.h"
#include "engine/log/Console.h"
#include "engine/text/Text.h"
#include "input/AbstractVRDevice.h"
#include "input/PlayerController.h"

namespace game {
namespace {

using engine::Vec3;

const engine::Logger orientationLog("OrientationSensor");

}  // namespace

/// Tunes where a controller's model sits: the left stick moves it along one axis, the right hand's upper button chooses
/// the next, and the left grip and trigger tilt it. A slave is its mirror image.
class ControllerTransformOffset : public engine::Component {
public:
    bool Slave = false;
    engine::OptionalPtr<engine::Text> text;  ///< a slave needs none

private:
    static constexpr std::string_view AXES = "xyz";
    static constexpr float METRES_PER_SECOND = 0.01f, DEGREES_PER_SECOND = 50;

    void OnStep() override {
        if (Slave) return MirrorOther();
        if (const engine::Headset* headset = engine::Headset::Current()) Tune(*headset);
        const Vec3 position = Owner().LocalPosition();
        text->Content = fmt::format("State: {3}\nLocalPosition: {0:.4f} {1:.4f} {2:.4f}\nLocalRotation: {4:.3f}",
                                    position.x, position.y, position.z, AXES[axis], Owner().LocalEulerAngles().x);
    }

    void MirrorOther() const {
        for (const auto* other : engine::World::FindComponents<ControllerTransformOffset>()) {
            if (other == this) continue;
            Owner().SetLocalPosition(other->Owner().LocalPosition() * Vec3(-1, 1, 1));
            return Owner().SetLocalRotation(other->Owner().LocalRotation());
        }
    }

    void Tune(const engine::Headset& headset) {
        if (headset.Hand(engine::Side::Right).WentDown(engine::ControllerButton::Two)) axis = (axis + 1) % 3;
        const engine::Controller& left = headset.Hand(engine::Side::Left);
        Vec3 position = Owner().LocalPosition();
        position[axis] += left.Pad.x * engine::Time::Delta() * METRES_PER_SECOND;
        eulerX += (left.Grip - left.Trigger) * engine::Time::Delta() * DEGREES_PER_SECOND;
        Owner().SetLocalPosition(position);
        Owner().SetLocalEulerAngles({eulerX, 0, 0});
    }

    int axis = 0;
    float eulerX = 0;

    BOOST_DESCRIBE_CLASS(ControllerTransformOffset, (engine::Component), (Slave, text), (), ())
};

/// Logs which of the six directions its object faces, whenever that changes.
class OrientationSensor : public engine::Component {
    struct Facing {
        const char* Name;
        Vec3 Direction;
    };
    static constexpr Facing FACINGS[] = {{"Up", {0, 1, 0}},    {"Down", {0, -1, 0}},   {"Left", {-1, 0, 0}},
                                         {"Right", {1, 0, 0}}, {"Forward", {0, 0, 1}}, {"Back", {0, 0, -1}}};

    void OnStep() override {
        const int nearest = NearestFacing();
        if (std::exchange(orientation, nearest) == nearest) return;
        if (nearest < 0)
            orientationLog.Info("Unknown orientation: {0}", nearest);
        else
            orientationLog.Info("Orientation changed: {0}", FACINGS[nearest].Name);
    }

    int NearestFacing() const {
        int nearest = -1;
        float smallest = 180;
        for (int i = 0; i < std::ssize(FACINGS); ++i) {
            const float angle = engine::Angle(Owner().Rotation(), engine::LookRotation(FACINGS[i].Direction));
            if (!(angle < smallest)) continue;
            smallest = angle;
            nearest = i;
        }
        return nearest;
    }

    int orientation = 0;

    BOOST_DESCRIBE_CLASS(OrientationSensor, (engine::Component), (), (), ())
};

/// Shows which step of the frame moves things without judder: it swings from side to side, and keeps a cube where the
/// head looks, as seen from the origin.
class FollowCameraTest : public engine::Component {
public:
    enum class UpdateEnum { OnPhysicsStep, OnFrame, AfterFrame };
    BOOST_DESCRIBE_NESTED_ENUM(UpdateEnum, OnPhysicsStep, OnFrame, AfterFrame)

    UpdateEnum UpdateType = UpdateEnum::OnFrame;
    float Speed = 1;
    float Distance = 1;                                         ///< of the swing, to each side
    engine::OptionalPtr<engine::GameObject> TransformToFollow;  ///< the player's head, if none is given
    engine::Ptr<engine::GameObject> Cube;
    bool Damp = false;  ///< the cube stays level, and lags

private:
    static constexpr float CUBE_DISTANCE = 5;

    void OnPhysicsStep() override { Move(UpdateEnum::OnPhysicsStep, engine::Time::PhysicsStep); }
    void OnStep() override { Move(UpdateEnum::OnFrame, engine::Time::Delta()); }
    void OnLateStep() override { Move(UpdateEnum::AfterFrame, engine::Time::Delta()); }

    void Move(UpdateEnum step, float seconds) {
        if (step != UpdateType) return;
        const Vec3 position = Owner().LocalPosition() + engine::RIGHT * (goingLeft ? -Speed : Speed) * seconds;
        Owner().SetLocalPosition(position);
        if (goingLeft ? position.x < -Distance : position.x > Distance) goingLeft = !goingLeft;

        paint::Apply(*Cube, paint::RED);
        const PlayerController* player = PlayerController::Current();
        if (!TransformToFollow && player && player->CameraRig) TransformToFollow = &player->GetActiveCenterTransform();
        if (TransformToFollow) PlaceCube(TransformToFollow->Forward());
    }

    void PlaceCube(Vec3 forward) const {
        if (!Damp) return Cube->SetPosition(forward * CUBE_DISTANCE);
        engine::Quat heading = engine::LookRotation(forward);
        heading.x = heading.z = 0;
        const Vec3 target = engine::Normalized(heading * engine::FORWARD) * CUBE_DISTANCE;
        Cube->SetPosition(engine::Lerp(Cube->Position(), target, 1 - std::pow(0.5f, engine::Time::Delta())));
    }

    bool goingLeft = false;

    BOOST_DESCRIBE_CLASS(FollowCameraTest, (engine::Component),
                         (UpdateType, Speed, Distance, TransformToFollow, Cube, Damp), (), ())
};

/// Turns by the same angle in every frame, so that a frame that is dropped shows as a stutter.
class RotateSmoothTest : public engine::Component {
public:
    float AmoutPerFrame = 2;

private:
    void OnStep() override {
        Owner().SetLocalRotation(glm::normalize(Owner().LocalRotation() * engine::Euler(0, AmoutPerFrame, 0)));
    }

    BOOST_DESCRIBE_CLASS(RotateSmoothTest, (engine::Component), (AmoutPerFrame), (), ())
};

/// Recentres the headset at a tap, and from then on lets an object go from its parent whenever that is done.
class TestRecenterPose : public engine::Component {
public:
    engine::OptionalPtr<engine::GameObject> StuffToMove;

    void Tap() {
        engine::Console::Log("Tap!");
        if (StuffToMove) engine::Headset::OnRecentered.Add(this, [this] { StuffToMove->SetParent(nullptr); });
        AbstractVRDevice::Instance().RecenterGameCamera();
    }

private:
    void OnStep() override {
        if (engine::Input::WentDown(engine::MouseButton::Left)) Tap();
    }

    BOOST_DESCRIBE_CLASS(TestRecenterPose, (engine::Component), (StuffToMove, Tap), (), ())
};

/// The modest settings with which a scene is tried on a phone in a viewer. A window waits for the display and keeps the
/// screen awake by itself.
class DaydreamTestSetup : public engine::Component {
    void OnStarted() override {
        engine::Time::PhysicsStep = 1.0f / 60;
        if (engine::Headset* headset = engine::Headset::Current()) headset->EyeScale = 0.7f;
    }

    BOOST_DESCRIBE_CLASS(DaydreamTestSetup, (engine::Component), (), (), ())
};

/// Hangs its object below the player's eyes for the rest of the run, to see what that costs in any scene.
class TestFpsObjects : public engine::Component {
    void OnStarted() override {
        // The player outlives every scene, and so does all below.
        Owner().SetParent(&engine::Ptr(PlayerController::Current())->CameraRig->Owner());
        Owner().SetLocalPosition({0, -0.75f, 0});
        Owner().SetLocalScale(Vec3(1));
        Owner().SetLocalRotation(engine::NO_ROTATION);
    }

    BOOST_DESCRIBE_CLASS(TestFpsObjects, (engine::Component), (), (), ())
};

ENGINE_REGISTER(ControllerTransformOffset);
ENGINE_REGISTER(OrientationSensor);
ENGINE_REGISTER(FollowCameraTest);
ENGINE_REGISTER(RotateSmoothTest);
ENGINE_REGISTER(TestRecenterPose);
ENGINE_REGISTER(DaydreamTestSetup);
ENGINE_REGISTER(TestFpsObjects);

}  // namespace game
