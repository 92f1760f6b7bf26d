#include "engine/animation/Animator.h"

#include "engine/data/Bundle.h"
#include "engine/data/ContentError.h"
#include "engine/data/Json.h"
#include "engine/log/Console.h"
#include "engine/scene/PrototypeCheck.h"
#include "engine/scene/Templates.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

/// The enabled animators. One that is disabled leaves a gap, which is closed between the steps.
std::vector<Ptr<Animator>> animators;

const bool HAS_ANIMATOR_SHORTHAND =
    Templates::RegisterShorthand("animation", [](GameObject& object, const Json& value) {
        object.GetOrAddComponent<Animator>().Controller = FromJson<SharedAnimationController>(value);
    });

const bool CHECKS_ANIMATOR = RegisterPrototypeCheck([](const GameObject& object) {
    if (const auto* animator = object.GetComponent<Animator>()) animator->Check();
});

}  // namespace

ENGINE_REGISTER_FOR_ALL(Animator);

void Animator::SetFloat(const std::string& parameter, float value) {
    if (std::exchange(parameters[parameter], value) != value) isAtRest = false;
}

float Animator::GetFloat(const std::string& parameter) const {
    const auto found = parameters.find(parameter);
    return found == parameters.end() ? 0 : found->second;
}

void Animator::SetTrigger(const std::string& trigger) {
    triggers.insert(trigger);
    isAtRest = false;
}

void Animator::Play(const std::string& stateName) {
    if (!Controller) throw ContentError(Describe(), "has no controller");
    Enter(Controller->State(stateName), 0);
    if (IsActiveAndEnabled()) ApplyPose();
}

bool Animator::IsMoving() const {
    return state && (state->Loops || time < std::max(state->Clip.Length, blendSeconds));
}

void Animator::Check() const {
    if (!Controller) throw ContentError("has no controller");
    const Bundle::Scope scope(*Controller->Home);
    for (const std::string& property : Controller->Properties) AnimatedProperty::Find(Owner(), property);
    for (const AnimationState& each : Controller->States)
        for (const auto& call : each.Clip.Calls) FindAnimationCall(Owner(), call.Method);
}

void Animator::OnEnabled() {
    animators.push_back(this);
}

void Animator::OnDisabled() {
    std::ranges::replace_if(animators, [this](const Animator* animator) { return animator == this; }, nullptr);
    parameters.clear();
    triggers.clear();
    state = nullptr;
    isAtRest = false;
}

void Animator::StepAll() {
    std::erase_if(animators, [](const Animator* animator) { return !animator; });
    for (std::size_t i = 0; i < animators.size(); ++i) {
        Animator* animator = animators[i];
        if (!animator || animator->isAtRest || !animator->Controller) continue;
        Console::Guard([&] { animator->Step(); },
                       [&] {
                           animator->isAtRest = true;  // or it would fail again in every frame
                           return animator->Describe();
                       });
    }
}

void Animator::Step() {
    if (!state) Enter(Controller->States.front(), 0);
    const bool wasMoving = IsMoving();
    const AnimationState* before = state;
    FollowParameters();
    time += Time::Delta();
    // One more step follows the last move, for a change that had to wait for it.
    isAtRest = !wasMoving && !IsMoving() && state == before;
    ApplyPose();
    MakeCalls();

    if (!state || state->Next.empty() || IsMoving()) return;
    const AnimationState& next = Controller->State(state->Next);
    Enter(next, next.BlendSeconds);
}

void Animator::Bind() {
    const Bundle::Scope scope(*Controller->Home);
    for (std::size_t i = bindings.size(); i < Controller->Properties.size(); ++i) {
        const auto property = AnimatedProperty::Find(Owner(), Controller->Properties[i]);
        bindings.push_back({property, property.Rest, property.Rest});
    }
}

void Animator::FollowParameters() {
    if (state->PlaysWhole && time < std::max(state->Clip.Length, blendSeconds)) return;

    const auto takeTrigger = [this](const AnimationState::Entry& entry) { return triggers.erase(entry.Trigger) > 0; };
    if (const AnimationState* triggered = FindState(takeTrigger)) return Enter(*triggered, triggered->BlendSeconds);

    const auto holds = [this](const AnimationState::Entry& entry) {
        const auto isSet = [this](const auto& wanted) { return GetFloat(wanted.first) == wanted.second; };
        return entry.Trigger.empty() && std::ranges::all_of(entry.Values, isSet);
    };
    const AnimationState* next = FindState(holds);
    if (next && next != state) Enter(*next, next->BlendSeconds);
}

const AnimationState* Animator::FindState(const std::function<bool(const AnimationState::Entry&)>& isOpen) const {
    for (const AnimationState& candidate : Controller->States) {
        const bool leadsFromHere = candidate.From.empty() || std::ranges::count(candidate.From, state->Name) > 0;
        if (leadsFromHere && std::ranges::any_of(candidate.Entries, isOpen)) return &candidate;
    }
    return nullptr;
}

void Animator::Enter(const AnimationState& next, float blend) {
    Bind();
    for (Binding& binding : bindings) binding.BlendStart = binding.Value;
    state = &next;
    time = 0;
    blendSeconds = blend;
    callsMade = 0;
    isAtRest = false;
}

void Animator::ApplyPose() {
    // Setting a property can run hooks, and those may disable this animator.
    for (std::size_t i = 0; state && i < bindings.size(); ++i) {
        Binding& binding = bindings[i];
        binding.Value = WantedValue(i);
        if (binding.Property.Target) binding.Property.Set(binding.Value);
    }
}

Vec4 Animator::WantedValue(std::size_t property) const {
    const Binding& binding = bindings[property];
    const bool steps = binding.Property.Steps;
    for (const auto& [parameter, clip] : Controller->Drives)
        if (clip.Tracks.contains(property)) return clip.Tracks.at(property).At(GetFloat(parameter), steps);

    const AnimationClip& clip = state->Clip;
    const auto clipTime = static_cast<float>(state->Loops ? std::fmod(time, clip.Length) : time);
    const auto track = clip.Tracks.find(property);
    const Vec4 value = track == clip.Tracks.end() ? binding.Property.Rest : track->second.At(clipTime, steps);
    if (steps || time >= blendSeconds) return value;
    return binding.BlendStart + (value - binding.BlendStart) * Evaluate(state->BlendEasing, time / blendSeconds);
}

std::pair<Component*, std::string> Animator::FindCall(const std::string& name) const {
    const Bundle::Scope scope(*Controller->Home);
    return FindAnimationCall(Owner(), name);
}

void Animator::MakeCalls() {
    // A call may play another state, which sets the time back, or disable this animator.
    while (state && time > 0 && !state->Clip.Calls.empty()) {
        const auto& calls = state->Clip.Calls;
        const std::size_t loop = callsMade / calls.size();
        const auto& call = calls[callsMade % calls.size()];
        if ((loop > 0 && !state->Loops) || time < double{state->Clip.Length} * loop + call.Time) return;
        ++callsMade;
        const auto [component, method] = FindCall(call.Method);
        component->Invoke(method);
    }
}

}  // namespace engine
