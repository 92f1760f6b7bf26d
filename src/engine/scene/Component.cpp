#include "engine/scene/Component.h"

#include <fmt/format.h>

#include "engine/log/Console.h"
#include "engine/scene/World.h"
#include "engine/time/Scheduler.h"

namespace engine {

std::string Component::Describe() const {
    const std::string origin = type ? Classes::OriginOf(*type) : "";
    return fmt::format("{}{}{} on {}", origin, origin.empty() ? "" : "'s ", SimpleNameOf(typeid(*this)), owner->Path());
}

void Component::ThrowMissing(const std::type_info& wanted) const {
    throw std::logic_error(fmt::format("{} needs a {} beside it", Describe(), SimpleNameOf(wanted)));
}

void Component::SetEnabled(bool enabled) {
    isEnabled = enabled;
    if (owner) Refresh();
}

TaskHandle Component::StartTask(Task task) {
    if (isBeingDestroyed || !owner->IsActiveInHierarchy()) return {};
    hasTasks = true;
    return Scheduler::Start(*this, std::move(task));
}

TaskHandle Component::StartTask(std::function<Task()> task) {
    const auto keepingCaptures = [](std::function<Task()> closure) -> Task { co_await closure(); };
    return StartTask(keepingCaptures(std::move(task)));
}

void Component::StopAllTasks() {
    if (std::exchange(hasTasks, false)) Scheduler::StopAllOf(*this);
}

TaskHandle Component::Invoke(std::string_view method, const std::any& argument) {
    const Method* found = type ? type->FindMethod(method) : nullptr;
    if (!found) throw std::logic_error(fmt::format("{} has no described method {}", Describe(), method));
    return StartTask(found->Call(dynamic_cast<void*>(this), argument));
}

void Component::Refresh() {
    // Any hook may change the state again, so it is read anew after each.
    const auto isActive = [this] { return !isBeingDestroyed && owner->IsActiveInHierarchy(); };
    if (isActive() && !std::exchange(isCreated, true)) RunHook(&Component::OnCreated);

    const bool shouldRun = isActive() && isEnabled;
    if (std::exchange(isRunning, shouldRun) != shouldRun) {
        if (shouldRun && !std::exchange(isStartArranged, true)) World::ArrangeStart(*this);
        RunHook(shouldRun ? &Component::OnEnabled : &Component::OnDisabled);
    }
    if (!isActive()) StopAllTasks();
}

void Component::RunHook(void (Component::*hook)()) {
    Console::Guard([this, hook] { (this->*hook)(); }, [this] { return Describe(); });
}

}  // namespace engine
