#include "engine/animation/AnimationController.h"

#include <nlohmann/json.hpp>

#include "engine/data/Bundle.h"
#include "engine/data/ContentError.h"
#include "engine/data/Json.h"

namespace engine {
namespace {

float ReadNumber(const Json& json) {
    return json.is_boolean() ? json.get<bool>() : FromJson<float>(json);
}

Vec4 ReadValue(const Json& json) {
    if (json.is_string()) {
        const auto colour = FromJson<Color>(json);
        return {colour.R, colour.G, colour.B, colour.A};
    }
    if (!json.is_array()) return Vec4(ReadNumber(json));
    if (json.size() == 2) return Vec4(FromJson<Vec2>(json), 0, 1);
    return json.size() == 3 ? Vec4(FromJson<Vec3>(json), 1) : FromJson<Vec4>(json);
}

/// Where a list may stand, a single element may as well.
Json AsList(const Json& json) {
    return json.is_array() ? json : Json::array({json});
}

template <class Read>
void ForEachMember(const Json& object, Read read) {
    if (!object.is_object()) throw ContentError("expected an object");
    for (const auto& member : object.items()) At(member.key(), [&] { read(member.key(), member.value()); });
}

std::size_t PlaceOf(const std::string& property, std::vector<std::string>& properties) {
    const std::size_t place = std::ranges::find(properties, property) - properties.begin();
    if (place == properties.size()) properties.push_back(property);
    return place;
}

AnimationClip ReadClip(const Json& poses, AnimationController& controller) {
    AnimationClip clip;
    bool isFirst = true;
    for (const Json& pose : AsList(poses)) {
        const float time = ReadMember(pose, "at", 0.0f);
        if (!std::exchange(isFirst, false) && time < clip.Length)
            throw ContentError("poses must be in the order of time");
        clip.Length = time;
        const Ease easing = ReadMember(pose, "ease", Ease::Linear);
        ForEachMember(pose, [&](const std::string& key, const Json& value) {
            if (key == "call")
                clip.Calls.push_back({time, FromJson<std::string>(value)});
            else if (key != "at" && key != "ease")
                clip.Tracks[PlaceOf(key, controller.Properties)].Keys.push_back({time, ReadValue(value), easing});
        });
    }
    return clip;
}

AnimationState::Entry ReadEntry(const Json& json) {
    if (json.is_string()) return {.Trigger = json.get<std::string>()};
    AnimationState::Entry entry;
    ForEachMember(
        json, [&](const std::string& parameter, const Json& value) { entry.Values[parameter] = ReadNumber(value); });
    return entry;
}

AnimationState ReadState(const std::string& name, const Json& json, AnimationController& controller) {
    AnimationState state{.Name = name};
    ForEachMember(json, [&](const std::string& key, const Json& value) {
        // clang-format off
        if (key == "poses") state.Clip = ReadClip(value, controller);
        else if (key == "when") std::ranges::transform(AsList(value), std::back_inserter(state.Entries), ReadEntry);
        else if (key == "from") state.From = FromJson<std::vector<std::string>>(AsList(value));
        else if (key == "next") state.Next = FromJson<std::string>(value);
        else if (key == "blend") state.BlendSeconds = FromJson<float>(value);
        else if (key == "ease") state.BlendEasing = FromJson<Ease>(value);
        else if (key == "loop") state.Loops = FromJson<bool>(value);
        else if (key == "whole") state.PlaysWhole = FromJson<bool>(value);
        else throw ContentError("a state has no such key");
        // clang-format on
    });
    if (state.Loops && (state.Clip.Length <= 0 || !state.Next.empty()))
        throw ContentError("a loop needs a length and has no next state");
    return state;
}

SharedAnimationController ReadController(const Json& json) {
    const auto controller = std::make_shared<AnimationController>(&Bundle::Current());
    ForEachMember(json, [&](const std::string& name, const Json& value) {
        const auto parameter = ReadMember<std::string>(value, "by", "");
        if (parameter.empty())
            controller->States.push_back(ReadState(name, value, *controller));
        else if (value.contains("poses"))
            controller->Drives[parameter] = ReadClip(value["poses"], *controller);
        else
            throw ContentError("a drive needs \"poses\"");
    });
    if (controller->States.empty()) controller->States.emplace_back();
    for (const AnimationState& state : controller->States) {
        for (const std::string& name : state.From) controller->State(name);
        if (!state.Next.empty()) controller->State(state.Next);
    }
    return controller;
}

SharedAnimationController ReadControllerFile(const std::string& file) {
    Bundle& holder = Bundle::Current().HolderOf(file);
    if (!holder.Has(file)) throw ContentError(file, "there is no such animation");
    return At(file, [&] { return ReadController(ParseJson(holder.ReadJsonText(file))); });
}

}  // namespace

Vec4 AnimationClip::Track::At(float time, bool steps) const {
    const auto next = std::ranges::upper_bound(Keys, time, {}, &Key::Time);
    if (next == Keys.begin()) return next->Value;
    const Key& last = next[-1];
    if (next == Keys.end() || steps) return last.Value;
    return last.Value + (next->Value - last.Value) * Evaluate(next->Easing, InverseLerp(last.Time, next->Time, time));
}

const AnimationState& AnimationController::State(const std::string& name) const {
    const auto found = std::ranges::find(States, name, &AnimationState::Name);
    if (found == States.end()) throw ContentError(name, "no such animation state");
    return *found;
}

void JsonForm<SharedAnimationController>::Read(const Json& json, SharedAnimationController& controller) {
    if (!json.is_string()) {
        controller = ReadController(json);
        return;
    }
    const std::string file = "animations/" + json.get<std::string>() + ".json";
    SharedAnimationController& known = Bundle::Current().Cache<SharedAnimationController>()[file];
    if (!known) known = ReadControllerFile(file);
    controller = known;
}

void JsonForm<SharedAnimationController>::Write(const SharedAnimationController&, Json&) {
    throw std::logic_error("animation controllers are only read");
}

}  // namespace engine
