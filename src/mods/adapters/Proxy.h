#pragma once

#include "mods/loading/ModSource.h"

// An adapter's proxy is the component of the mod API beside it.

namespace game {

template <class Proxy>
Proxy& ProxyOf(const engine::Component& adapter) {
    return adapter.NeedComponent<Proxy>();
}

/// Raises one of the mod's events. Nothing that its handlers throw comes out.
template <class Event, class... Args>
void TellMod(const engine::Component& adapter, const Event& event, const Args&... args) {
    ModSource::Guard(adapter, [&] { event(args...); });
}

/// The same for one that answers; `otherwise` stands in when the mod has no handler, or throws.
template <class Answer, class Event, class... Args>
Answer AskMod(const engine::Component& adapter, const Event& event, Answer otherwise, const Args&... args) {
    if (event) ModSource::Guard(adapter, [&] { otherwise = event(args...); });
    return otherwise;
}

}  // namespace game
