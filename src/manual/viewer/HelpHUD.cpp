#include "manual/viewer/HelpHUD.h"

#include "engine/Engine.h"
#include "menus/animation/MenuAnimation.h"
#include "platform/localization/Localization.h"

namespace game {

ENGINE_REGISTER(HelpHUD);

void HelpHUD::ShowKeys(bool isGrid, ManualDevice device) {
    const std::string term = fmt::format("ManualViewer/{}{}", isGrid ? "grid" : "page", engine::NameOf(device));
    if (Localization::GetTerm(*Line) != term) Localization::SetTerm(term, *Line);
}

void HelpHUD::OnStep() {
    timeShown += engine::Time::Delta();
    if (timeShown > VisibleTime) Hide();
}

void HelpHUD::Hide() {
    if (!std::exchange(isHidden, true)) AnimateOut->AnimateOut();
}

}  // namespace game
