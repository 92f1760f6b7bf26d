#include "manual/viewer/InteractiveManual.h"

#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/localization/Localizer.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/render/assets/Material.h"
#include "engine/render/streaming/StreamedPictures.h"
#include "flow/loading/LoadingOverlay.h"
#include "manual/ManualChapter.h"
#include "manual/viewer/HelpHUD.h"
#include "manual/viewer/InteractiveManualGridView.h"
#include "manual/viewer/InteractiveManualLargePageView.h"
#include "menus/animation/MenuAnimationHelper.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/localization/Localization.h"

namespace game {
namespace {

const engine::Logger viewerLog("InteractiveManual");

}  // namespace

ENGINE_REGISTER(InteractiveManual);

InteractiveManual::InteractiveManual() = default;
InteractiveManual::~InteractiveManual() = default;

void InteractiveManual::OnCreated() {
    for (const ManualChapter& chapter : ManualChapter::All())
        std::ranges::copy(chapter.PageTitleTerms(), std::back_inserter(GridView->PageNameTerms));
    for (size_t page = 1; page <= GridView->PageNameTerms.size(); ++page)
        ManualPageTextureTerms.push_back(fmt::format("Manual/texture_page{}", page));
    for (int page = 0; page < PageCount(); ++page) {
        ManualPageMaterials.push_back(BlankPage->Copy());
        ThumbnailMaterials.push_back(BlankPage->Copy());
    }
    GridView->SetParentManual(*this);
    LargePageView->SetParentManual(*this);
    LargePageView->Owner().SetActive(true);
    GridView->Owner().SetActive(true);
    HelpOverlay->SetActive(false);

    FitToScreen();
    AbstractPlatformUtil::Instance().OnResolutionChange.Add(this, [this](int, int, bool) { FitToScreen(); });
    Localization::OnLocalizeEvent.Add(this, [this] {
        if (IsActiveAndEnabled()) OpenPictures();
    });
}

void InteractiveManual::OnStarted() {
    if (!SelectableManager) {
        SelectableManager = &Owner().AddComponent<game::SelectableManager>();
        SelectableManager->IsSecondScreen = true;
    }
    ShowGridView();
    if (LoadingOverlay* loading = LoadingOverlay::Instance) {
        loading->OnLoadingOverlayEnabled.Add(this, [this] { HelpHUD->Owner().SetActive(false); });
        loading->OnLoadingOverlayDisabled.Add(this, [this] { HelpHUD->Owner().SetActive(true); });
    }
}

void InteractiveManual::OnEnabled() {
    OpenPictures();
}

void InteractiveManual::OnDisabled() {
    pictures.reset();
    RefreshMaterials();
}

void InteractiveManual::OnLateStep() {
    const bool isGrid = currentView == ViewEnum::GridView;
    pictures->Want(isGrid ? std::vector{GridView->CurrentPageIndex()} : LargePageView->PagesToKeep());
    RefreshMaterials();
    HelpHUD->ShowKeys(isGrid, device);
}

void InteractiveManual::OpenPictures() {
    Localization::UpdateManualTextureAssets();
    std::vector<std::filesystem::path> files;
    for (const std::string& term : ManualPageTextureTerms)
        files.push_back(engine::Localizer::FindTexture(term).value_or(""));
    if (pictures && pictures->Files() == files) return;

    if (const auto missing = std::ranges::count(files, std::filesystem::path()))
        viewerLog.Warn("{0} pages of the manual have no picture in this language.", missing);
    pictures = std::make_unique<engine::StreamedPictures>(std::move(files));
}

void InteractiveManual::RefreshMaterials() {
    for (int page = 0; page < PageCount(); ++page) {
        ManualPageMaterials[page]->Texture = pictures ? pictures->Best(page) : nullptr;
        ThumbnailMaterials[page]->Texture = pictures ? pictures->Preview(page) : nullptr;
    }
}

bool InteractiveManual::IsLoading() const {
    return pictures && !pictures->IsIdle();
}

void InteractiveManual::FitToScreen() {
    const float width = engine::Screen::Size().x / engine::Screen::Size().y;
    const auto moveTo = [](engine::GameObject& object, float x) {
        object.SetLocalPosition({x, object.LocalPosition().y, object.LocalPosition().z});
    };
    for (const auto& object : AtLeftEdge) moveTo(*object, -width / 2);
    for (const auto& object : AtRightEdge) moveTo(*object, width / 2);
    for (const auto& object : FittedToWidth) object->SetLocalScale(engine::Vec3(std::min(width / FittedWidth, 1.0f)));
}

void InteractiveManual::ChangeView(ViewEnum view) {
    if (view == ViewEnum::LargePages)
        ShowLargeManualPages();
    else
        ShowGridView();
}

void InteractiveManual::ShowGridView() {
    currentView = ViewEnum::GridView;
    LargePageView->Owner().SetActive(false);
    GridView->Owner().SetActive(true);
    GridView->SelectThumbnail(LargePageView->GetPrimaryPageIndex());
    MenuAnimationHelper::CancelAndAnimateIn(GridView->Owner());
}

void InteractiveManual::ShowLargeManualPages() {
    currentView = ViewEnum::LargePages;
    GridView->Owner().SetActive(false);
    LargePageView->Owner().SetActive(true);
    LargePageView->ShowPage(GridView->CurrentPageIndex());
    LargePageView->PanToRememberedOffset();
    MenuAnimationHelper::CancelAndAnimateIn(LargePageView->Owner());
}

void InteractiveManual::Reset() {
    GridView->Reset();
    LargePageView->Reset();
    HelpOverlay->SetActive(false);
    ShowGridView();
}

void InteractiveManual::ToggleHelpOverlay() {
    HelpHUD->Hide();
    MenuAnimationHelper::CancelAndCompleteAnimations(*HelpOverlay);
    if (IsHelpOverlayEnabled()) {
        MenuAnimationHelper::CancelAndAnimateOut(*HelpOverlay, [overlay = HelpOverlay] {
            if (overlay) overlay->SetActive(false);
        });
    } else {
        HelpOverlay->SetActive(true);
        MenuAnimationHelper::CancelAndAnimateIn(*HelpOverlay);
    }
}

engine::Vec3 InteractiveManual::PointAt(engine::Vec2 pixel) const {
    const engine::Vec2 screen = engine::Screen::Size();
    return Owner().TransformPoint(engine::Vec3((pixel - screen / 2.0f) / screen.y, 0));
}

bool InteractiveManual::IsAt(const engine::GameObject& object, engine::Vec3 point) {
    const auto bounds = object.IsActiveInHierarchy() ? engine::VisibleBoundsOf(object) : std::nullopt;
    if (!bounds) return false;
    const engine::Vec3 outside = glm::abs(point - bounds->Center) - bounds->Size / 2.0f;
    return outside.x <= 0 && outside.y <= 0;
}

}  // namespace game
