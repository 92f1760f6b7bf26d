#include "engine/scene/Object.h"

#include <fmt/format.h>

#include <stdexcept>

#include "engine/scene/Ptr.h"

namespace engine {
namespace {

struct Seats {
    std::vector<std::uint32_t> Tickets;
    std::vector<std::uint32_t> Free;
};

/// Never destroyed, since objects and handles in other statics may outlive any static of this file.
Seats& AllSeats() {
    static Seats& seats = *new Seats;
    return seats;
}

}  // namespace

std::uint32_t* Object::tickets = nullptr;

Object::Object() {
    Seats& seats = AllSeats();
    if (seats.Free.empty()) {
        seats.Free.push_back(static_cast<std::uint32_t>(seats.Tickets.size()));
        seats.Tickets.push_back(0);
        tickets = seats.Tickets.data();
    }
    seat = seats.Free.back();
    seats.Free.pop_back();
    ticket = tickets[seat];
}

Object::~Object() {
    SetDestroyed(true);
    AllSeats().Free.push_back(seat);
}

void ThrowEmptyPtr(const char* function) {
    // The compiler's name of a template function ends in "T = Class]", or has further arguments after a ';'.
    std::string_view name = function;
    name.remove_prefix(name.find("T = ") + 4);
    throw std::logic_error(fmt::format("An empty handle to a {} was used", name.substr(0, name.find_first_of(";]"))));
}

}  // namespace engine
