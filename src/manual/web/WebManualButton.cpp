#include "manual/web/WebManualButton.h"

#include "engine/Engine.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/RectTransform.h"
#include "platform/localization/Localization.h"

namespace game {
namespace {

constexpr float LABEL_SHARE_OF_CANVAS = 0.445f;
constexpr float LABEL_MARGIN = 14;

}  // namespace

ENGINE_REGISTER(WebManualButton);

void WebManualButton::OnCreated() {
    underline->Colour = defaultColor;
    if (Localization::IsCurrentLanguageRTL()) {
        label->Alignment = engine::TextAlignment::TopRight;
        numberLabel->Alignment = engine::TextAlignment::Right;
    }
    NeedComponent<engine::Button>().OnClick.Add(this, [this] { OnButtonPressed(anchorLink); });
}

void WebManualButton::SetLabelText(std::string text) {
    label->Content = std::move(text);
}

void WebManualButton::SetNumber(int number) {
    numberLabel->Content = std::to_string(number);
}

void WebManualButton::FixLabelWidth() {
    const float canvasWidth = NeedComponentInParent<engine::Canvas>().Size().x;
    const float cellWidth = NeedComponentInParent<engine::GridLayoutGroup>().CellSize.x - 2 * LABEL_MARGIN;
    label->NeedComponent<engine::RectTransform>().Size.x = std::min(LABEL_SHARE_OF_CANVAS * canvasWidth, cellWidth);
}

}  // namespace game
