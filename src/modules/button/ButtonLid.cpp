#include "modules/button/ButtonLid.h"

#include "engine/Engine.h"

namespace game {
namespace {

const std::string IS_LID_OPEN = "IsLidOpen";

}  // namespace

ENGINE_REGISTER(ButtonLid);

void ButtonLid::OnStarted() {
    using enum OpenLidBehaviour;
    Selectable* module = &NeedComponent<Selectable>();
    module->OnSelect.Add(this, [this] {
        if (LidBehaviour == OnSelection) SetOpen(true);
    });
    module->OnInteract.Add(this, [this] {
        if (LidBehaviour == OnInteraction) SetOpen(true);
        return true;
    });
    module->OnDeselect.Add(this, [this, module](const Selectable* next) {
        const bool goesInside = next && next->Parent == module;
        if (LidBehaviour == OnSelection && !goesInside) SetOpen(false);
    });
    ButtonSelectable->OnDeselect.Add(this, [this, module](const Selectable* next) {
        if (next != module) SetOpen(false);
    });
    ButtonSelectable->OnCancel.Add(this, [this] {
        if (LidBehaviour == OnInteraction) SetOpen(false);
        return true;
    });
}

void ButtonLid::FollowHighlight() {
    LidAnimator->SetBool(IS_LID_OPEN, ButtonSelectable->Highlight->IsOn());
}

void ButtonLid::SetOpen(bool open) {
    if (isLidOpen == open) return;
    isLidOpen = open;
    OnMoved(open);
    LidAnimator->SetBool(IS_LID_OPEN, open);
}

}  // namespace game
