#include "manual/binder/contents/MissionTableOfContentsPage.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "manual/binder/BinderForms.h"
#include "manual/binder/contents/MissionTableOfContentsHeaderEntry.h"
#include "manual/binder/contents/MissionTableOfContentsMissionEntry.h"
#include "manual/binder/contents/MissionTableOfContentsPageManager.h"
#include "manual/binder/contents/MissionTableOfContentsToCEntry.h"
#include "platform/localization/Localization.h"
#include "progress/ProgressionManager.h"
#include "progress/missions/MissionManager.h"

namespace game {
namespace {

Selectable* NodeIfShown(const engine::GameObject& button) {
    return button.IsActiveSelf() ? &button.NeedComponent<Selectable>() : nullptr;
}

}  // namespace

ENGINE_REGISTER(MissionTableOfContentsPage);

void MissionTableOfContentsPage::OnCreated() {
    Selectable->OnCancel.Add(this, [this] {
        PageManager->HandlePageCancel();
        return true;
    });
    NextButton->NeedComponent<game::Selectable>().OnInteract.Add(this, [this] {
        PageManager->ShowNextPage();
        return false;
    });
    PreviousButton->NeedComponent<game::Selectable>().OnInteract.Add(this, [this] {
        PageManager->ShowPreviousPage();
        return false;
    });
}

std::optional<MissionTableOfContentsPage::Place> MissionTableOfContentsPage::PopulatePage(
    const TableOfContentsMetaData& tocData, Place start, bool isMissionList) {
    float y = 0;
    const auto hang = [&y](MissionTableOfContentsEntry& entry) {
        entry.Owner().SetLocalPosition({0, y, 0});
        y -= entry.GetHeight();
    };

    for (std::size_t index = start.Section; index < tocData.Sections.size(); ++index) {
        const SectionMetaData& section = tocData.Sections[index];
        if (section.MissionIDs.empty()) continue;
        const std::size_t first = index == start.Section ? start.Line : 0;
        MissionTableOfContentsEntry& header = CreateHeader(section, /*isContinued=*/first > 0);
        hang(header);

        for (std::size_t line = first; line < section.MissionIDs.size(); ++line) {
            auto& entry = isMissionList ? CreateMissionLine(section, line) : CreateTableLine(section, line);
            hang(entry);
            // The first line stays however tall it is, or no page would ever take it.
            if (y < BottomMargin && !Entries.empty()) {
                engine::Destroy(&entry.Owner());
                if (line == first) engine::Destroy(&header.Owner());
                return Place{index, line};
            }
            Entries.push_back(&entry);
        }
        y -= SectionPadding;
    }
    return std::nullopt;
}

MissionTableOfContentsEntry& MissionTableOfContentsPage::CreateHeader(const SectionMetaData& section,
                                                                      bool isContinued) const {
    auto& header = engine::Instantiate(*HeaderEntryTemplate, EntryParent.Get());
    if (isContinued)
        header.Setup("BombBinder/SectionHeaderNumContd", section.SectionNum, "");
    else
        header.Setup("BombBinder/SectionHeaderNumName", section.SectionNum, section.TitleTerm);
    return header;
}

MissionTableOfContentsEntry& MissionTableOfContentsPage::CreateMissionLine(const SectionMetaData& section,
                                                                           std::size_t line) const {
    const std::string& id = section.MissionIDs[line];
    const auto mission = MissionManager::Instance().GetMission(id);
    auto& entry = engine::Instantiate(*MissionEntryTemplate, EntryParent.Get());
    entry.BombBinder = PageManager->BombBinder;
    entry.Setup(section.SectionNum, line + 1, mission ? mission->DisplayNameTerm : "BombBinder/error_missionNotFound",
                id, section.IsUnlocked || (mission && mission->IsDebugMission),
                ProgressionManager::Instance().HasBeatenMission(id));
    return entry;
}

MissionTableOfContentsEntry& MissionTableOfContentsPage::CreateTableLine(const SectionMetaData& section,
                                                                         std::size_t line) {
    const std::string& id = section.MissionIDs[line];
    auto& entry = engine::Instantiate(*ToCEntryTemplate, EntryParent.Get());
    entry.Parent = this;
    entry.Setup(section.SectionNum, line + 1, PageManager->GetToC(id)->DisplayNameTerm, id);
    return entry;
}

void MissionTableOfContentsPage::ShowButtons(bool previous, bool next) const {
    PreviousButton->SetActive(previous);
    NextButton->SetActive(next);
    if (previous == next) return;
    engine::GameObject& alone = previous ? *PreviousButton : *NextButton;
    alone.SetLocalPosition(alone.LocalPosition() * engine::Vec3(0, 1, 1));
}

void MissionTableOfContentsPage::ShowHead(const std::string& titleTerm, int number, int count) const {
    Localization::SetTerm(titleTerm, TitleText->Owner());
    Localization::SetParameter("PAGE", std::to_string(number), PageNumberText->Owner());
    Localization::SetParameter("PAGE_COUNT", std::to_string(count), PageNumberText->Owner());
}

void MissionTableOfContentsPage::SetupSelectable(game::Selectable& parent) const {
    parent.Children = {Selectable};
    parent.LastSelectedChild = Selectable;
    Selectable->Parent = &parent;

    auto& grid = Selectable->Children;
    grid.clear();
    for (const MissionTableOfContentsEntry* entry : Entries) {
        if (!entry->IsSelectable()) continue;
        entry->Selectable->Parent = Selectable;
        entry->Selectable->ChildRowLength = 1;
        grid.insert(grid.end(), {nullptr, entry->Selectable, nullptr});
    }
    const auto [left, right] = forms::InReadingOrder(NodeIfShown(*PreviousButton), NodeIfShown(*NextButton));
    grid.insert(grid.end(), {left, right, nullptr});
    Selectable->ChildRowLength = 3;
    Selectable->Init();
    Selectable->OnDrillTo();
}

void MissionTableOfContentsPage::RefreshCompletionOfEntries() const {
    for (const MissionTableOfContentsEntry* entry : Entries)
        if (const auto* line = dynamic_cast<const MissionTableOfContentsMissionEntry*>(entry))
            line->UpdateState(ProgressionManager::Instance().HasBeatenMission(line->MissionID));
}

MissionTableOfContentsMissionEntry* MissionTableOfContentsPage::GetMissionEntry(const std::string& missionID) const {
    for (MissionTableOfContentsEntry* entry : Entries)
        if (auto* line = dynamic_cast<MissionTableOfContentsMissionEntry*>(entry); line && line->MissionID == missionID)
            return line;
    return nullptr;
}

MissionTableOfContentsToCEntry* MissionTableOfContentsPage::GetToCEntry(const std::string& tocID) const {
    for (MissionTableOfContentsEntry* entry : Entries)
        if (auto* line = dynamic_cast<MissionTableOfContentsToCEntry*>(entry); line && line->ToCID == tocID)
            return line;
    return nullptr;
}

}  // namespace game
