#include "manual/binder/contents/MissionTableOfContentsHeaderEntry.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/localization/Localize.h"
#include "engine/localization/Localizer.h"
#include "platform/ScreenUtil.h"
#include "platform/localization/Localization.h"

namespace game {

ENGINE_REGISTER(MissionTableOfContentsHeaderEntry);

void MissionTableOfContentsHeaderEntry::OnCreated() {
    HeaderText->NeedComponent<engine::Localize>().OnLocalize.Add(this,
                                                                 &MissionTableOfContentsHeaderEntry::OnModifyLocalize);
}

void MissionTableOfContentsHeaderEntry::Setup(const std::string& term, int newSectionNum,
                                              std::string newSectionNameTerm) {
    engine::GameObject& text = HeaderText->Owner();
    if (Localization::IsCurrentLanguageRTL()) {
        MoveToX(text, RTLHeaderTextX);
        HeaderText->Alignment = engine::TextAlignment::Right;
    }
    sectionNum = newSectionNum;
    sectionNameTerm = std::move(newSectionNameTerm);
    Localization::SetTerm(term, text);
}

void MissionTableOfContentsHeaderEntry::OnModifyLocalize() const {
    const std::string name = Localization::GetLocalizedString(sectionNameTerm, /*fixForRTL=*/false);
    Localization::SetMainTranslation(engine::Localizer::FillParameters(
        Localization::MainTranslation(),
        {{"SECTION_NUM", std::to_string(sectionNum)}, {"SECTION_NAME", name.empty() ? sectionNameTerm : name}}));
}

float MissionTableOfContentsHeaderEntry::GetHeight() const {
    return BaseHeight * (ScreenUtil::IsScreenTabletSized() ? 1 : HEADER_PADDING);
}

}  // namespace game
