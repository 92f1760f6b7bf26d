#pragma once

#include <memory>

#include "engine/render/assets/Assets.h"
#include "engine/scene/Component.h"
#include "manual/viewer/ManualDevice.h"

namespace engine {
class StreamedPictures;
}

namespace game {

class HelpHUD;
class InteractiveManualGridView;
class InteractiveManualLargePageView;
class SelectableManager;

/// The page viewer: the pictures of the printed manual as a grid, or one or two of them large. It stands upright, is
/// seen from -z by a camera without perspective, and fills a screen that is one unit high. The pictures are in memory
/// only while it is active.
class InteractiveManual : public engine::Component {
public:
    enum class ViewEnum { GridView, LargePages };

    engine::Ptr<InteractiveManualGridView> GridView;
    engine::Ptr<InteractiveManualLargePageView> LargePageView;
    /// One for each page of the chapters; its asset in the current language is the page's picture.
    std::vector<std::string> ManualPageTextureTerms;
    engine::MaterialPtr BlankPage;
    engine::Ptr<engine::GameObject> HelpOverlay;
    engine::Ptr<game::HelpHUD> HelpHUD;
    engine::Ptr<engine::GameObject> HelpSign;
    /// These are kept at the sides of the screen.
    std::vector<engine::Ptr<engine::GameObject>> AtLeftEdge, AtRightEdge;
    /// These shrink on a screen that is narrower than `FittedWidth`.
    std::vector<engine::Ptr<engine::GameObject>> FittedToWidth;
    float FittedWidth = 1.6f;

    /// Whoever creates the viewer sets this before its first frame. Shown by itself, it makes one of its own.
    engine::Ptr<game::SelectableManager> SelectableManager;
    /// One for each page, with the best picture of it that is there, and one with its preview.
    std::vector<engine::MaterialPtr> ManualPageMaterials, ThumbnailMaterials;

    InteractiveManual();
    ~InteractiveManual() override;

    int PageCount() const { return static_cast<int>(ManualPageTextureTerms.size()); }
    /// Whether pictures are still on their way.
    bool IsLoading() const;

    ViewEnum CurrentView() const { return currentView; }
    void ChangeView(ViewEnum view);
    void ShowGridView();
    void ShowLargeManualPages();
    /// As when it was first opened, but for the help strip.
    void Reset();

    void ToggleHelpOverlay();
    bool IsHelpOverlayEnabled() const { return HelpOverlay->IsActiveSelf(); }
    /// The help strip names its keys.
    ManualDevice DeviceInUse() const { return device; }
    void SetDeviceInUse(ManualDevice used) { device = used; }

    /// Where a pixel of the screen lies in the world.
    engine::Vec3 PointAt(engine::Vec2 pixel) const;
    /// Whether something that shows on or below the object lies at that point.
    static bool IsAt(const engine::GameObject& object, engine::Vec3 point);

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateStep() override;

    void FitToScreen();
    /// Of the current language, unless those are open.
    void OpenPictures();
    void RefreshMaterials();

    ViewEnum currentView = ViewEnum::GridView;
    ManualDevice device = ManualDevice::Gamepad;
    std::unique_ptr<engine::StreamedPictures> pictures;

    BOOST_DESCRIBE_CLASS(InteractiveManual, (engine::Component),
                         (GridView, LargePageView, BlankPage, HelpOverlay, HelpHUD, HelpSign, AtLeftEdge, AtRightEdge,
                          FittedToWidth, FittedWidth),
                         (), ())
};

}  // namespace game
