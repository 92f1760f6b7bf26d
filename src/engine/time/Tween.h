#pragma once

#include <functional>
#include <memory>

#include "engine/math/Color.h"
#include "engine/scene/Component.h"
#include "engine/time/Ease.h"

namespace engine {

struct RunningTween;

/// A change spread over time, and the handle that names it:
///
///     fade = Tween::Value(*this, 0, 1, 0.2f, [this](float alpha) { SetOpacity(alpha); })
///                .Eased(Ease::InOutQuad)
///                .Then([this] { OnShown(); });
///
/// Nothing is called inside the call that makes it. It steps once a frame, and its last step gives exactly the end
/// value. It goes on while its object is inactive and ends silently when that is destroyed; a cancelled one never
/// completes. Every operation on an empty handle, or on one whose tween has ended, does nothing.
class Tween {
public:
    /// Whose tween it is: an object's, or a component's, with which it then ends as well.
    struct Owner {
        Owner(const GameObject& object) : Target(&object), Life(&object) {}
        Owner(const Component& component) : Target(&component.Owner()), Life(&component) {}

        Ptr<const GameObject> Target;
        Ptr<const Object> Life;
    };
    static constexpr int FOREVER = -1;

    static Tween Value(Owner owner, float from, float to, float seconds, std::function<void(float)> step);
    static Tween Value(Owner owner, Vec3 from, Vec3 to, float seconds, std::function<void(Vec3)> step);
    static Tween Value(Owner owner, Quat from, Quat to, float seconds, std::function<void(Quat)> step);
    static Tween Value(Owner owner, Color from, Color to, float seconds, std::function<void(Color)> step);

    // These start from the pose that the object has at the first step, after any delay.
    static Tween Move(GameObject& object, Vec3 to, float seconds);
    static Tween MoveLocal(GameObject& object, Vec3 to, float seconds);
    /// Along the shorter arc. For a longer turn, tween the angle as a value.
    static Tween Rotate(GameObject& object, Quat to, float seconds);
    static Tween RotateLocal(GameObject& object, Quat to, float seconds);
    static Tween Scale(GameObject& object, Vec3 to, float seconds);

    // For all tweens of the object and of its components.
    static void CancelAll(const GameObject& object);
    static void PauseAll(const GameObject& object);
    static void ResumeAll(const GameObject& object);

    Tween() = default;

    /// Linear unless this is said.
    Tween Eased(Ease ease) const;
    Tween After(float delaySeconds) const;
    /// Runs from start to end this many times.
    Tween Loop(int times = FOREVER) const;
    /// Runs to the end and back this many times.
    Tween PingPong(int times = FOREVER) const;
    /// Follows the real clock instead of the game's.
    Tween InRealTime() const;
    /// Called after the last step, when the tween no longer counts as running.
    Tween Then(std::function<void()> complete) const;

    /// Also while it is delayed or paused.
    bool IsRunning() const;
    void Cancel() const;
    void Pause() const;
    void Resume() const;

private:
    friend class Application;

    /// `apply` is given the eased progress.
    static Tween Start(Owner owner, float seconds, std::function<void(float)> apply);
    template <class T>
    static Tween Between(Owner owner, T from, T to, float seconds, std::function<void(T)> step);
    template <class T>
    static Tween Pose(GameObject& object, T (GameObject::*get)() const, void (GameObject::*set)(T), T to,
                      float seconds);
    template <class T>
    Tween With(T RunningTween::* setting, T value) const;
    static void StepAll();

    std::weak_ptr<RunningTween> tween;
};

}  // namespace engine
