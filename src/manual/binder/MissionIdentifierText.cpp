#include "manual/binder/MissionIdentifierText.h"

#include "engine/Engine.h"
#include "platform/localization/Localization.h"

namespace game {

ENGINE_REGISTER(MissionIdentifierText);

void MissionIdentifierText::SetTerm(const std::string& term, const std::string& missionID) {
    for (const auto& text : {SingleLine, DoubleLine}) {
        Localization::SetParameter("MISSION_ID", missionID, text->Owner());
        Localization::SetTerm(term, text->Owner());
    }
    const bool wraps = SingleLine->LayoutOf(Localization::GetLocalizedString(term)).LineCount > 1;
    SingleLine->Owner().SetActive(!wraps);
    DoubleLine->Owner().SetActive(wraps);
}

}  // namespace game
