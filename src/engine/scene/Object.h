#pragma once

#include <cstdint>
#include <vector>

namespace engine {

/// Base of everything that a `Ptr` can point to. Each object holds a seat in one table, and a handle is good for as
/// long as the seat shows the ticket that the handle remembers.
class Object {
public:
    Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    /// True from `Destroy` on, for the rest of the frame in which the object is still in memory.
    bool IsDestroyed() const { return tickets[seat] != ticket; }

private:
    template <class>
    friend class Ptr;
    friend class Cloner;
    friend class World;

    void SetDestroyed(bool destroyed) { tickets[seat] = destroyed ? ticket + 1 : ticket; }

    static std::uint32_t* tickets;

    std::uint32_t seat;
    std::uint32_t ticket;
    mutable Object* twin = nullptr;  ///< its copy, while a clone is being made
};

}  // namespace engine
