#include "engine/input/Input.h"

#include <algorithm>
#include <bitset>
#include <deque>
#include <optional>
#include <utility>
#include <variant>

#include "engine/input/Gamepads.h"
#include "engine/input/SdlInput.h"

namespace engine {
namespace {

/// Keys or buttons that are up or down, now and a frame ago.
template <class Id, Id LAST>
class Switches {
public:
    bool IsHeld(Id id) const { return held[Index(id)]; }
    bool HasChanged(Id id) const { return changed[Index(id)]; }
    bool IsAnyHeld() const { return held.any(); }
    bool HasAnyChanged() const { return changed.any(); }
    bool AnyWentDown() const { return (held & changed).any(); }

    void BeginFrame() { changed.reset(); }
    /// False when it has already changed in this frame and must wait.
    bool Set(Id id, bool down) {
        if (IsHeld(id) == down) return true;
        if (HasChanged(id)) return false;
        held[Index(id)] = down;
        changed[Index(id)] = true;
        return true;
    }

private:
    static constexpr std::size_t Index(Id id) { return static_cast<std::size_t>(id); }

    std::bitset<Index(LAST) + 1> held, changed;
};

struct KeyChange {
    Key Which;
    bool IsDown;
};
struct ButtonChange {
    MouseButton Which;
    bool IsDown;
};
struct PointerMove {
    std::optional<Vec2> Position;  ///< none when it leaves the window
};
struct Scroll {
    Vec2 Notches;
};
struct FingerChange {
    int Id;
    Vec2 Position;
    bool IsDown;
};
using Change = std::variant<KeyChange, ButtonChange, PointerMove, Scroll, FingerChange>;

/// Each `Apply` answers false for a change that has to wait for the next frame.
struct State {
    Switches<Key, Key::Other> Keys;
    Switches<MouseButton, MouseButton::Middle> Buttons;
    Vec2 Pointer{0};
    Vec2 PointerDelta{0};
    Vec2 ScrollDelta{0};
    bool IsPointerInside = false;
    std::vector<Touch> Touches;
    std::optional<int> PointingFinger;

    void BeginFrame() {
        Keys.BeginFrame();
        Buttons.BeginFrame();
        PointerDelta = ScrollDelta = Vec2(0);
        std::erase_if(Touches, [](const Touch& touch) { return touch.Phase == TouchPhase::Ended; });
        for (Touch& touch : Touches) touch = {touch.FingerId, touch.Position, Vec2(0), TouchPhase::Stationary};
    }

    bool Apply(const KeyChange& change) { return Keys.Set(change.Which, change.IsDown); }
    bool Apply(const ButtonChange& change) { return Buttons.Set(change.Which, change.IsDown); }

    bool Apply(const Scroll& scroll) {
        ScrollDelta += scroll.Notches;
        return true;
    }

    bool Apply(const PointerMove& move) {
        if (Buttons.HasAnyChanged()) return false;
        // Coming in from outside is no movement.
        if (move.Position && (IsPointerInside || Buttons.IsAnyHeld())) PointerDelta += *move.Position - Pointer;
        Pointer = move.Position.value_or(Pointer);
        IsPointerInside = move.Position.has_value();
        return true;
    }

    bool Apply(const FingerChange& change) {
        const auto touch = std::ranges::find(Touches, change.Id, &Touch::FingerId);
        if (touch == Touches.end()) return !change.IsDown || PutDown(change);
        if (touch->Phase == TouchPhase::Began || touch->Phase == TouchPhase::Ended) return false;

        const Vec2 step = change.Position - std::exchange(touch->Position, change.Position);
        touch->Delta += step;
        if (step != Vec2(0)) touch->Phase = TouchPhase::Moved;
        if (!change.IsDown) touch->Phase = TouchPhase::Ended;
        if (PointingFinger == change.Id) Point(change, step);
        return true;
    }

    bool PutDown(const FingerChange& change) {
        if (Buttons.HasChanged(MouseButton::Left) && !PointingFinger) return false;
        if (Touches.empty()) Point(change, Vec2(0));
        Touches.push_back({change.Id, change.Position});
        return true;
    }

    void Point(const FingerChange& change, Vec2 step) {
        PointingFinger = change.IsDown ? std::optional(change.Id) : std::nullopt;
        Pointer = change.Position;
        PointerDelta += step;
        IsPointerInside = true;
        Buttons.Set(MouseButton::Left, change.IsDown);
    }
};

State state;
std::deque<Change> queue;

/// The pointer as it was last fed, while it stands in for a finger.
FingerChange standIn{0, Vec2(0), false};

}  // namespace

bool Input::IsHeld(Key key) {
    return state.Keys.IsHeld(key);
}

bool Input::WentDown(Key key) {
    return state.Keys.HasChanged(key) && IsHeld(key);
}

bool Input::WentUp(Key key) {
    return state.Keys.HasChanged(key) && !IsHeld(key);
}

bool Input::IsAnyKeyHeld() {
    return state.Keys.IsAnyHeld();
}

bool Input::AnyKeyWentDown() {
    return state.Keys.AnyWentDown();
}

bool Input::IsHeld(MouseButton button) {
    return state.Buttons.IsHeld(button);
}

bool Input::WentDown(MouseButton button) {
    return state.Buttons.HasChanged(button) && IsHeld(button);
}

bool Input::WentUp(MouseButton button) {
    return state.Buttons.HasChanged(button) && !IsHeld(button);
}

Vec2 Input::PointerPosition() {
    return state.Pointer;
}

Vec2 Input::PointerDelta() {
    return state.PointerDelta;
}

bool Input::IsPointerInside() {
    return state.IsPointerInside;
}

Vec2 Input::ScrollDelta() {
    return state.ScrollDelta;
}

const std::vector<Touch>& Input::Touches() {
    return state.Touches;
}

void Input::FeedKey(Key key, bool down) {
    queue.push_back(KeyChange{key, down});
}

void Input::FeedButton(MouseButton button, bool down) {
    if (!PointerIsFinger) {
        queue.push_back(ButtonChange{button, down});
    } else if (button == MouseButton::Left) {
        standIn.IsDown = down;
        queue.push_back(standIn);
    }
}

void Input::FeedPointer(Vec2 position) {
    standIn.Position = position;
    if (!PointerIsFinger)
        queue.push_back(PointerMove{position});
    else if (standIn.IsDown)
        queue.push_back(standIn);
}

void Input::FeedPointerLeft() {
    if (!PointerIsFinger) queue.push_back(PointerMove{});
}

void Input::FeedScroll(Vec2 notches) {
    queue.push_back(Scroll{notches});
}

void Input::FeedTouch(int fingerId, Vec2 position, bool down) {
    queue.push_back(FingerChange{fingerId, position, down});
}

void Input::Poll() {
    SdlInput::Pump();
    state.BeginFrame();
    const auto apply = [](const auto& change) { return state.Apply(change); };
    while (!queue.empty() && std::visit(apply, queue.front())) queue.pop_front();
    Gamepads::Update();
}

}  // namespace engine
