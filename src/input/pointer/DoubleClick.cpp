#include "input/pointer/DoubleClick.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "engine/input/Input.h"
#include "engine/time/Time.h"
#include "engine/ui/Pointer.h"

namespace game {
namespace {

constexpr float LONGEST_SECONDS = 0.4f;

struct Press {
    engine::Vec3 Place{0};
    engine::Ptr<Selectable> Node;
    bool HasBroughtSomething = false;
    double Until = 0;  ///< so long a second one belongs to it

    bool IsRecent() const { return engine::Time::RealNow() < Until; }
    bool IsOnSameKey(const DoubleClick::Aim& aim) const {
        return IsRecent() && glm::distance(aim.Place, Place) < aim.LeewayOnKeys;
    }
};
Press lastPress;

}  // namespace

DoubleClick::Aim DoubleClick::Aim::OfPointer() {
    return {engine::Vec3(engine::Input::PointerPosition(), 0), 6,
            [](engine::Vec3 travel, bool) { return engine::Pointer::IsDrag(travel); }};
}

void DoubleClick::NotePress(Selectable* node, const Aim& aim) {
    // Whoever moves on slowly must not take the place of rest along from press to press.
    const engine::Vec3 place = lastPress.IsOnSameKey(aim) ? lastPress.Place : aim.Place;
    const bool bringsSomething = node && (node->FocusOnInteraction || node->GetComponent<FloatingHoldable>());
    lastPress = {place, node, bringsSomething, engine::Time::RealNow() + LONGEST_SECONDS};
}

void DoubleClick::Ignore() {
    lastPress.HasBroughtSomething = true;
}

bool DoubleClick::IsIgnored(const Selectable* node, const Aim& aim) {
    // A double click on a bomb goes on into its module, but one on a module into no other.
    const bool isOnModule = lastPress.Node && lastPress.Node->FocusOnInteraction;
    if (node && node->FocusOnInteraction && !isOnModule) return false;
    return lastPress.HasBroughtSomething && lastPress.IsRecent() &&
           !aim.HasLeft(aim.Place - lastPress.Place, isOnModule);
}

Selectable* DoubleClick::Meant(Selectable* shown, const Aim& aim) {
    // A key that sinks shows its neighbour, and a wire that is cut the one behind it.
    const bool isNeighbour = shown && lastPress.Node && shown->Parent == lastPress.Node->Parent;
    return isNeighbour && lastPress.Node->IsSelectableAreaActive() && lastPress.IsOnSameKey(aim) ? lastPress.Node.Get()
                                                                                                 : shown;
}

}  // namespace game
