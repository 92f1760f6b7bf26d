#pragma once

#include <filesystem>
#include <map>

#include "engine/desktop/PanAndZoom.h"
#include "engine/desktop/WebView.h"
#include "engine/math/Color.h"
#include "engine/math/Shapes.h"
#include "engine/ui/Graphic.h"

namespace engine {

class StreamedPictures;

/// What lies beside NAME.html as NAME.printed.json.
struct PrintedForm {
    std::vector<std::string> Pictures;   ///< of its sheets, from the page's folder
    std::map<std::string, int> Anchors;  ///< the sheet on which each element begins
};
BOOST_DESCRIBE_STRUCT(PrintedForm, (), (Pictures, Anchors))

/// The web view of a machine that has no browser to lend: it shows the pictures of the page's print, one below the
/// other. Of scripts it obeys those that scroll to an element, set the viewport's scale, or colour the background.
class PrintedWebView : public WebView, public Graphic {
public:
    PrintedWebView();
    ~PrintedWebView() override;

    std::string AddressOfPackagedFile(const std::string& name) const override;
    void Load(const std::string& address) override;
    void EvaluateJavaScript(const std::string& script) override;
    void Show() override;
    void Hide() override;
    void SetFrame(const RectTransform& frame) override;

    void Draw(const UiElement& element, Overlay& overlay) override;
    bool StopsPointer() const override { return IsShown(); }

    bool IsShown() const { return pictures != nullptr; }
    bool IsLoading() const;
    /// The sheet at the top of the view.
    int TopSheet() const;
    float Zoom() const { return view.Zoom(); }
    /// In pixels.
    float SheetWidth() const;

private:
    void OnStep() override;

    void FitWindow();
    void SetScale(float scale);
    /// Those that show, from the top.
    std::vector<int> SheetsInView() const;

    std::filesystem::path folder;
    PrintedForm form;
    Color background = WHITE;
    PanAndZoom view;
    Rect window;                                 ///< on the screen
    std::unique_ptr<StreamedPictures> pictures;  ///< while it shows

    BOOST_DESCRIBE_CLASS(PrintedWebView, (WebView), (), (), ())
};

}  // namespace engine
