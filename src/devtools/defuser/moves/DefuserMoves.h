#pragma once

#include "engine/log/Logger.h"
#include "engine/time/Task.h"
#include "rules/Direction.h"

namespace game {

class BombFace;
class FloatingHoldable;
class Selectable;
class SelectableManager;

/// The few things that the automated defuser can do. Each form works one device and leaves the rest to the game's own
/// control scheme: none of them touches a selectable or a module. A move ends when the game has seen it, whatever
/// came of it.
class DefuserMoves {
public:
    explicit DefuserMoves(const engine::Logger& logger) : logger(logger) {}
    DefuserMoves(const DefuserMoves&) = delete;
    DefuserMoves& operator=(const DefuserMoves&) = delete;
    virtual ~DefuserMoves() = default;

    /// What `Select` would press.
    virtual Selectable* Selection() const;
    virtual FloatingHoldable* Held() const;
    /// Whether `AimAt` can make it the selection, without entering or leaving anything.
    virtual bool IsWithinReach(const Selectable& target) const;
    /// Whether the held object has been left so turned that its parts may be out of sight.
    virtual bool IsAskew() const { return false; }
    virtual engine::Task AimAt(const Selectable& target);
    virtual engine::Task ChangeSelection(Direction direction) = 0;
    /// To that column and row among the selection's siblings.
    virtual engine::Task ChangeSelectionTo(int desiredX, int desiredY) = 0;

    virtual engine::Task Select() = 0;
    /// The press that the title asks for, where there is nothing to select.
    virtual engine::Task Continue() { return Select(); }
    /// Repeating it keeps the press down without a break.
    virtual engine::Task SelectAndHold() = 0;
    virtual engine::Task ReleaseHeldSelection() = 0;
    /// One level back: out of a module or a page of the dossier, from holding something, or in the manual.
    virtual engine::Task LetGo() = 0;

    /// Turns the held object one step to the left or right.
    virtual engine::Task Rotate(Direction direction) = 0;
    /// Turns the held bomb until the selection is on a module of that face.
    virtual engine::Task ChangeToFace(const BombFace& targetFace) = 0;

protected:
    static SelectableManager& Manager();
    bool IsOnFace(const BombFace& face) const;

    const engine::Logger& logger;  ///< the defuser's
};

}  // namespace game
