#include "manual/binder/contents/MissionTableOfContentsToCEntry.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "manual/binder/contents/MissionTableOfContentsPage.h"
#include "manual/binder/contents/MissionTableOfContentsPageManager.h"

namespace game {

ENGINE_REGISTER(MissionTableOfContentsToCEntry);

void MissionTableOfContentsToCEntry::OnCreated() {
    Selectable->OnInteract.Add(this, [this] {
        Parent->PageManager->ShowToC(ToCID);
        return true;
    });
}

void MissionTableOfContentsToCEntry::Setup(int section, int subSection, const std::string& term, std::string tocID) {
    ToCID = std::move(tocID);
    SetTexts(section, subSection, term);
}

}  // namespace game
