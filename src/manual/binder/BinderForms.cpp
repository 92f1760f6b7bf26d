#include "manual/binder/BinderForms.h"

#include <fmt/format.h>

#include "engine/text/Text.h"
#include "platform/localization/Localization.h"

namespace game::forms {

std::string MinutesAndSeconds(float seconds) {
    const int whole = static_cast<int>(std::max(seconds, 0.0f));
    return fmt::format("{0}:{1:02}", whole / 60, whole % 60);
}

void FillModuleCount(const engine::Text& field, int count) {
    Localization::SetParameter("MODULE_COUNT", std::to_string(count), field.Owner());
    Localization::SetTerm("BombBinder/txtModuleCount", field.Owner());
}

void FillStrikeCount(const engine::Text& field, int count) {
    Localization::SetParameter("STRIKE_COUNT", std::to_string(count), field.Owner());
    Localization::SetTerm("BombBinder/txtStrikeCount", field.Owner());
}

}  // namespace game::forms
