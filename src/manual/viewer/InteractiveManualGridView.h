#pragma once

#include "engine/scene/Component.h"

namespace game {

class InteractiveManual;
class ManualPageThumbnail;
class Selectable;

/// All pages as thumbnails, of which two rows are in full view, with the selected page's name under them.
class InteractiveManualGridView : public engine::Component {
public:
    static constexpr float HORZ_SPACING = 0.225f;
    static constexpr float VERT_SPACING = 0.264f;
    static constexpr int ROWS_VISIBLE_AT_ONE_TIME = 2;
    static constexpr int PAGES_PER_ROW_WIDE_ASPECT_RATIO = 6;
    static constexpr int PAGES_PER_ROW_NARROW_ASPECT_RATIO = 5;

    engine::Ptr<ManualPageThumbnail> ThumbnailTemplate;
    engine::Ptr<engine::GameObject> PageNameLabel;
    /// Its scale is the largest at which the thumbnails show; on a narrow screen it gets smaller.
    engine::Ptr<engine::GameObject> ThumbnailsParent;
    engine::Ptr<engine::GameObject> Footer;  ///< hides the rows that lie under it
    std::vector<std::string> PageNameTerms;
    engine::Ptr<engine::GameObject> ModManualWarning;
    engine::Ptr<Selectable> ModManualButton;
    engine::Ptr<engine::GameObject> ModManualButtonFrame;  ///< shown while it is selected

    /// Comes before its object is first active.
    void SetParentManual(InteractiveManual& manual);
    static bool UseWideLayout(int screenWidth, int screenHeight);
    void Layout(bool useWideLayout);

    int CurrentPageIndex() const { return currentPageIndex; }
    int CurrentTopRow() const { return currentTopRow; }
    void SelectThumbnail(int pageIndex);
    void SetCurrentSelection(int pageIndex);
    /// Scrolls as little as brings that row into full view.
    void SetCurrentRow(int desiredRow);
    /// Down for a positive number. The selection keeps its place on the screen.
    void Scroll(int rows);
    /// The thumbnail or button at a point of the world, if any.
    Selectable* NodeAt(engine::Vec3 point) const;
    /// Whether it can be selected without scrolling.
    bool IsInFullView(const Selectable& node) const;
    void Reset();

    // Interact handlers.
    bool SwitchToLargeManualPageView();
    bool ShowModManualFolder();

private:
    void OnCreated() override;
    void OnStarted() override { LayoutForScreen(); }

    void LayoutForScreen();
    ManualPageThumbnail& CreateThumbnail(int pageIndex);
    void ScrollTo(int topRow);

    engine::Ptr<InteractiveManual> parentManual;
    engine::Ptr<engine::GameObject> thumbnailsContainer;
    std::vector<engine::Ptr<ManualPageThumbnail>> thumbnails;
    float largestScale = 1;
    int currentPageIndex = 0;
    int currentTopRow = 0;

    BOOST_DESCRIBE_CLASS(InteractiveManualGridView, (engine::Component),
                         (ThumbnailTemplate, PageNameLabel, ThumbnailsParent, Footer, ModManualWarning, ModManualButton,
                          ModManualButtonFrame),
                         (), ())
};

}  // namespace game
