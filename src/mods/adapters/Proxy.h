#pragma once

#include "mods/loading/ModSource.h"

// An adapter's proxy is the component of the mod API beside it.

namespace game {

/// Made where there is none: for a highlight that the game has added, and where the mod's code has destroyed its
/// component, since the round has to go on.
template <class Proxy>
Proxy& ProxyOf(const engine::Component& adapter) {
    return adapter.Owner().GetOrAddComponent<Proxy>();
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
