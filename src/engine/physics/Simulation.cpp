#include "engine/physics/Simulation.h"

#include <btBulletDynamicsCommon.h>

#include <deque>

#include "engine/log/Console.h"
#include "engine/physics/BulletMath.h"
#include "engine/physics/Collider.h"
#include "engine/physics/FixedJoint.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/World.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

/// A thrown thing must not pass through a table top between two looks.
constexpr int SUBSTEPS = 4;
constexpr int SOLVER_ROUNDS = 60;  ///< with fewer, piles creep and tremble
constexpr float SOLVED = 1e-9f;    ///< the rounds end early once one changes no speed by more than this, squared
/// Of each of two surfaces; the library multiplies them. With more, a thrown bomb sticks between table and wall.
constexpr float FRICTION = 0.65f;
constexpr float OVERLAP = 0.0005f;  ///< metres that resting things lie in each other, so that they keep touching
/// A body falls asleep once it has got no further than this for a while.
constexpr float RESTING_DRIFT = 0.008f, RESTING_DEGREES = 2, SECONDS_UNTIL_SLEEP = 0.5f;
/// A sleeping body wakes when it is pushed faster than this.
constexpr float RESTING_SPEED = 0.02f, RESTING_TURN_RATE = 0.1f;
/// Newtons for each kilogram. More would press what is held into the table; in the open, a shaken thing needs more.
constexpr float PULL_AGAINST_OBSTACLES = 200;
// What an obstacle loads on a joint shows in how far it holds the body back.
constexpr float JOINT_STIFFNESS = 20000;      ///< newtons for each metre
constexpr float JOINT_TURN_STIFFNESS = 1250;  ///< newton metres for each radian
/// In metres a second. After a long frame a hand is elsewhere at once, and would slam what it holds into the table.
constexpr float FASTEST_HAND = 12;
/// A body that has fallen this far, in metres, is out of the world and falls asleep.
constexpr float ABYSS = -100;

std::pair<Vec3, Quat> PoseOf(const GameObject& object) {
    return {object.Position(), object.Rotation()};
}

/// The first of so many equal strides.
btTransform PartWay(const btTransform& from, const btTransform& to, int strides) {
    if (strides <= 1 || from == to) return to;  // what stands still is not to tremble with rounding
    const float part = 1.0f / static_cast<float>(strides);
    return btTransform(from.getRotation().slerp(to.getRotation(), part), from.getOrigin().lerp(to.getOrigin(), part));
}

bool IsFree(const Rigidbody* body) {
    return body && !body->IsKinematic;
}

FixedJoint* JointOf(const Rigidbody& body) {
    auto* joint = body.GetComponent<FixedJoint>();
    return joint && joint->ConnectedBody() && joint->ConnectedBody()->IsActiveAndEnabled() ? joint : nullptr;
}

/// One rigid thing: a body with its solid colliders, or a collider that belongs to none.
struct Piece {
    Ptr<Rigidbody> Body;
    std::vector<Ptr<Collider>> Colliders;
    Ptr<FixedJoint> Joint;
    Ptr<Rigidbody> JoinedTo;
    float Mass = 0;  ///< 0 unless it is free
    bool PassesThroughAll = false;

    GameObject& Object() const { return Body ? Body->Owner() : Colliders.front()->Owner(); }
    bool operator==(const Piece&) const = default;
};

std::vector<Piece> FindPieces(const std::vector<Rigidbody*>& bodies, const std::vector<Collider*>& colliders) {
    std::vector<Piece> pieces;
    for (Rigidbody* body : bodies) {
        FixedJoint* joint = JointOf(*body);
        pieces.push_back({body, {}, joint, joint ? joint->ConnectedBody() : nullptr, IsFree(body) ? body->Mass : 0});
        pieces.back().PassesThroughAll = joint && joint->PassesThroughAll;
    }
    for (Collider* collider : colliders) {
        if (!collider->IsSolid()) continue;
        const auto body = std::ranges::find(bodies, collider->GetComponentInParent<Rigidbody>());
        (body != bodies.end() ? pieces[body - bodies.begin()] : pieces.emplace_back()).Colliders.push_back(collider);
    }
    return pieces;
}

}  // namespace

class Simulation::Model {
public:
    const std::vector<Piece> Pieces;

    explicit Model(std::vector<Piece> pieces) : Pieces(std::move(pieces)) {
        world.getSolverInfo().m_numIterations = SOLVER_ROUNDS;
        world.getSolverInfo().m_leastSquaresResidualThreshold = SOLVED;
        world.getSolverInfo().m_solverMode |= SOLVER_USE_2_FRICTION_DIRECTIONS;
        world.getSolverInfo().m_linearSlop = OVERLAP;
        world.getSolverInfo().m_splitImpulsePenetrationThreshold = 0;  // being pushed out gives no speed
        world.setInternalTickCallback(SetTurnRates, this, /*isPreTick=*/true);
        for (const Piece& piece : Pieces) AddTwin(piece);
        for (Twin& twin : twins)
            if (twin.Of->Joint) AddJoint(twin);
    }

    ~Model() {
        for (Twin& twin : twins)
            if (twin.Joint) world.removeConstraint(twin.Joint.get());
        for (Twin& twin : twins) world.removeRigidBody(twin.Body.get());
    }

    void Step(float seconds, int stepsToFollow) {
        for (Twin& twin : twins) ReadObject(twin, seconds, stepsToFollow);
        for (int substep = 1; substep <= SUBSTEPS; ++substep) {
            for (Twin& twin : twins) PrepareSubstep(twin, substep);
            world.stepSimulation(seconds / SUBSTEPS, 0);
            NoteContacts();
        }
        for (Twin& twin : twins)
            if (IsFree(twin.Of->Body)) WriteObject(twin, seconds);
        RaiseEvents();
    }

private:
    /// A piece as the library sees it. The library's frame stands at the centre of mass.
    struct Twin {
        const Piece* Of = nullptr;
        std::vector<std::shared_ptr<btCollisionShape>> Shapes;
        btCompoundShape Compound{false};
        btTransform CenterOfMass;
        std::unique_ptr<btRigidBody> Body;
        std::unique_ptr<btFixedConstraint> Joint;
        btTransform Goal;         ///< of a piece that code moves, at the end of this step
        bool IsCarrying = false;  ///< code moves it, or what it touches
        Vec3 VelocityBefore{0};
        btVector3 TurnRate;  ///< of a piece that code moves
        std::pair<Vec3, Quat> RestingPose;
        float RestingSeconds = 0;
    };
    using Touching = std::pair<Ptr<Rigidbody>, Ptr<Collider>>;

    static btTransform WorldFrame(const GameObject& object) { return ToBullet(object.Position(), object.Rotation()); }
    static btTransform WorldFrame(const Collider& collider) {
        const GameObject& object = collider.Owner();
        return ToBullet(object.TransformPoint(collider.LocalBounds().Center), object.Rotation());
    }

    void AddTwin(const Piece& piece) {
        Twin& twin = twins.emplace_back(&piece);
        const btTransform frame = WorldFrame(piece.Object());
        btVector3 center(0, 0, 0);
        for (const Collider* collider : piece.Colliders)
            center += frame.invXform(WorldFrame(*collider).getOrigin()) / static_cast<float>(piece.Colliders.size());
        twin.CenterOfMass = btTransform(btQuaternion::getIdentity(), center);
        twin.Goal = frame * twin.CenterOfMass;

        for (const Collider* collider : piece.Colliders) {
            const auto& shape =
                twin.Shapes.emplace_back(collider->MakeShape(collider->Owner().WorldScale(), piece.Mass > 0));
            shape->setMargin(SHAPE_MARGIN);
            twin.Compound.addChildShape(twin.Goal.inverseTimes(WorldFrame(*collider)), shape.get());
        }
        btVector3 inertia = btVector3(1, 1, 1) * piece.Mass * 0.01f;
        if (!piece.Colliders.empty()) twin.Compound.calculateLocalInertia(piece.Mass, inertia);

        twin.Body = std::make_unique<btRigidBody>(piece.Mass, nullptr, &twin.Compound, inertia);
        twin.Body->setCenterOfMassTransform(twin.Goal);
        twin.Body->setFriction(FRICTION);
        twin.Body->setUserPointer(&twin);
        twin.Body->setActivationState(DISABLE_DEACTIVATION);
        if (piece.Mass == 0) twin.Body->setCollisionFlags(btCollisionObject::CF_KINEMATIC_OBJECT);
        AddToWorld(twin);
    }

    void AddToWorld(const Twin& twin) {
        using Filter = btBroadphaseProxy;
        if (!twin.Of->Joint) return world.addRigidBody(twin.Body.get());
        const int obstacles = twin.Of->PassesThroughAll ? 0 : Filter::StaticFilter;
        world.addRigidBody(twin.Body.get(), Filter::DefaultFilter, obstacles);
    }

    void AddJoint(Twin& twin) {
        const FixedJoint& joint = *twin.Of->Joint;
        const auto isConnected = [&](const Twin& other) { return other.Of->Body == joint.connectedBody; };
        Twin& other = *std::ranges::find_if(twins, isConnected);
        const btTransform anchor = ToBullet(joint.anchor * other.Of->Object().WorldScale(), joint.anchorRotation);
        twin.Joint = std::make_unique<btFixedConstraint>(*twin.Body, *other.Body, twin.CenterOfMass.inverse(),
                                                         other.CenterOfMass.inverseTimes(anchor));
        world.addConstraint(twin.Joint.get(), /*disableCollisionsBetweenLinkedBodies=*/true);
    }

    void ReadObject(Twin& twin, float seconds, int stepsToFollow) {
        const Rigidbody* body = twin.Of->Body;
        twin.Goal = WorldFrame(twin.Of->Object()) * twin.CenterOfMass;
        if (!IsFree(body)) return PlanMove(twin, seconds, stepsToFollow + 1);
        twin.IsCarrying = false;
        twin.Body->setCenterOfMassTransform(twin.Goal);
        twin.Body->setLinearVelocity(ToBullet(body->velocity));
        twin.Body->setAngularVelocity(ToBullet(body->angularVelocity));
        twin.Body->setGravity(ToBullet(body->UseGravity ? Physics::Gravity : Vec3(0)));
        twin.Body->setDamping(1 - std::exp(-body->Drag), 1 - std::exp(-body->AngularDrag));
        if (!twin.Joint) return;
        const float strongestPull = PULL_AGAINST_OBSTACLES * body->Mass * seconds / SUBSTEPS;
        twin.Joint->setBreakingImpulseThreshold(IsObstructed(twin) ? strongestPull : SIMD_INFINITY);
    }

    /// A piece that code has moved gets to its `Goal` in so many steps. This plans the first.
    static void PlanMove(Twin& twin, float seconds, int steps) {
        const btTransform& start = twin.Body->getWorldTransform();
        twin.Goal = PartWay(start, twin.Goal, steps);
        if (twin.Of->Colliders.empty()) {  // a hand
            const float way = twin.Goal.getOrigin().distance(start.getOrigin());
            twin.Goal = PartWay(start, twin.Goal, static_cast<int>(std::ceil(way / (FASTEST_HAND * seconds))));
        }
        const btQuaternion turn = twin.Goal.getRotation() * start.getRotation().inverse();
        twin.TurnRate = btVector3(turn.x(), turn.y(), turn.z()) * std::copysign(2 / seconds, turn.w());
        twin.VelocityBefore = FromBullet((twin.Goal.getOrigin() - start.getOrigin()) / seconds);
        twin.IsCarrying = !(twin.Goal == start);
    }

    static bool IsObstructed(const Twin& twin) {
        return std::ranges::count(touchedBefore, twin.Of->Body, &Touching::first) > 0;
    }

    /// The library works out the speed of a kinematic piece from how far it is moved here.
    static void PrepareSubstep(Twin& twin, int substep) {
        if (IsFree(twin.Of->Body)) {
            twin.VelocityBefore = FromBullet(twin.Body->getLinearVelocity());
            if (twin.Joint) twin.Joint->setEnabled(true);  // the library lets go of what it had to pull its hardest
            return;
        }
        twin.Body->setWorldTransform(PartWay(twin.Body->getWorldTransform(), twin.Goal, SUBSTEPS - substep + 1));
    }

    /// The library's own rates come from an angle's cosine, in which a slow turn is lost.
    static void SetTurnRates(btDynamicsWorld* world, btScalar) {
        for (const Twin& twin : static_cast<Model*>(world->getWorldUserInfo())->twins)
            if (!IsFree(twin.Of->Body)) twin.Body->setAngularVelocity(twin.TurnRate);
    }

    void NoteContacts() {
        for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
            const btPersistentManifold& manifold = *dispatcher.getManifoldByIndexInternal(i);
            if (manifold.getNumContacts() == 0) continue;
            auto& a = *static_cast<Twin*>(manifold.getBody0()->getUserPointer());
            auto& b = *static_cast<Twin*>(manifold.getBody1()->getUserPointer());
            const btManifoldPoint& point = manifold.getContactPoint(0);
            NoteContact(a, b, FromBullet(point.getPositionWorldOnB()));
            NoteContact(b, a, FromBullet(point.getPositionWorldOnA()));
        }
    }

    void NoteContact(Twin& own, const Twin& other, Vec3 point) {
        if (!IsFree(own.Of->Body)) return;
        own.IsCarrying |= other.IsCarrying;
        if (own.IsCarrying) own.Of->Body->WakeUp();
        const auto distance = [point](const Collider* part) { return glm::distance(part->ClosestPoint(point), point); };
        const Touching pair{own.Of->Body, std::ranges::min(other.Of->Colliders, {}, distance)};
        if (std::ranges::find(touching, pair) != touching.end()) return;
        touching.push_back(pair);
        if (std::ranges::find(touchedBefore, pair) == touchedBefore.end())
            newContacts.emplace_back(pair.first,
                                     Contact{pair.second, point, other.VelocityBefore - own.VelocityBefore});
    }

    static void WriteObject(Twin& twin, float seconds) {
        Rigidbody& body = *twin.Of->Body;
        const Vec3 velocity = FromBullet(twin.Body->getLinearVelocity());
        const Vec3 turnRate = FromBullet(twin.Body->getAngularVelocity());
        const bool isResting = glm::length(velocity) < RESTING_SPEED && glm::length(turnRate) < RESTING_TURN_RATE;
        if (body.isSleeping && isResting) return;

        const btTransform frame = twin.Body->getWorldTransform() * twin.CenterOfMass.inverse();
        const float reach = frame.getOrigin().length() + glm::length(velocity) + glm::length(turnRate);
        if (!(reach < FARTHEST)) return body.Sleep();  // also when it is no number
        body.Owner().SetPosition(FromBullet(frame.getOrigin()));
        body.Owner().SetRotation(FromBullet(frame.getRotation()));
        body.SetVelocity(velocity);
        body.SetAngularVelocity(twin.Joint ? turnRate : MoveTowards(Vec3(0), turnRate, body.MaxAngularVelocity));

        const auto pose = PoseOf(body.Owner());
        if (twin.Joint || twin.IsCarrying || glm::distance(pose.first, twin.RestingPose.first) > RESTING_DRIFT ||
            Angle(pose.second, twin.RestingPose.second) > RESTING_DEGREES) {
            twin.RestingPose = pose;
            twin.RestingSeconds = 0;
        }
        twin.RestingSeconds += seconds;
        if (twin.RestingSeconds >= SECONDS_UNTIL_SLEEP || frame.getOrigin().y() < ABYSS) {
            twin.RestingSeconds = 0;
            body.Sleep();
        }
        body.lastPose = pose;
    }

    /// Only an obstacle loads a joint. What a hand holds comes along when the headset finds it again far away.
    static bool IsOverloaded(const Twin& twin) {
        if (!IsObstructed(twin)) return false;
        twin.Joint->calculateTransforms();
        const btTransform gap =
            twin.Joint->getCalculatedTransformA().inverseTimes(twin.Joint->getCalculatedTransformB());
        return gap.getOrigin().length() * JOINT_STIFFNESS > twin.Of->Joint->BreakForce ||
               gap.getRotation().getAngleShortestPath() * JOINT_TURN_STIFFNESS > twin.Of->Joint->BreakTorque;
    }

    void RaiseEvents() {
        touchedBefore = std::exchange(touching, {});
        for (const auto& [body, contact] : std::exchange(newContacts, {}))
            if (body) Console::Guard([&] { body->OnContact(contact); }, [] { return "a contact"; });

        for (const Twin& twin : twins) {
            FixedJoint* joint = twin.Of->Joint;
            if (!joint || !IsOverloaded(twin)) continue;
            Console::Guard(joint->OnBreak, [joint] { return joint->Describe(); });
            Destroy(twin.Of->Joint);
        }
    }

    /// Outlives the models, so that a new one does not report what already touched.
    static inline std::vector<Touching> touchedBefore;

    std::deque<Twin> twins;
    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher{&configuration};
    btDbvtBroadphase broadphase;
    btSequentialImpulseConstraintSolver solver;
    btDiscreteDynamicsWorld world{&dispatcher, &broadphase, &solver, &configuration};
    std::vector<Touching> touching;
    std::vector<std::pair<Ptr<Rigidbody>, Contact>> newContacts;
};

void Simulation::Advance(float seconds) {
    if (seconds <= 0) return;
    const int steps = std::max(static_cast<int>(std::lround(seconds / Time::PhysicsStep)), 1);
    for (int stepsToFollow = steps; stepsToFollow-- > 0;) Step(seconds / static_cast<float>(steps), stepsToFollow);
}

void Simulation::Step(float seconds, int stepsToFollow) {
    static std::unique_ptr<Model> model;
    if (!IsAnythingMoving()) return model.reset();

    std::vector<Piece> pieces = FindPieces(Bodies(), Physics::EnabledColliders());
    if (!model || model->Pieces != pieces) {
        model = std::make_unique<Model>(std::move(pieces));
        WakeAll();
    }
    model->Step(seconds, stepsToFollow);
}

std::vector<Rigidbody*>& Simulation::Bodies() {
    static std::vector<Rigidbody*> bodies;
    return bodies;
}

void Simulation::WakeAll() {
    for (Rigidbody* body : Bodies()) body->WakeUp();
}

bool Simulation::IsAnythingMoving() {
    if (std::ranges::none_of(Bodies(), IsFree)) return false;

    const auto isInTheWay = [](const Collider* part) { return !part->IsTrigger && part->IsActiveAndEnabled(); };
    bool isAnything = false;
    for (Rigidbody* body : Bodies()) {
        const auto pose = PoseOf(body->Owner());
        const bool wasMoved = std::exchange(body->lastPose, pose).value_or(pose) != pose;
        if (wasMoved) body->WakeUp();
        const bool mayCarryOthers =
            wasMoved && std::ranges::any_of(body->GetComponentsInChildren<Collider>(), isInTheWay);
        isAnything |= mayCarryOthers || (IsFree(body) && !body->isSleeping);
    }
    return isAnything;
}

}  // namespace engine
