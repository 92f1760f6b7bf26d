#include "menus/widgets/FontSizeMatcher.h"

#include "engine/Engine.h"
#include "platform/localization/Localization.h"

namespace game {

ENGINE_REGISTER(FontSizeMatcher);

void FontSizeMatcher::OnCreated() {
    Localization::OnLocalizeEvent.Add(this, &FontSizeMatcher::MatchMinimumFontSize);
}

void FontSizeMatcher::MatchMinimumFontSize() {
    std::erase_if(TextGroup, [](const auto& text) { return !text; });
    float smallest = MaxSize;
    for (engine::Text* text : TextGroup) {
        text->Size = MaxSize;
        text->MinSize = MinSize;
        smallest = std::min(smallest, text->Layout().Size);
    }
    for (engine::Text* text : TextGroup) {
        text->Size = smallest;
        text->MinSize = 0;
    }
}

}  // namespace game
