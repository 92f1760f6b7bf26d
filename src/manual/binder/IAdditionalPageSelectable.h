#pragma once

#include <functional>

namespace game {

class Selectable;

/// A page of the binder beside which a leaderboard can stand.
class IAdditionalPageSelectable {
public:
    /// The node among whose children the leaderboard puts its rows.
    virtual Selectable* ParentSelectable() const = 0;
    /// What a cancel on one of those rows does; may be empty.
    virtual std::function<bool()> OnCancel() = 0;

protected:
    ~IAdditionalPageSelectable() = default;
};

}  // namespace game
