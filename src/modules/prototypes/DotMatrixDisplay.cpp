#include "modules/prototypes/DotMatrixDisplay.h"

#include "engine/Engine.h"
#include "engine/text/Text.h"
#include "platform/localization/Localization.h"

namespace game {

ENGINE_REGISTER(DotMatrixDisplay);

void DotMatrixDisplay::OnCreated() {
    DisplayTextMesh->Box.x = ScrollRegionMax - ScrollRegionMin;
    DisplayTextMesh->Alignment = engine::TextAlignment::Left;
    DisplayTextMesh->ClipsToBox = true;
    SetOn(true);
}

void DotMatrixDisplay::SetOn(bool value) {
    if (std::exchange(on, value) == value) return;
    DisplayTextMesh->Owner().SetActive(on);
    ResetTextOffset();
    if (!on)
        StopAllTasks();
    else if (scroll)
        StartTask(ScrollText());
    else
        CenterText();
}

void DotMatrixDisplay::SetScroll(bool value) {
    if (std::exchange(scroll, value) == value) return;
    if (!scroll)
        StopAllTasks();
    else if (on)
        StartTask(ScrollText());
}

const std::string& DotMatrixDisplay::Text() const {
    return DisplayTextMesh->Content;
}

void DotMatrixDisplay::SetText(std::string text) {
    DisplayTextMesh->Content = std::move(text);
    ResetTextOffset();
}

void DotMatrixDisplay::DebugText() {
    SetText(Localization::GetLocalizedString(debugText));
}

float DotMatrixDisplay::TextWidth() const {
    return DisplayTextMesh->Layout().Bounds.Size.x;
}

float DotMatrixDisplay::TextX() const {
    return ScrollRegionMin + DisplayTextMesh->Offset.x;
}

void DotMatrixDisplay::MoveTextTo(float x) const {
    DisplayTextMesh->Offset.x = x - ScrollRegionMin;
}

engine::Task DotMatrixDisplay::ScrollText() {
    while (true) {
        co_await engine::Seconds(ScrollPauseSeconds);
        const float x = TextX() - ScrollStepSize;
        MoveTextTo(x < ScrollRegionMin - TextWidth() ? ScrollRegionMax : x);
    }
}

}  // namespace game
