#include "manual/viewer/InteractiveManualLargePageView.h"

#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "manual/viewer/HelpHUD.h"
#include "manual/viewer/InteractiveManual.h"
#include "manual/viewer/InteractiveManualGridView.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/localization/Localization.h"

namespace game {
namespace {

const engine::Logger largePageLog("InteractiveManualLargePageView");

constexpr float PAGE_ASPECT = 0.7724609375f;
constexpr float SETTLED_ZOOM = 0.0001f;
/// The strip inside a page's edge in which a click turns it, in heights of the screen.
constexpr float TURNING_MARGIN = 0.1f;

int SideOfNextPage() {
    return Localization::IsManualRTL() ? -1 : 1;
}

}  // namespace

ENGINE_REGISTER(InteractiveManualLargePageView);

void InteractiveManualLargePageView::SetParentManual(InteractiveManual& manual) {
    parentManual = &manual;
    pagePanMemory.assign(manual.PageCount(), engine::Vec2(0));
}

void InteractiveManualLargePageView::OnCreated() {
    ParentSelectable->Init();
    Selectable->OnLeft.Add(this, [this] { TurnTowards(-1); });
    Selectable->OnRight.Add(this, [this] { TurnTowards(1); });
    pageSinglePivotOffset = PageSingleScalePivot->LocalPosition();
    sideBySidePivotOffset = SideBySidePivot->LocalPosition();
    Reset();

    UpdatePageStyle(engine::Screen::Width(), engine::Screen::Height());
    AbstractPlatformUtil::Instance().OnResolutionChange.Add(
        this, [this](int width, int height, bool) { UpdatePageStyle(width, height); });
    // The new language may be read the other way round.
    Localization::OnLocalizeEvent.Add(this, [this] { SetPages(GetPrimaryPageIndex()); });
}

void InteractiveManualLargePageView::Reset() {
    currentPageLeftIndex = 0;
    singlePageZoom = std::min(DefaultSinglePageZoom, CalculateMaxSinglePageZoom());
    sideBySideZoom = MIN_ZOOM;
    std::ranges::fill(pagePanMemory, engine::Vec2(0));
    ShowStyle(PageViewStyleEnum::Single);
    SetPages(0);
    ApplyZoom();
}

void InteractiveManualLargePageView::OnStep() {
    if (!IsSpread() || !SnapBackSideBySideZoom || sideBySideZoom == MIN_ZOOM) return;
    if (std::exchange(justZoomed, false)) return;
    const float excess = sideBySideZoom - MIN_ZOOM;
    const float share = engine::Clamp01(ZoomSnapScale * engine::Time::Delta());  // a long frame does not overshoot
    sideBySideZoom = excess < SETTLED_ZOOM ? MIN_ZOOM : sideBySideZoom - excess * share;
    ApplyZoom();
}

void InteractiveManualLargePageView::ShowPage(int index) {
    SetPages(std::clamp(index, 0, parentManual->PageCount() - 1));
    parentManual->SelectableManager->Select(ParentSelectable, false);
}

void InteractiveManualLargePageView::SetPages(int index) {
    if (IsSpread()) {
        currentPageLeftIndex = index - index % 2;
        SetPage(Localization::IsManualRTL() ? *PageRight : *PageLeft, currentPageLeftIndex);
        SetPage(Localization::IsManualRTL() ? *PageLeft : *PageRight, currentPageLeftIndex + 1);
    } else {
        currentPageSingleIndex = index;
        SetPage(*PageSingle, index);
        PanToRememberedOffset();
    }
    RefreshSigns();
}

void InteractiveManualLargePageView::SetPage(engine::Renderer& surface, int index) {
    const bool isPage = index < parentManual->PageCount();
    surface.Owner().SetActive(isPage);
    if (isPage) surface.SetMaterial(parentManual->ManualPageMaterials[index]);
}

void InteractiveManualLargePageView::PreviousPage() {
    Turn(-1);
}

void InteractiveManualLargePageView::NextPage() {
    Turn(1);
}

void InteractiveManualLargePageView::TurnTowards(int side) {
    side == SideOfNextPage() ? NextPage() : PreviousPage();
}

bool InteractiveManualLargePageView::CanTurn(int direction) const {
    const int index = GetPrimaryPageIndex() + direction * PagesShown();
    return index >= 0 && index < parentManual->PageCount();
}

void InteractiveManualLargePageView::Turn(int direction) {
    if (!CanTurn(direction)) return;
    SetPages(GetPrimaryPageIndex() + direction * PagesShown());
    lastTurn = direction;
    engine::Audio::Play("pageturnbinder");
}

std::vector<int> InteractiveManualLargePageView::PagesToKeep() const {
    std::vector<int> pages;
    for (const int turns : {0, lastTurn})
        for (int side = 0; side < PagesShown(); ++side)
            pages.push_back(GetPrimaryPageIndex() + turns * PagesShown() + side);
    if (!IsSpread()) pages.push_back(currentPageSingleIndex - lastTurn);
    return pages;
}

bool InteractiveManualLargePageView::SwitchToGridView() {
    parentManual->ShowGridView();
    return false;
}

void InteractiveManualLargePageView::SetCurrentPageViewStyle(PageViewStyleEnum style) {
    largePageLog.Info("Switching to {0}", engine::NameOf(style));
    const int page = GetPrimaryPageIndex();
    ShowStyle(style);
    SetPages(page);
    ApplyZoom();
    if (IsSpread()) parentManual->HelpHUD->Hide();
}

void InteractiveManualLargePageView::ShowStyle(PageViewStyleEnum style) {
    currentPageViewStyle = style;
    SideBySidePanning->SetActive(IsSpread());
    PageSingle->Owner().SetActive(!IsSpread());
}

void InteractiveManualLargePageView::ToggleSideBySideView() {
    if (IsSpread())
        SetCurrentPageViewStyle(PageViewStyleEnum::Single);
    else if (isSideBySideViewSupported)
        SetCurrentPageViewStyle(PageViewStyleEnum::SideBySide);
}

void InteractiveManualLargePageView::RefreshSigns() {
    PreviousSign->SetActive(CanTurn(-SideOfNextPage()));
    NextSign->SetActive(CanTurn(SideOfNextPage()));
    OnePageSign->SetActive(IsSpread());
    TwoPagesSign->SetActive(!IsSpread() && isSideBySideViewSupported);
}

void InteractiveManualLargePageView::UpdatePageStyle(int screenWidth, int screenHeight) {
    isSideBySideViewSupported = InteractiveManualGridView::UseWideLayout(screenWidth, screenHeight);
    singlePageZoom = std::min(std::max(singlePageZoom, MIN_ZOOM), CalculateMaxSinglePageZoom());
    if (IsSpread() && !isSideBySideViewSupported) SetCurrentPageViewStyle(PageViewStyleEnum::Single);
    ApplyZoom();
    RefreshSigns();
}

/// The page is then as wide as the screen. On one that is narrower than a page this is the only zoom.
float InteractiveManualLargePageView::CalculateMaxSinglePageZoom() {
    return engine::Screen::Size().x / engine::Screen::Size().y / PAGE_ASPECT;
}

void InteractiveManualLargePageView::Zoom(float zoomDelta) {
    float& zoom = IsSpread() ? sideBySideZoom : singlePageZoom;
    zoom =
        std::min(std::max(zoom + zoomDelta, MIN_ZOOM), IsSpread() ? MaxSideBySideZoom : CalculateMaxSinglePageZoom());
    ApplyZoom();
    justZoomed = true;
}

void InteractiveManualLargePageView::ZoomAt(engine::Vec3 point, float zoomDelta) {
    const float onPage = Pivot().InverseTransformPoint(point).y - panOffset.y;
    Zoom(zoomDelta);
    Pan(0, Pivot().InverseTransformPoint(point).y - panOffset.y - onPage);
}

void InteractiveManualLargePageView::ApplyZoom() {
    Pivot().SetLocalScale(engine::Vec3(CurrentZoom()));
    EnforcePanLimits();
}

void InteractiveManualLargePageView::Pan(float deltaX, float deltaY) {
    const engine::Vec2 minimum = -PivotOffset();
    const engine::Vec2 maximum(0, ((CurrentZoom() - 1) * 0.5f - PivotOffset().y) / CurrentZoom());
    panOffset = glm::max(glm::min(panOffset + engine::Vec2(deltaX, deltaY), maximum), minimum);
    if (!AllowHorizontalPanning) panOffset.x = 0;
    ApplyPan();
}

void InteractiveManualLargePageView::Drag(engine::Vec3 move) {
    const engine::Vec3 onPage = move / Pivot().WorldScale();
    Pan(onPage.x, onPage.y);
}

void InteractiveManualLargePageView::ApplyPan() {
    (IsSpread() ? *SideBySidePanning : PageSingle->Owner()).SetLocalPosition(engine::Vec3(panOffset, 0));
    if (!IsSpread()) pagePanMemory[currentPageSingleIndex] = panOffset;
}

void InteractiveManualLargePageView::PanToTopOfPage() {
    panOffset = -PivotOffset();
    ApplyPan();
}

void InteractiveManualLargePageView::PanToRememberedOffset() {
    const engine::Vec2 remembered = pagePanMemory[currentPageSingleIndex];
    if (remembered == engine::Vec2(0)) return PanToTopOfPage();
    panOffset = remembered;
    EnforcePanLimits();
}

int InteractiveManualLargePageView::EdgeAt(engine::Vec3 point) const {
    const float width = PAGE_ASPECT * std::min(CurrentZoom() * PagesShown(), CalculateMaxSinglePageZoom());
    const float x = Owner().InverseTransformPoint(point).x;
    if (std::abs(x) < width / 2 - TURNING_MARGIN) return 0;
    return x < 0 ? -1 : 1;
}

}  // namespace game
