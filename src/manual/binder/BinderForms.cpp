#include "manual/binder/BinderForms.h"

#include <fmt/ranges.h>

#include "core/interaction/Selectable.h"
#include "engine/log/Logger.h"
#include "engine/text/Text.h"
#include "mods/loading/ModManager.h"
#include "platform/localization/Localization.h"
#include "progress/missions/MissionManager.h"

namespace game::forms {

std::string MinutesAndSeconds(float seconds) {
    const int whole = static_cast<int>(std::max(seconds, 0.0f));
    return fmt::format("{0}:{1:02}", whole / 60, whole % 60);
}

std::pair<Selectable*, Selectable*> InReadingOrder(Selectable* first, Selectable* second) {
    if (!Localization::IsCurrentLanguageRTL()) return {first, second};
    for (const auto& [button, side] : {std::pair(first, 1.0f), std::pair(second, -1.0f)}) {
        if (!button) continue;
        const engine::Vec3 place = button->Owner().LocalPosition();
        button->Owner().SetLocalPosition({side * std::abs(place.x), place.y, place.z});
    }
    return {second, first};
}

void FillModuleCount(const engine::Text& field, int count) {
    Localization::SetParameter("MODULE_COUNT", std::to_string(count), field.Owner());
    Localization::SetTerm("BombBinder/txtModuleCount", field.Owner());
}

void FillStrikeCount(const engine::Text& field, int count) {
    Localization::SetParameter("STRIKE_COUNT", std::to_string(count), field.Owner());
    Localization::SetTerm("BombBinder/txtStrikeCount", field.Owner());
}

bool CheckBombCanBeBuilt(const Mission& mission, bool frontFaceOnly, const engine::Text& story,
                         const engine::Logger& log) {
    engine::GameObject& description = story.Owner();
    const std::vector<std::string> missing = MissionManager::Instance().GetMissingModuleNames(mission);
    const std::string names = fmt::to_string(fmt::join(missing, ", "));
    if (!missing.empty()) {
        log.Warn("Mission {0} cannot be started. Missing mod modules: {1}", mission.ID, names);
        Localization::SetParameter("MISSING_MODULES_LIST", fmt::to_string(fmt::join(missing, "\n")), description);
        Localization::SetTerm("BombBinder/error_missingModules", description);
        return false;
    }

    const int largest = ModManager::LargestBomb(frontFaceOnly);
    if (mission.GeneratorSetting.GetComponentCount() <= largest) return true;
    log.Warn("Mission {0} cannot be started. No bombs large enough: {1}", mission.ID, names);
    Localization::SetParameter("MAX_MODULE_COUNT", std::to_string(largest), description);
    Localization::SetTerm("BombBinder/error_needABiggerBomb", description);
    return false;
}

}  // namespace game::forms
