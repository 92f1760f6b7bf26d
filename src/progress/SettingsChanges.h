#pragma once

#include <boost/describe/members.hpp>
#include <boost/mp11/algorithm.hpp>

namespace game {

/// Makes in `target` the changes that lead from `before` to `after`, and leaves its other fields as they are.
template <class Settings>
void RepeatChanges(const Settings& before, const Settings& after, Settings& target) {
    using Members = boost::describe::describe_members<Settings, boost::describe::mod_public>;
    boost::mp11::mp_for_each<Members>([&]<class Member>(Member) {
        constexpr auto FIELD = Member::pointer;
        if constexpr (boost::describe::has_describe_members<std::decay_t<decltype(target.*FIELD)>>::value)
            RepeatChanges(before.*FIELD, after.*FIELD, target.*FIELD);
        else if (before.*FIELD != after.*FIELD)
            target.*FIELD = after.*FIELD;
    });
}

}  // namespace game
