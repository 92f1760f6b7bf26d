#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

#include "engine/scene/Ptr.h"

namespace engine {

template <class Signature>
class Event;

/// A list of handlers. They run in the order added, over a snapshot of the list; the result is the last one's, and
/// the default value when there is none. A handler ends with its owner if that is an `Object`; an owner of another
/// class removes its handlers itself.
template <class Result, class... Args>
class Event<Result(Args...)> {
public:
    using Handler = std::function<Result(Args...)>;

    template <class Owner>
    void Add(const Owner* owner, Handler handler) {
        if constexpr (std::is_base_of_v<Object, Owner>)
            Append({IdentityOf(owner), static_cast<const Object*>(owner), true, std::move(handler)});
        else
            Append({owner, nullptr, false, std::move(handler)});
    }
    template <class Owner, class Method>
        requires std::is_member_function_pointer_v<Method>
    void Add(Owner* owner, Method method) {
        Add(owner, Handler([owner, method](Args... args) { return static_cast<Result>((owner->*method)(args...)); }));
    }
    /// Adds a handler that stays for as long as the event.
    void Add(Handler handler) { Append({nullptr, nullptr, false, std::move(handler)}); }

    /// Removes every handler of this owner.
    template <class Owner>
    void Remove(const Owner* owner) {
        Rewrite([identity = IdentityOf(owner)](const Entry& entry) { return entry.Identity != identity; });
    }
    void Clear() { entries.reset(); }

    /// Whether anybody listens.
    explicit operator bool() const { return entries && std::ranges::any_of(*entries, &Entry::IsAlive); }

    Result operator()(Args... args) const {
        const std::shared_ptr<const Entries> snapshot = entries;
        if (!snapshot) return Result();
        if constexpr (std::is_void_v<Result>) {
            for (const Entry& entry : *snapshot)
                if (entry.IsAlive()) entry.Call(args...);
        } else {
            Result result{};
            for (const Entry& entry : *snapshot)
                if (entry.IsAlive()) result = entry.Call(args...);
            return result;
        }
    }

private:
    struct Entry {
        const void* Identity;
        Ptr<const Object> Owner;
        bool EndsWithOwner;
        Handler Call;

        bool IsAlive() const { return !EndsWithOwner || Owner; }
    };
    using Entries = std::vector<Entry>;

    template <class Owner>
    static const void* IdentityOf(const Owner* owner) {
        if constexpr (std::is_base_of_v<Object, Owner>)
            return static_cast<const Object*>(owner);
        else
            return owner;
    }

    void Append(Entry entry) {
        Rewrite([](const Entry&) { return true; });
        entries->push_back(std::move(entry));
    }

    /// Replaces the list, which a raise may be walking, by a copy of the living entries that are to be kept.
    template <class Keep>
    void Rewrite(Keep keep) {
        auto kept = std::make_shared<Entries>();
        if (entries)
            for (const Entry& entry : *entries)
                if (entry.IsAlive() && keep(entry)) kept->push_back(entry);
        entries = std::move(kept);
    }

    std::shared_ptr<Entries> entries;
};

}  // namespace engine
