#include "engine/desktop/PrintedWebView.h"

#include "engine/Engine.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/input/Input.h"
#include "engine/render/Overlay.h"
#include "engine/render/Screen.h"
#include "engine/render/streaming/StreamedPictures.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

namespace engine {
namespace {

const Logger webViewLog("WebView");

constexpr std::string_view FILE_SCHEME = "file://";
// In widths of the view, at zoom 1.
constexpr float SHEET_MARGIN = 0.012f;
constexpr Vec2 SHEET_SIZE = (1 - 2 * SHEET_MARGIN) * Vec2(1, 11 / 8.5f);
constexpr float SHEET_PITCH = SHEET_SIZE.y + 2 * SHEET_MARGIN;
// In a browser's pixels.
constexpr float SHEET_WIDTH_IN_BROWSER = 816, SHORT_SIDE_IN_BROWSER = 360;

/// What stands between the two, if the script has them.
std::optional<std::string> Between(const std::string& script, std::string_view before, char after) {
    const std::size_t start = script.find(before);
    if (start == script.npos) return std::nullopt;
    const std::string rest = script.substr(start + before.size());
    return rest.substr(0, rest.find(after));
}

}  // namespace

ENGINE_REGISTER_FOR_ALL(PrintedWebView);

PrintedWebView::PrintedWebView() = default;
PrintedWebView::~PrintedWebView() = default;

std::string PrintedWebView::AddressOfPackagedFile(const std::string& name) const {
    return std::string(FILE_SCHEME) + Resources::Find(name).value_or(name).string();
}

void PrintedWebView::Load(const std::string& address) {
    std::filesystem::path page = address.starts_with(FILE_SCHEME) ? address.substr(FILE_SCHEME.size()) : "";
    const std::optional<std::string> text = ReadFile(page.replace_extension(".printed.json"));
    if (!text) webViewLog.Warn("There is no printed form of {0}", address);
    form = text ? FromJsonText<PrintedForm>(*text) : PrintedForm();
    folder = page.parent_path();
    view.SheetLength = form.Pictures.size() * SHEET_PITCH;
    view.ScrollTo(Vec2(0));
    if (std::exchange(pictures, nullptr)) Show();
}

void PrintedWebView::EvaluateJavaScript(const std::string& script) {
    FitWindow();
    if (const auto id = Between(script, "getElementById('", '\''); id && script.find("scrollIntoView") != script.npos) {
        if (form.Anchors.contains(*id)) view.ScrollTo({0, form.Anchors[*id] * SHEET_PITCH});
    } else if (const auto scale = Between(script, "initial-scale=", '\'')) {
        if (UsesWideViewport) SetScale(std::strtof(scale->c_str(), nullptr));
    } else if (const auto colour = Between(script, "document.body.style.background = '", '\'')) {
        background = Color::Parse(*colour).value_or(background);
    } else {
        webViewLog.Warn("This script is not understood: {0}", script);
    }
}

/// As in a browser, the page never gets narrower than the view.
void PrintedWebView::SetScale(float scale) {
    const float density = std::min(Screen::Width(), Screen::Height()) / SHORT_SIDE_IN_BROWSER;
    view.SetZoom(scale * SHEET_WIDTH_IN_BROWSER * density / std::max(window.Size.x, 1.0f));
}

void PrintedWebView::Show() {
    if (IsShown()) return;
    std::vector<std::filesystem::path> files;
    for (const std::string& picture : form.Pictures) files.push_back(folder / picture);
    pictures = std::make_unique<StreamedPictures>(std::move(files));
}

void PrintedWebView::Hide() {
    pictures.reset();
}

bool PrintedWebView::IsLoading() const {
    return pictures && !pictures->IsIdle();
}

void PrintedWebView::SetFrame(const RectTransform& frame) {
    RectTransform& own = NeedComponent<RectTransform>();
    own.AnchorMin = frame.AnchorMin;
    own.AnchorMax = frame.AnchorMax;
    own.Pivot = frame.Pivot;
    own.Position = frame.Position;
    own.Size = frame.Size;
}

void PrintedWebView::FitWindow() {
    const std::optional<UiElement> element = Canvas::ElementOf(Owner());
    if (!element) return;
    window = {element->OnScreen(Vec2(0)), element->Size * element->PixelsPerUnit()};
    view.CanZoom = IsZoomEnabled;
    view.SetWindow({window.Position.x, window.Max().y}, window.Size);
}

void PrintedWebView::OnStep() {
    if (!IsShown()) return;
    FitWindow();
    view.Step();
    std::vector<int> wanted = SheetsInView();
    if (!wanted.empty()) wanted.insert(wanted.end(), {wanted.back() + 1, wanted.front() - 1});
    pictures->Want(std::move(wanted));

    const bool isAskedToClose = HandlesBackButton && Input::WentDown(Key::Escape);
    if (isAskedToClose && (!OnShouldClose || OnShouldClose())) Destroy(&Owner());
}

int PrintedWebView::TopSheet() const {
    return static_cast<int>((view.Scroll().y + SHEET_MARGIN) / SHEET_PITCH);
}

float PrintedWebView::SheetWidth() const {
    return SHEET_SIZE.x * view.PixelsPerUnit();
}

std::vector<int> PrintedWebView::SheetsInView() const {
    const float bottom = view.Scroll().y + window.Size.y / view.PixelsPerUnit();
    std::vector<int> sheets;
    for (int sheet = TopSheet(); sheet < std::ssize(form.Pictures) && sheet * SHEET_PITCH < bottom; ++sheet)
        sheets.push_back(sheet);
    return sheets;
}

void PrintedWebView::Draw(const UiElement& element, Overlay& overlay) {
    if (!IsShown()) return;
    const auto clipBefore = std::exchange(overlay.Clip, window);
    overlay.AddRect(window, element.Faded(background));
    for (const int sheet : SheetsInView()) {
        const Vec2 lowerLeft = Vec2(SHEET_MARGIN, sheet * SHEET_PITCH + SHEET_MARGIN + SHEET_SIZE.y) - view.Scroll();
        const Vec2 onScreen = Vec2(window.Position.x, window.Max().y) + lowerLeft * Vec2(1, -1) * view.PixelsPerUnit();
        // The worker only ever adds pictures, so this one lives until the frame is drawn.
        overlay.AddRect({onScreen, SHEET_SIZE * view.PixelsPerUnit()}, element.Faded(WHITE),
                        pictures->Best(sheet).get());
    }
    overlay.Clip = clipBefore;
}

}  // namespace engine
