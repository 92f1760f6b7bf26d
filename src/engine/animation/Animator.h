#pragma once

#include <set>

#include "engine/animation/AnimatedProperty.h"
#include "engine/animation/AnimationController.h"
#include "engine/scene/Component.h"

namespace engine {

/// Moves its object and those below it as its controller says (docs/animation.md). Code only sets parameters or
/// names a state; what that looks like is content. Disabling it forgets state and parameters, so it begins anew.
class Animator : public Component {
public:
    SharedAnimationController Controller;

    // A parameter that was never set is 0 or false. A change takes effect in the next animation step.
    void SetBool(const std::string& parameter, bool value) { SetFloat(parameter, value); }
    void SetInteger(const std::string& parameter, int value) { SetFloat(parameter, static_cast<float>(value)); }
    void SetFloat(const std::string& parameter, float value);
    bool GetBool(const std::string& parameter) const { return GetFloat(parameter) != 0; }
    float GetFloat(const std::string& parameter) const;
    /// Stays set until a state is entered by it.
    void SetTrigger(const std::string& trigger);

    /// From its beginning and without a blend. Throws when the controller has no such state.
    void Play(const std::string& stateName);
    /// Empty before the first step.
    std::string StateName() const { return state ? state->Name : ""; }
    /// Whether a blend or a state's poses are still under way.
    bool IsMoving() const;

    /// Throws what the controller names and the objects lack.
    void Check() const;

private:
    friend class Application;

    struct Binding {
        AnimatedProperty Property;
        Vec4 Value;
        Vec4 BlendStart;
    };

    void OnEnabled() override;
    void OnDisabled() override;

    static void StepAll();
    void Step();
    void Bind();
    void FollowParameters();
    /// The first that the current state leads to by an entry that is open.
    const AnimationState* FindState(const std::function<bool(const AnimationState::Entry&)>& isOpen) const;
    void Enter(const AnimationState& next, float blend);
    void ApplyPose();
    Vec4 WantedValue(std::size_t property) const;
    std::pair<Component*, std::string> FindCall(const std::string& name) const;
    void MakeCalls();

    std::map<std::string, float> parameters;
    std::set<std::string> triggers;
    std::vector<Binding> bindings;  ///< one for each of the controller's properties
    const AnimationState* state = nullptr;
    double time = 0;  ///< since the state was entered
    float blendSeconds = 0;
    std::size_t callsMade = 0;  ///< since then, through all its loops
    bool isAtRest = false;      ///< nothing is left to do until somebody asks

    BOOST_DESCRIBE_CLASS(Animator, (Component), (Controller), (), ())
};

}  // namespace engine
