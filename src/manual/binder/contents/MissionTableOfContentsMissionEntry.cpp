#include "manual/binder/contents/MissionTableOfContentsMissionEntry.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "input/QvInputManager.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/contents/RedactedStrip.h"
#include "platform/localization/Localization.h"
#include "progress/DemoManager.h"
#include "progress/missions/MissionManager.h"

namespace game {

ENGINE_REGISTER(MissionTableOfContentsMissionEntry);
ENGINE_REGISTER(RedactedStrip);

void MissionTableOfContentsMissionEntry::OnCreated() {
    Selectable->OnInteract.Add(this, &MissionTableOfContentsMissionEntry::OpenDetailPage);
    if (QvInputManager::CurrentControlType() == ControlType::Touch)
        EntryText->Colour = MobileTextColor;
    else
        engine::Destroy(Underline);
}

void MissionTableOfContentsMissionEntry::Setup(int section, int subSection, const std::string& term,
                                               std::string missionID, bool isUnlocked, bool isStamped) {
    MissionID = std::move(missionID);
    IsUnlocked = isUnlocked;
    if (Localization::IsCurrentLanguageRTL()) MirrorLayout();
    Localization::SetParameter("MISSION_ID", MissionID, EntryText->Owner());
    SetTexts(section, subSection, term);
    UpdateRedaction();
    UpdateState(isStamped);

    if (!Underline) return;
    Underline->SetActive(IsUnlocked);
    const float lastLine = EntryText->Owner().LocalPosition().y - HEIGHT_OF_FURTHER_LINE * (GetNumLines() - 1);
    const engine::Vec3 place = Underline->LocalPosition();
    Underline->SetLocalPosition({place.x, lastLine + UNDERLINE_OFFSET, place.z});
}

void MissionTableOfContentsMissionEntry::UpdateState(bool isStamped) const {
    CheckStamp->SetActive(isStamped && !DemoManager::Instance().Settings.HideProgressionStamps);
    if (!CheckStamp->IsActiveSelf()) return;
    const float tilt = TiltRandom.Range(MinCheckRotation, MaxCheckRotation);
    CheckStamp->SetLocalRotation(CheckStamp->LocalRotation() * engine::AngleAxis(tilt, engine::FORWARD));
}

void MissionTableOfContentsMissionEntry::MirrorLayout() const {
    MoveToX(*HighlightScale, RTLTransformConfigValues.HighlightScaleX);
    MoveToX(*CheckStamp, RTLTransformConfigValues.CheckStampX);
    MoveToX(SubsectionText->Owner(), RTLTransformConfigValues.SubsectionTextX);
    MoveToX(*EntryTextObjects, RTLTransformConfigValues.EntryTextObjectsX);
    SubsectionText->Alignment = EntryText->Alignment = engine::TextAlignment::TopRight;
}

void MissionTableOfContentsMissionEntry::UpdateRedaction() const {
    EntryText->SetEnabled(IsUnlocked);
    const int count = IsUnlocked ? 0 : GetNumLines();
    const engine::Rect& title = EntryText->Layout().Bounds;
    const float length = Localization::IsCurrentLanguageRTL() ? -title.Size.x : title.Size.x;
    for (int line = 0; line < std::ssize(RedactedStrips); ++line) {
        engine::GameObject& strip = RedactedStrips[line]->Owner();
        strip.SetActive(line < count);
        if (line >= count) continue;
        RedactedStrips[line]->ShowRedacted(GetNextRedacted());
        MoveToX(strip, title.Center().x);
        strip.SetLocalScale({length, 1, 1});
    }
}

int MissionTableOfContentsMissionEntry::GetNextRedacted() const {
    if (++currentRedactedMaterial >= std::ssize(RedactedStrips.front()->Strips)) currentRedactedMaterial = 0;
    return currentRedactedMaterial;
}

bool MissionTableOfContentsMissionEntry::OpenDetailPage() {
    const auto mission = MissionManager::Instance().GetMission(MissionID);
    if (!IsUnlocked || !mission) return false;
    if (mission->IsTutorial())
        BombBinder->ShowTutorialDetail(MissionID, *Selectable);
    else
        BombBinder->ShowMissionDetail(MissionID, *Selectable);
    return false;
}

}  // namespace game
