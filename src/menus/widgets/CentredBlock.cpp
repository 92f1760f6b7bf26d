#include "menus/widgets/CentredBlock.h"

#include "engine/Engine.h"

namespace game {

ENGINE_REGISTER(CentredBlock);

void CentredBlock::OnStarted() {
    const auto zOf = [](const engine::Text& text) { return text.Owner().LocalPosition().z; };
    const engine::Text &first = *Texts.front(), &last = *Texts.back();
    const float top = zOf(first) + first.Layout().Bounds.Max().y;
    const float bottom = zOf(last) + last.Layout().Bounds.Position.y;
    for (engine::Text* text : Texts)
        text->Owner().SetLocalPosition(text->Owner().LocalPosition() - engine::Vec3(0, 0, (top + bottom) / 2));
}

}  // namespace game
