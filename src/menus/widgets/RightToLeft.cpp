#include "menus/widgets/RightToLeft.h"

#include <algorithm>

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/text/Text.h"
#include "platform/localization/Localization.h"

namespace game {

void MirrorForLanguage(const engine::GameObject& parent) {
    if (!Localization::IsCurrentLanguageRTL()) return;
    for (engine::GameObject* child : parent.Children()) {
        child->SetLocalPosition(child->LocalPosition() * engine::Vec3(-1, 1, 1));
        if (auto* text = child->GetComponent<engine::Text>()) {
            const int place = static_cast<int>(text->Alignment), column = place % 3;
            text->Alignment = static_cast<engine::TextAlignment>(place - column + (2 - column));
        }
        MirrorForLanguage(*child);
    }
}

void MirrorRowsForLanguage(Selectable& grid) {
    if (!Localization::IsCurrentLanguageRTL() || grid.Children.empty()) return;
    for (auto row = grid.Children.begin(); row != grid.Children.end(); row += grid.ChildRowLength)
        std::reverse(row, row + grid.ChildRowLength);
    grid.DefaultSelectableIndex = grid.ChildRowLength - 1;
}

}  // namespace game
