#include "progress/StrikeSource.h"

#include "progress/missions/MissionUtil.h"

namespace game {

std::string StrikeSource::GetComponentNameTerm() const {
    const bool isMod = ComponentType == ComponentTypeEnum::Mod || ComponentType == ComponentTypeEnum::NeedyMod;
    return isMod ? ComponentName.value_or("") : MissionUtil::GetTermForModuleName(ComponentType);
}

}  // namespace game
