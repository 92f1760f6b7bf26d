#include "engine/time/Tween.h"

#include <cmath>
#include <optional>

#include "engine/log/Console.h"
#include "engine/time/Time.h"

namespace engine {

struct RunningTween {
    Tween::Owner Owner;
    float Seconds;
    std::function<void(float)> Apply;
    std::function<void()> Complete;
    Ease Easing = Ease::Linear;
    float Delay = 0;
    int Legs = 1;  ///< runs from one end to the other
    bool TurnsBack = false;
    bool IsInRealTime = false;
    bool IsPaused = false;
    bool HasEnded = false;
    double Elapsed = 0;

    bool IsRunning() const { return !HasEnded && Owner.Life; }
    bool IsOf(const GameObject& object) const { return Owner.Target == &object; }
    void Step();
};

namespace {

/// Frames that add up to a tween's time but for rounding finish it.
constexpr double ROUNDING_SECONDS = 1e-6;

std::vector<std::shared_ptr<RunningTween>> tweens;

template <class T>
T Blend(T from, T to, float progress) {
    if (progress == 0) return from;
    if (progress == 1) return to;
    if constexpr (std::is_same_v<T, Quat>)
        return glm::normalize(glm::slerp(from, to, progress));
    else
        return from + (to - from) * progress;
}

void SetForAllOf(const GameObject& object, bool RunningTween::* flag, bool value) {
    for (const auto& tween : tweens)
        if (tween->IsOf(object)) (*tween).*flag = value;
}

}  // namespace

void RunningTween::Step() {
    Elapsed += IsInRealTime ? Time::RealDelta() : Time::Delta();
    const double time = Elapsed - Delay;
    if (time < 0) return;

    if (Seconds > 0 && (Legs < 0 || time + ROUNDING_SECONDS < double{Seconds} * Legs)) {
        const double leg = std::fmod(time / Seconds, TurnsBack ? 2 : 1);
        Apply(Evaluate(Easing, static_cast<float>(leg > 1 ? 2 - leg : leg)));
        return;
    }
    Apply(Evaluate(Easing, TurnsBack ? 0 : 1));
    if (!IsRunning()) return;
    HasEnded = true;
    if (Complete) Complete();
}

Tween Tween::Start(Owner owner, float seconds, std::function<void(float)> apply) {
    Tween handle;
    handle.tween = tweens.emplace_back(std::make_shared<RunningTween>(RunningTween{owner, seconds, std::move(apply)}));
    return handle;
}

template <class T>
Tween Tween::Between(Owner owner, T from, T to, float seconds, std::function<void(T)> step) {
    return Start(owner, seconds, [=, step = std::move(step)](float progress) { step(Blend(from, to, progress)); });
}

template <class T>
Tween Tween::Pose(GameObject& object, T (GameObject::*get)() const, void (GameObject::*set)(T), T to, float seconds) {
    return Start(object, seconds, [=, &object, from = to, hasBegun = false](float progress) mutable {
        if (!std::exchange(hasBegun, true)) from = (object.*get)();
        (object.*set)(Blend(from, to, progress));
    });
}

template <class T>
Tween Tween::With(T RunningTween::* setting, T value) const {
    if (IsRunning()) (*tween.lock()).*setting = std::move(value);
    return *this;
}

Tween Tween::Value(Owner owner, float from, float to, float seconds, std::function<void(float)> step) {
    return Between(owner, from, to, seconds, std::move(step));
}

Tween Tween::Value(Owner owner, Vec3 from, Vec3 to, float seconds, std::function<void(Vec3)> step) {
    return Between(owner, from, to, seconds, std::move(step));
}

Tween Tween::Value(Owner owner, Quat from, Quat to, float seconds, std::function<void(Quat)> step) {
    return Between(owner, from, to, seconds, std::move(step));
}

Tween Tween::Value(Owner owner, Color from, Color to, float seconds, std::function<void(Color)> step) {
    return Between(owner, from, to, seconds, std::move(step));
}

Tween Tween::Move(GameObject& object, Vec3 to, float seconds) {
    return Pose(object, &GameObject::Position, &GameObject::SetPosition, to, seconds);
}

Tween Tween::MoveLocal(GameObject& object, Vec3 to, float seconds) {
    return Pose(object, &GameObject::LocalPosition, &GameObject::SetLocalPosition, to, seconds);
}

Tween Tween::Rotate(GameObject& object, Quat to, float seconds) {
    return Pose(object, &GameObject::Rotation, &GameObject::SetRotation, to, seconds);
}

Tween Tween::RotateLocal(GameObject& object, Quat to, float seconds) {
    return Pose(object, &GameObject::LocalRotation, &GameObject::SetLocalRotation, to, seconds);
}

Tween Tween::Scale(GameObject& object, Vec3 to, float seconds) {
    return Pose(object, &GameObject::LocalScale, &GameObject::SetLocalScale, to, seconds);
}

void Tween::CancelAll(const GameObject& object) {
    SetForAllOf(object, &RunningTween::HasEnded, true);
}

void Tween::PauseAll(const GameObject& object) {
    SetForAllOf(object, &RunningTween::IsPaused, true);
}

void Tween::ResumeAll(const GameObject& object) {
    SetForAllOf(object, &RunningTween::IsPaused, false);
}

Tween Tween::Eased(Ease ease) const {
    return With(&RunningTween::Easing, ease);
}

Tween Tween::After(float delaySeconds) const {
    return With(&RunningTween::Delay, delaySeconds);
}

Tween Tween::Loop(int times) const {
    return With(&RunningTween::Legs, times);
}

Tween Tween::PingPong(int times) const {
    return Loop(2 * times).With(&RunningTween::TurnsBack, true);
}

Tween Tween::InRealTime() const {
    return With(&RunningTween::IsInRealTime, true);
}

Tween Tween::Then(std::function<void()> complete) const {
    return With(&RunningTween::Complete, std::move(complete));
}

bool Tween::IsRunning() const {
    const auto running = tween.lock();
    return running && running->IsRunning();
}

void Tween::Cancel() const {
    With(&RunningTween::HasEnded, true);
}

void Tween::Pause() const {
    With(&RunningTween::IsPaused, true);
}

void Tween::Resume() const {
    With(&RunningTween::IsPaused, false);
}

void Tween::StepAll() {
    // Callbacks may add tweens, which take their first step in the next frame.
    for (std::size_t i = 0, count = tweens.size(); i < count; ++i) {
        RunningTween& tween = *tweens[i];
        if (!tween.IsRunning() || tween.IsPaused) continue;
        Console::Guard([&] { tween.Step(); },
                       [&] {
                           tween.HasEnded = true;  // or it would fail again in every frame
                           return "a tween of " + (tween.Owner.Target ? tween.Owner.Target->Path() : "a lost object");
                       });
    }
    std::erase_if(tweens, [](const auto& tween) { return !tween->IsRunning(); });
}

}  // namespace engine
