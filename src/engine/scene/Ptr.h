#pragma once

#include <concepts>
#include <cstddef>
#include <vector>

#include "engine/scene/Object.h"

namespace engine {

[[noreturn]] void ThrowEmptyPtr(const char* function);

/// Points to an object without owning it, and reads empty from the moment the object is destroyed. Fields and
/// anything that outlives a frame hold a `Ptr`; arguments and results are plain pointers and references, which are
/// good until the end of the frame. Using an empty handle throws.
template <class T>
class Ptr {
public:
    Ptr() = default;
    Ptr(std::nullptr_t) {}
    Ptr(T* object) : object(object) {
        if (const Object* base = object) {
            seat = base->seat;
            ticket = base->ticket;
        }
    }
    template <class Derived>
        requires(!std::same_as<Derived, T> && std::convertible_to<Derived*, T*>)
    Ptr(const Ptr<Derived>& other) : Ptr(other.Get()) {}

    T* Get() const { return object && Object::tickets[seat] == ticket ? object : nullptr; }
    operator T*() const { return Get(); }
    T* operator->() const { return &**this; }
    T& operator*() const {
        T* living = Get();
        if (!living) ThrowEmptyPtr(__PRETTY_FUNCTION__);
        return *living;
    }

private:
    T* object = nullptr;
    std::uint32_t seat = 0;
    std::uint32_t ticket = 0;
};

/// A described handle that content may leave empty. A plain `Ptr` must be given its object.
template <class T>
class OptionalPtr : public Ptr<T> {
public:
    using Ptr<T>::Ptr;
    OptionalPtr() = default;
    OptionalPtr(const Ptr<T>& other) : Ptr<T>(other) {}
};

/// A described list of handles that content may leave empty, or give empty places. A plain list must have entries.
template <class T>
class OptionalPtrs : public std::vector<Ptr<T>> {
public:
    using std::vector<Ptr<T>>::vector;
    using std::vector<Ptr<T>>::operator=;
    OptionalPtrs() = default;
    OptionalPtrs(std::vector<Ptr<T>> other) : std::vector<Ptr<T>>(std::move(other)) {}
};

}  // namespace engine
