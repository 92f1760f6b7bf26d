#include "modules/wiresequence/WireSequenceComponent.h"

#include "core/ModuleTouchUI.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableArea.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/audio/Audio.h"
#include "input/QvInputManager.h"
#include "modules/parts/KeypadButton.h"
#include "modules/parts/StageIndicatorBar.h"
#include "modules/wiresequence/WireSequencePage.h"
#include "modules/wiresequence/WireSequenceWire.h"
#include "rules/sets/WireSequenceRuleSet.h"

namespace game {
namespace {

constexpr int NUM_PAGES = WireSequenceRuleSet::NUM_PAGES;
constexpr int NUM_PER_PAGE = WireSequenceRuleSet::NUM_PER_PAGE;
constexpr float SECONDS_EACH_WAY = 0.7f;

/// Whether the player can reach the module's parts right now.
bool IsEntered(const Selectable& module) {
    const QvInputManager* input = QvInputManager::Instance;
    return QvInputManager::IsMotionControlMode() || (input && input->SelectableManager->CurrentParent() == &module);
}

}  // namespace

ENGINE_REGISTER(WireSequenceComponent);

void WireSequenceComponent::OnCreated() {
    BombComponent::OnCreated();
    StageIndicator->NumStages = NUM_PAGES;
    WireSequence = DrawWireSequence();
    PopulatePages();
    UpButton->NeedComponent<KeypadButton>().OnPush.Add(this, &WireSequenceComponent::UpButtonPressed);
    DownButton->NeedComponent<KeypadButton>().OnPush.Add(this, &WireSequenceComponent::DownButtonPressed);
}

void WireSequenceComponent::OnEnabled() {
    if (!IsActive) return;
    // A change of page may have been cut short.
    ShowOnlyCurrentPage();
    SetLowered(IsSolved);
    FinishPageChange();
}

void WireSequenceComponent::OnDisabled() {
    BombComponent::OnDisabled();
    IsChangingPage = false;
}

void WireSequenceComponent::PopulatePages() {
    for (int index = 0; index < NUM_PAGES; ++index) AddPage().InitPage(*this, index, touchUI);
    AddPage().DestroyHiddenWires();
}

WireSequencePage& WireSequenceComponent::AddPage() {
    return *pages.emplace_back(&engine::Instantiate(*PageTemplate, PageAnchor.Get(), engine::Hide));
}

void WireSequenceComponent::PrepareForBatch() {
    for (const auto& page : pages) page->Owner().SetActive(true);
}

void WireSequenceComponent::Activate() {
    BombComponent::Activate();
    SetCurrentPage(0);
}

void WireSequenceComponent::UpButtonPressed() {
    if (!IsChangingPage) SetCurrentPage(currentPage - 1);
}

void WireSequenceComponent::DownButtonPressed() {
    if (!IsActive || currentPage >= NUM_PAGES || IsChangingPage) return;
    if (!CurrentPage().IsValid()) {
        logger.Debug("Next page pressed, but current page is incomplete. Strike!");
        HandleStrike(InteractionTypeEnum::PushButton);
        return;
    }

    logger.Debug("Next page pressed. Current page is complete.");
    lastPage = std::max(lastPage, currentPage + 1);
    StageIndicator->SetStage(lastPage);
    SetCurrentPage(currentPage + 1);
    if (currentPage == NUM_PAGES) HandlePass();
}

void WireSequenceComponent::SetCurrentPage(int newPage) {
    if (newPage < 0 || newPage >= std::ssize(pages) || IsSolved || !IsActive) return;
    StartTask(ChangePage(std::exchange(currentPage, newPage)));
}

engine::Task WireSequenceComponent::ChangePage(int oldPage) {
    IsChangingPage = true;
    SetLowered(true);
    if (touchUI) touchUI->FadeOut();
    ClearSelectables(*pages[oldPage]);
    engine::Audio::PlayFollowing("wiresequence", Owner());
    co_await engine::Seconds(SECONDS_EACH_WAY);

    ShowOnlyCurrentPage();
    SetLowered(IsSolved);
    co_await engine::Seconds(SECONDS_EACH_WAY);
    FinishPageChange();
}

void WireSequenceComponent::FinishPageChange() {
    if (touchUI && isFocused) touchUI->FadeIn();
    IsChangingPage = false;
    UpdateSelectables();
}

void WireSequenceComponent::ShowOnlyCurrentPage() {
    // All go before one comes, since they hand the touch buttons on.
    for (const auto& page : pages) page->Owner().SetActive(false);
    CurrentPage().Owner().SetActive(true);
}

void WireSequenceComponent::SetLowered(bool lowered) {
    if (auto* animator = GetComponent<engine::Animator>()) animator->SetBool("Lower", lowered);
}

void WireSequenceComponent::ClearSelectables(const WireSequencePage& oldPage) {
    for (const WireSequenceWire* wire : oldPage.Wires) {
        if (!wire) continue;
        auto& selectable = wire->NeedComponent<Selectable>();
        selectable.SetHighlight(false);
        selectable.SelectableArea->DeactivateSelectableArea();
    }
    auto& grid = NeedComponent<Selectable>();
    grid.Children = {UpButton, DownButton};
    grid.Init();
}

void WireSequenceComponent::UpdateSelectables() {
    auto& grid = NeedComponent<Selectable>();
    grid.Children = {UpButton};
    for (const WireSequenceWire* wire : CurrentPage().Wires) {
        Selectable* selectable = wire ? &wire->NeedComponent<Selectable>() : nullptr;
        if (selectable) selectable->Parent = &grid;
        grid.Children.push_back(selectable);
    }
    grid.Children.push_back(DownButton);
    grid.Init();
    if (IsEntered(grid)) grid.OnDrillTo();
}

std::string WireSequenceComponent::ConfigurationAsString() const {
    std::string text = "WireSequenceComponent configuration:\n";
    for (int i = 0; i < std::ssize(WireSequence); ++i) {
        const WireConfiguration& plug = WireSequence[i];
        const int page = i / NUM_PER_PAGE;
        text += plug.NoWire ? fmt::format("{0}) [Blank]\n", page)
                            : fmt::format("{0}) {1} from {2} to {3}{4}\n", page, engine::NameOf(plug.Color),
                                          i % NUM_PER_PAGE, plug.To, plug.IsSnipped ? " [snipped]" : "");
    }
    return text;
}

std::string WireSequenceComponent::DescribePuzzle() const {
    std::vector<std::string> wires, cuts;
    for (int i = 0; i < std::ssize(WireSequence); ++i) {
        const WireConfiguration& plug = WireSequence[i];
        if (!plug.NoWire) wires.push_back(fmt::format("{}{} {}", i + 1, "ABC"[plug.To], engine::NameOf(plug.Color)));
        if (plug.ShouldBeSnipped()) cuts.push_back(std::to_string(i + 1));
    }
    if (cuts.empty()) cuts.push_back("none");
    return fmt::format("wires: {}\ncut: {}", fmt::join(wires, ", "), fmt::join(cuts, ", "));
}

}  // namespace game
