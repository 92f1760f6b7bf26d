#include "menus/results/ResultFreeplayPages.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "flow/states/GameplayState.h"
#include "manual/binder/BinderForms.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/MissionIdentifierText.h"
#include "menus/widgets/TypewrittenText.h"
#include "platform/localization/Localization.h"
#include "progress/GameRecord.h"

namespace game {

ENGINE_REGISTER(ResultFreeplayPage);
ENGINE_REGISTER(ResultFreeplayDefusedPage);
ENGINE_REGISTER(ResultFreeplayExplodedPage);

void ResultFreeplayPage::ShowFacts(const GameRecord& record) {
    const FreeplaySettings& settings = record.FreeplaySettings.value();
    MissionName->SetTerm("Missions/freeplay_DisplayName");
    FreeplayTime->Content = forms::MinutesAndSeconds(settings.Time);
    forms::FillModuleCount(*FreeplayModules, settings.ModuleCount);

    // The settings of a custom mission do not know whether it has needy modules, so the next cell fills the band.
    const bool isCustom = record.MissionID == GameplayState::CUSTOM_MISSION_ID;
    const char* needy = settings.HasNeedy ? "BombBinder/results_NeedyOn" : "BombBinder/results_NeedyOff";
    Localization::SetTerm(isCustom ? "General/EMPTY" : needy, FreeplayNeedy->Owner());
    Localization::SetTerm(settings.IsHardCore ? "BombBinder/results_HardcoreOn" : "BombBinder/results_HardcoreOff",
                          FreeplayHardcore->Owner());
    if (!isCustom) return;
    FreeplayNeedy->Owner().SetActive(false);
    const engine::Vec3 place = FreeplayHardcore->Owner().LocalPosition();
    FreeplayHardcore->Owner().SetLocalPosition({0, place.y, place.z});
    FreeplayHardcore->Box.x += FreeplayNeedy->Box.x;
}

}  // namespace game
