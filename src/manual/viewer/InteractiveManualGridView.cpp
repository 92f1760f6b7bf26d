#include "manual/viewer/InteractiveManualGridView.h"

#include "core/GameEvents.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/time/Tween.h"
#include "manual/viewer/InteractiveManual.h"
#include "manual/viewer/ManualPageThumbnail.h"
#include "mods/loading/ModManager.h"
#include "mods/screens/ModManagerHoldable.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/localization/Localization.h"

namespace game {
namespace {

constexpr float WIDEST_NARROW_ASPECT = 1.5f;
constexpr float FIRST_ROW_HEIGHT = 0.225f;
constexpr float ROOM_BESIDE_GRID = 0.08f;
constexpr float SCROLL_SECONDS = 0.12f;

}  // namespace

ENGINE_REGISTER(InteractiveManualGridView);

void InteractiveManualGridView::SetParentManual(InteractiveManual& manual) {
    parentManual = &manual;
}

void InteractiveManualGridView::OnCreated() {
    largestScale = ThumbnailsParent->LocalScale().y;
    thumbnailsContainer = &engine::GameObject::Create("Thumbnails Container", ThumbnailsParent);
    for (int page = 0; page < std::ssize(PageNameTerms); ++page) thumbnails.push_back(&CreateThumbnail(page));

    ModManualButton->Parent = &NeedComponent<Selectable>();
    ModManualButton->OnInteract.Add(this, &InteractiveManualGridView::ShowModManualFolder);
    ModManualButton->OnSelect.Add(this, [this] { ModManualButtonFrame->SetActive(true); });
    ModManualButton->OnDeselect.Add(this, [this](Selectable*) { ModManualButtonFrame->SetActive(false); });
    GameEvents::OnModsEnabled.Add(this, [this](bool) { LayoutForScreen(); });
    AbstractPlatformUtil::Instance().OnResolutionChange.Add(
        this, [this](int width, int height, bool) { Layout(UseWideLayout(width, height)); });
    // The new language may be read the other way round.
    Localization::OnLocalizeEvent.Add(this, &InteractiveManualGridView::LayoutForScreen);
}

ManualPageThumbnail& InteractiveManualGridView::CreateThumbnail(int pageIndex) {
    ManualPageThumbnail& thumbnail = engine::Instantiate(*ThumbnailTemplate, thumbnailsContainer);
    thumbnail.Owner().Name = "Thumbnail (" + PageNameTerms[pageIndex] + ")";
    thumbnail.Index = pageIndex;
    thumbnail.NeedComponent<engine::Renderer>().SetMaterial(parentManual->ThumbnailMaterials.at(pageIndex));
    thumbnail.SetGridViewParent(*this);
    return thumbnail;
}

bool InteractiveManualGridView::UseWideLayout(int screenWidth, int screenHeight) {
    return screenHeight < 1 || static_cast<float>(screenWidth) / screenHeight > WIDEST_NARROW_ASPECT;
}

void InteractiveManualGridView::LayoutForScreen() {
    Layout(UseWideLayout(engine::Screen::Width(), engine::Screen::Height()));
}

void InteractiveManualGridView::Layout(bool useWideLayout) {
    const bool modsEnabled = ModManager::Instance && ModManager::Instance->AreModsEnabled();
    ModManualWarning->SetActive(modsEnabled);
    const int perRow = useWideLayout ? PAGES_PER_ROW_WIDE_ASPECT_RATIO : PAGES_PER_ROW_NARROW_ASPECT_RATIO;
    const int rows = (std::ssize(thumbnails) + perRow - 1) / perRow;

    Selectable& grid = NeedComponent<Selectable>();
    grid.Children.assign((rows + modsEnabled) * perRow, nullptr);
    grid.ChildRowLength = perRow;
    grid.DefaultSelectableIndex = Localization::IsManualRTL() ? perRow - 1 : 0;
    for (ManualPageThumbnail* thumbnail : thumbnails) {
        thumbnail->RowIndex = thumbnail->Index / perRow;
        const int place = thumbnail->Index % perRow;
        const int column = Localization::IsManualRTL() ? perRow - 1 - place : place;
        thumbnail->SetLocalPosition(
            {(column + 0.5f - perRow / 2.0f) * HORZ_SPACING, FIRST_ROW_HEIGHT - thumbnail->RowIndex * VERT_SPACING, 0});
        grid.Children[thumbnail->RowIndex * perRow + column] = &thumbnail->NeedComponent<Selectable>();
    }
    if (modsEnabled)
        grid.Children[grid.Children.size() - 2] = ModManualButton;  // under the button's place on the screen
    grid.Init();

    const float screenWidth = engine::Screen::Size().x / engine::Screen::Size().y;
    const float fittingScale = screenWidth / (perRow * HORZ_SPACING + ROOM_BESIDE_GRID);
    ThumbnailsParent->SetLocalScale(engine::Vec3(std::min(largestScale, fittingScale)));
    ScrollTo(std::min(currentTopRow, std::max(rows - ROWS_VISIBLE_AT_ONE_TIME, 0)));
    SetCurrentRow(currentPageIndex / perRow);
}

void InteractiveManualGridView::SelectThumbnail(int pageIndex) {
    const auto& thumbnail = thumbnails.at(std::clamp<int>(pageIndex, 0, std::ssize(thumbnails) - 1));
    parentManual->SelectableManager->Select(&thumbnail->NeedComponent<Selectable>(), false);
}

void InteractiveManualGridView::SetCurrentSelection(int pageIndex) {
    const bool isPage = pageIndex >= 0 && pageIndex < std::ssize(PageNameTerms);
    Localization::SetTerm(isPage ? PageNameTerms[pageIndex] : "General/EMPTY", *PageNameLabel);
    currentPageIndex = isPage ? pageIndex : 0;
}

void InteractiveManualGridView::SetCurrentRow(int desiredRow) {
    ScrollTo(std::clamp(currentTopRow, desiredRow - (ROWS_VISIBLE_AT_ONE_TIME - 1), desiredRow));
}

void InteractiveManualGridView::Scroll(int rows) {
    const int lastTopRow = std::max(thumbnails.back()->RowIndex - (ROWS_VISIBLE_AT_ONE_TIME - 1), 0);
    const int moved = std::clamp(currentTopRow + rows, 0, lastTopRow) - currentTopRow;
    ScrollTo(currentTopRow + moved);
    SelectThumbnail(currentPageIndex + moved * NeedComponent<Selectable>().ChildRowLength);
}

void InteractiveManualGridView::ScrollTo(int topRow) {
    if (std::exchange(currentTopRow, topRow) == topRow) return;
    engine::Tween::CancelAll(*thumbnailsContainer);
    engine::Tween::MoveLocal(*thumbnailsContainer, {0, topRow * VERT_SPACING, 0}, SCROLL_SECONDS);
}

Selectable* InteractiveManualGridView::NodeAt(engine::Vec3 point) const {
    if (InteractiveManual::IsAt(ModManualButton->Owner(), point)) return ModManualButton;
    if (InteractiveManual::IsAt(*Footer, point)) return nullptr;
    for (const ManualPageThumbnail* thumbnail : thumbnails)
        if (InteractiveManual::IsAt(thumbnail->Owner(), point)) return &thumbnail->NeedComponent<Selectable>();
    return nullptr;
}

bool InteractiveManualGridView::IsInFullView(const Selectable& node) const {
    return &node == ModManualButton || (node.y >= currentTopRow && node.y < currentTopRow + ROWS_VISIBLE_AT_ONE_TIME);
}

void InteractiveManualGridView::Reset() {
    SetCurrentRow(0);
    NeedComponent<Selectable>().Init();
    for (ManualPageThumbnail* thumbnail : thumbnails) thumbnail->Reset();
}

bool InteractiveManualGridView::SwitchToLargeManualPageView() {
    parentManual->ShowLargeManualPages();
    return false;
}

bool InteractiveManualGridView::ShowModManualFolder() {
    ModManagerHoldable::OpenModManualFolder();
    return false;
}

}  // namespace game
