#pragma once

#include "core/interaction/FaceEnum.h"
#include "core/widgets/WidgetManager.h"
#include "engine/scene/Component.h"

namespace game {

class BombComponent;
class BombFace;
class StrikeIndicator;
class TimerComponent;

/// The root of one bomb case in play. Its modules report passes and strikes to it; it counts the strikes, speeds up
/// the timer, and ends solved or detonated. What is not authored on the case is filled by the `BombGenerator`.
class Bomb : public engine::Component {
public:
    /// How long the stopped timer blinks.
    static constexpr float SOLVED_BLINK_SECONDS = 1.5f;

    std::vector<engine::Ptr<BombFace>> Faces;  ///< the front, then the rear
    std::vector<engine::Ptr<engine::GameObject>> WidgetAreas;
    engine::Ptr<engine::GameObject> visualTransform;  ///< the parent of the casing and of every module
    float Scale = 0.74f;                              ///< what the visual transform shrinks to once it is filled

    std::vector<engine::Ptr<BombComponent>> BombComponents;  ///< timer and fillers too, in the order of placing
    engine::Ptr<game::StrikeIndicator> StrikeIndicator;
    game::WidgetManager WidgetManager;
    int NumStrikesToLose = 0;  ///< a limit of 0 is never reached
    int NumStrikes = 0;        ///< the final strike is not counted
    float TotalTime = 0;
    float JoinedAt = 0;  ///< seconds into the round, for a bomb that joined later
    int Seed = 0;

    void SetTotalTime(float secondsToSolve);
    void ActivateComponents();

    /// True when this strike detonated the bomb.
    bool OnStrike(BombComponent* bombComponent);
    /// True when the bomb is now solved.
    bool OnPass(BombComponent* bombComponent);
    /// Explodes the bomb, once. The caller has recorded why.
    void Detonate();
    /// Records that the time has run out, and explodes.
    void OnTimeUp();

    bool HasDetonated() const { return hasDetonated; }
    bool IsDefused() const { return isDefused; }
    /// Also true for a bomb without a solvable module.
    bool IsSolved() const;
    int GetSolvableComponentCount() const;
    int GetSolvedComponentCount() const;

    /// None when the case had no slot for it.
    TimerComponent* GetTimer() const;
    BombFace& GetFace(FaceEnum face) const;
    /// The slots of all faces, less the timer's.
    int GetMaxModules() const;

private:
    void BombSolved();

    bool isDetonating = false;  ///< from before the event on, whose handlers may strike
    bool hasDetonated = false;
    bool isDefused = false;
    mutable engine::Ptr<TimerComponent> timer;

    BOOST_DESCRIBE_CLASS(Bomb, (engine::Component), (Faces, WidgetAreas, visualTransform, Scale), (), ())
};

}  // namespace game
