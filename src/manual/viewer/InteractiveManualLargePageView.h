#pragma once

#include <boost/describe/enum.hpp>

#include "engine/scene/Component.h"

namespace engine {
class Renderer;
}

namespace game {

class InteractiveManual;
class Selectable;

/// One page, or on a wide screen two side by side. At zoom 1 a page is as high as the screen. Each style has a pivot at
/// the top of the screen that the zoom scales, and below it what the pan moves.
class InteractiveManualLargePageView : public engine::Component {
public:
    enum class PageViewStyleEnum { Single, SideBySide };
    BOOST_DESCRIBE_NESTED_ENUM(PageViewStyleEnum, Single, SideBySide)

    static constexpr float MIN_ZOOM = 1;
    static inline bool AllowHorizontalPanning = false;

    engine::Ptr<engine::Renderer> PageLeft, PageRight, PageSingle;
    engine::Ptr<engine::GameObject> PageSingleScalePivot, SideBySidePivot, SideBySidePanning;
    engine::Ptr<game::Selectable> ParentSelectable;  ///< selected whenever a page is shown
    engine::Ptr<game::Selectable> Selectable;        ///< its only child, which takes the pushes to the side
    /// Each is shown while it would do something.
    engine::Ptr<engine::GameObject> PreviousSign, NextSign, OnePageSign, TwoPagesSign;
    bool SnapBackSideBySideZoom = true;
    float ZoomSnapScale = 15;  ///< per second
    float MaxSideBySideZoom = 1.13f;
    float DefaultSinglePageZoom = 1.3f;

    /// Comes before its object is first active.
    void SetParentManual(InteractiveManual& manual);
    void Reset();

    void ShowPage(int index);
    void PreviousPage();
    void NextPage();
    /// To the left for -1, to the right for 1. In a manual that runs from right to left, the next page is on the left.
    void TurnTowards(int side);
    /// The single page, or the first of the two.
    int GetPrimaryPageIndex() const { return IsSpread() ? currentPageLeftIndex : currentPageSingleIndex; }
    /// Those that show, then those that the next turn is likely to show: four at most.
    std::vector<int> PagesToKeep() const;
    bool SwitchToGridView();

    PageViewStyleEnum CurrentPageViewStyle() const { return currentPageViewStyle; }
    void SetCurrentPageViewStyle(PageViewStyleEnum style);
    void ToggleSideBySideView();

    float CurrentZoom() const { return IsSpread() ? sideBySideZoom : singlePageZoom; }
    void Zoom(float zoomDelta);
    /// What lies at that point of the world stays there, as far as the page can pan.
    void ZoomAt(engine::Vec3 point, float zoomDelta);
    /// In heights of a page; a positive y moves towards its foot.
    void Pan(float deltaX, float deltaY);
    /// The page follows a move across the world.
    void Drag(engine::Vec3 move);
    void PanToRememberedOffset();
    /// -1 at or beyond the left edge of what shows, 1 at the right, else 0.
    int EdgeAt(engine::Vec3 point) const;

private:
    void OnCreated() override;
    void OnStep() override;

    bool IsSpread() const { return currentPageViewStyle == PageViewStyleEnum::SideBySide; }
    int PagesShown() const { return IsSpread() ? 2 : 1; }
    engine::GameObject& Pivot() const { return IsSpread() ? *SideBySidePivot : *PageSingleScalePivot; }
    engine::Vec2 PivotOffset() const { return IsSpread() ? sideBySidePivotOffset : pageSinglePivotOffset; }

    /// Shows the single page, or the spread, that holds this one.
    void SetPages(int index);
    void SetPage(engine::Renderer& surface, int index);
    void Turn(int direction);
    bool CanTurn(int direction) const;
    void ShowStyle(PageViewStyleEnum style);
    void RefreshSigns();
    void UpdatePageStyle(int screenWidth, int screenHeight);
    static float CalculateMaxSinglePageZoom();
    void ApplyZoom();
    void PanToTopOfPage();
    void EnforcePanLimits() { Pan(0, 0); }
    void ApplyPan();

    engine::Ptr<InteractiveManual> parentManual;
    PageViewStyleEnum currentPageViewStyle = PageViewStyleEnum::Single;
    bool isSideBySideViewSupported = false;
    int currentPageLeftIndex = 0;
    int currentPageSingleIndex = 0;
    int lastTurn = 1;
    engine::Vec2 pageSinglePivotOffset{0}, sideBySidePivotOffset{0};
    float singlePageZoom = MIN_ZOOM, sideBySideZoom = MIN_ZOOM;
    bool justZoomed = false;
    engine::Vec2 panOffset{0};
    /// The last offset of each single page. Zero means that it was never panned.
    std::vector<engine::Vec2> pagePanMemory;

    BOOST_DESCRIBE_CLASS(InteractiveManualLargePageView, (engine::Component),
                         (PageLeft, PageRight, PageSingle, PageSingleScalePivot, SideBySidePivot, SideBySidePanning,
                          ParentSelectable, Selectable, PreviousSign, NextSign, OnePageSign, TwoPagesSign,
                          SnapBackSideBySideZoom, ZoomSnapScale, MaxSideBySideZoom, DefaultSinglePageZoom),
                         (), ())
};

}  // namespace game
