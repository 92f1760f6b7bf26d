#include "manual/web/WebManual.h"

#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/desktop/WebView.h"
#include "engine/render/Screen.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/RectTransform.h"
#include "flow/SceneManager.h"
#include "flow/states/SetupState.h"
#include "input/pointer/DoubleClick.h"
#include "manual/ManualChapter.h"
#include "manual/web/ManualSharingUtil.h"
#include "manual/web/WebManualButton.h"
#include "platform/localization/Localization.h"

namespace game {
namespace {

constexpr int FRAMES_FOR_SCRIPTS = 3;

// In the units of the contents' canvas.
constexpr float MARGIN = 20;               ///< above and below the chapters, whose group has none
constexpr float LEAST_BUTTON_HEIGHT = 98;  ///< for a title's line, and for a finger: 7 mm on a phone

}  // namespace

ENGINE_REGISTER(WebManual);

void WebManual::OnCreated() {
    manualWebView = &NeedComponentInChildren<engine::WebView>();
    manualWebView->IsZoomEnabled = manualWebView->UsesWideViewport = manualWebView->HandlesBackButton = true;
    manualWebView->Load(manualWebView->AddressOfPackagedFile(ManualSharingUtil::GetWebPageFilepath()));
    manualWebView->OnShouldClose.Add(this, [this] {
        ExitInGameManualMode();
        return false;  // it stays for the next time
    });
    CreateContentsButtons();
    BackButton->OnClick.Add(this, &WebManual::GoBack);
    Owner().SetActive(false);
}

void WebManual::CreateContentsButtons() {
    for (const ManualChapter& chapter : ManualChapter::All()) {
        WebManualButton& button = engine::Instantiate(*templateButton, templateButton->Owner().Parent());
        tableOfContentsButtons.push_back(&button);
        button.Owner().Name = chapter.Id;
        button.SetAnchorLink(chapter.Id);
        button.SetLabelText(Localization::GetLocalizedString(chapter.TitleTerm()));
        button.SetNumber(std::ssize(tableOfContentsButtons));
        button.OnButtonPressed.Add(this, &WebManual::ShowChapter);
    }
    templateButton->NeedComponentInParent<engine::GridLayoutGroup>().StartsOnTheRight =
        Localization::IsCurrentLanguageRTL();
    templateButton->Owner().SetActive(false);
}

void WebManual::FollowOrientation() {
    const bool isLandscape = engine::Screen::IsLandscape();
    manualWebView->SetFrame(isLandscape ? *landscapeWebViewRect : *portraitWebViewRect);
    TOCScaler->ReferenceSize = isLandscape ? landscapeResolution : portraitResolution;
    ArrangeChapters(isLandscape ? landscapeButtonSize : portraitButtonSize);
}

void WebManual::ArrangeChapters(engine::Vec2 buttonSize) {
    auto& chapters = templateButton->NeedComponentInParent<engine::GridLayoutGroup>();
    chapters.CellSize = buttonSize;
    for (WebManualButton* button : tableOfContentsButtons) button->FixLabelWidth();

    const engine::Vec2 canvas = TOCScaler->Size();
    const engine::Vec2 needed = chapters.NeededSize(canvas.x);
    const engine::UiElement back = engine::Canvas::ElementOf(BackButton->Owner()).value();
    const engine::Vec2 cornerOfBack = back.OnScreen({back.Size.x, 0}) / TOCScaler->PixelsPerUnit();
    const bool isBackBeside = cornerOfBack.x <= canvas.x - needed.x;  // on a phone that lies
    const float room = isBackBeside ? canvas.y : cornerOfBack.y + MARGIN;

    // The more there are, the lower each is.
    const float rows = needed.y / buttonSize.y;
    const float margin = std::clamp((room - rows * LEAST_BUTTON_HEIGHT) / 2, 0.0f, MARGIN);
    chapters.CellSize.y = std::min(buttonSize.y, (room - 2 * margin) / rows);

    // They begin below the back button, or higher where they need the room.
    const float top = std::max(cornerOfBack.y - MARGIN, rows * chapters.CellSize.y + margin);
    chapters.NeedComponent<engine::RectTransform>().Size.y = top - canvas.y;
}

void WebManual::EnterInGameManualMode() {
    DoubleClick::Ignore();
    Owner().SetActive(true);
    FollowOrientation();
    if (EnableTOC)
        ShowTableOfContents();
    else
        ShowManual();
}

void WebManual::ExitInGameManualMode() {
    manualWebView->Hide();
    manualWebView->SetFrame(*offWebViewRect);
    WebViewBackground->SetActive(false);
    TableOfContents->SetActive(false);
    isWebviewActive = false;
    Owner().SetActive(false);
    SceneManager::Instance->SetupState->ExitInGameManual();
}

void WebManual::ShowTableOfContents() {
    StopAllTasks();
    WebViewBackground->SetActive(false);
    manualWebView->Hide();
    isWebviewActive = false;
    TableOfContents->SetActive(true);
}

void WebManual::ShowManual() {
    StopAllTasks();
    StartTask(ShowOnceScriptsHaveRun());
}

engine::Task WebManual::ShowOnceScriptsHaveRun() {
    manualWebView->EvaluateJavaScript(
        "document.querySelector('meta[name = "
        "viewport]').setAttribute('content','width=device-width,initial-scale=0.4');");
    manualWebView->EvaluateJavaScript("document.body.style.background = '#d9c5a8';");
    WebViewBackground->SetActive(true);
    for (int frame = 0; frame < FRAMES_FOR_SCRIPTS; ++frame) {
        co_await engine::EndOfFrame();
    }
    manualWebView->Show();
    isWebviewActive = true;
    TableOfContents->SetActive(false);
}

void WebManual::ShowChapter(const std::string& anchor) {
    if (DoubleClick::IsIgnored()) return;
    manualWebView->EvaluateJavaScript(
        fmt::format("element = document.getElementById('{0}'); if (element) element.scrollIntoView();", anchor));
    ShowManual();
}

void WebManual::GoBack() {
    if (DoubleClick::IsIgnored()) return;
    DoubleClick::NotePress();
    DoubleClick::Ignore();
    engine::Audio::Play("selectiontick");
    if (isWebviewActive && EnableTOC)
        ShowTableOfContents();
    else
        ExitInGameManualMode();
}

}  // namespace game
