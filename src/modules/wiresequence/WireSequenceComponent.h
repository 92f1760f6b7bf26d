#pragma once

#include "core/BombComponent.h"
#include "modules/wiresequence/WireConfiguration.h"

namespace game {

class Selectable;
class StageIndicatorBar;
class WireSequencePage;

/// Four pages of wires that come up out of a shaft, one at a time. A wrong cut strikes at once, and so does going on
/// from a page that still has a wire to cut; going on from the last page solves it. An animator beside it shows the
/// change of page by its parameter "Lower".
class WireSequenceComponent : public BombComponent {
public:
    engine::Ptr<StageIndicatorBar> StageIndicator;
    engine::Ptr<Selectable> UpButton, DownButton;  ///< each beside a `KeypadButton`
    engine::Ptr<WireSequencePage> PageTemplate;
    engine::Ptr<engine::GameObject> PageAnchor;

    /// Three plugs for each page, drawn at creation. The pages point into it, so its length stays.
    std::vector<WireConfiguration> WireSequence;
    bool IsChangingPage = false;

    /// During a change, the one that is coming. After the four with wires there is a bare one.
    WireSequencePage& CurrentPage() const { return *pages.at(currentPage); }
    int CurrentPageIndex() const { return currentPage; }
    /// Starts a change to that page, if the module is active and unsolved.
    void SetCurrentPage(int newPage);

    void PrepareForBatch() override;
    void BatchComplete() override { ShowOnlyCurrentPage(); }
    void Activate() override;
    bool CanShowTouchUi() const override { return IsActive && !IsChangingPage; }

    std::string ConfigurationAsString() const;
    void LogToString() const { logger.Info("{0}", ConfigurationAsString()); }
    std::string DescribePuzzle() const override;

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

    void PopulatePages();
    WireSequencePage& AddPage();
    void UpButtonPressed();
    void DownButtonPressed();

    engine::Task ChangePage(int oldPage);
    void FinishPageChange();
    void ShowOnlyCurrentPage();
    void SetLowered(bool lowered);
    /// Leaves only the two buttons to be selected.
    void ClearSelectables(const WireSequencePage& oldPage);
    /// Puts the current page's wires between them.
    void UpdateSelectables();

    std::vector<engine::Ptr<WireSequencePage>> pages;
    int currentPage = 0;
    int lastPage = 0;  ///< the furthest that was reached

    BOOST_DESCRIBE_CLASS(WireSequenceComponent, (BombComponent),
                         (StageIndicator, UpButton, DownButton, PageTemplate, PageAnchor), (), ())
};

}  // namespace game
