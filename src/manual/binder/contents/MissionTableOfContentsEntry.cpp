#include "manual/binder/contents/MissionTableOfContentsEntry.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/scene/PrototypeCheck.h"
#include "input/QvInputManager.h"
#include "platform/ScreenUtil.h"
#include "platform/localization/Localization.h"

namespace game {

ENGINE_REGISTER(MissionTableOfContentsEntry);
ENGINE_REGISTER(NumberedEntry);

const bool CHECKS_NUMBERED_ENTRY = engine::RegisterPrototypeCheck([](const engine::GameObject& object) {
    const auto* entry = object.GetComponent<NumberedEntry>();
    if (!entry) return;
    engine::RequireReference(entry->Selectable, "NumberedEntry", "Selectable");
    engine::RequireReference(entry->Selectable->Highlight, "Selectable", "Highlight");
});

void MissionTableOfContentsEntry::MoveToX(engine::GameObject& object, float x) {
    object.SetLocalPosition({x, object.LocalPosition().y, object.LocalPosition().z});
}

float NumberedEntry::GetHeight() const {
    const bool isForFinger =
        QvInputManager::CurrentControlType() == ControlType::Touch && !ScreenUtil::IsScreenTabletSized();
    return BaseHeight * (isForFinger ? ENTRY_PADDING : 1) + HEIGHT_OF_FURTHER_LINE * (GetNumLines() - 1);
}

int NumberedEntry::GetNumLines() const {
    return std::max(EntryText->Layout().LineCount, 1);
}

void NumberedEntry::SetTexts(int section, int subSection, const std::string& term) const {
    Localization::SetParameter("SECTION_NUM", std::to_string(section), SubsectionText->Owner());
    Localization::SetParameter("SUBSECTION_NUM", std::to_string(subSection), SubsectionText->Owner());
    Localization::SetTerm("BombBinder/SubsectionNumber", SubsectionText->Owner());
    Localization::SetTerm(term, EntryText->Owner());

    const int lines = std::min<int>(GetNumLines(), std::ssize(HighlightYScales));
    HighlightScale->SetLocalScale({1, HighlightYScales.at(lines - 1), 1});
    // The whole height takes a press, so that no gap between two lines swallows one.
    engine::Bounds& hitBox = Selectable->Highlight->HitBox.value();
    hitBox.Size.y = GetHeight();
    hitBox.Center.y = -GetHeight() / 2;
}

}  // namespace game
