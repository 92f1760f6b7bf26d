#include "menus/widgets/CentredBlock.h"

#include "engine/Engine.h"

namespace game {

ENGINE_REGISTER(CentredBlock);

void CentredBlock::OnStarted() {
    float top = std::numeric_limits<float>::lowest(), bottom = std::numeric_limits<float>::max();
    for (const engine::Text* text : Texts) {
        const float middle = text->Owner().LocalPosition().z;
        const engine::Rect& ink = text->Layout().Bounds;
        top = std::max(top, middle + ink.Max().y);
        bottom = std::min(bottom, middle + ink.Position.y);
    }
    for (engine::Text* text : Texts)
        text->Owner().SetLocalPosition(text->Owner().LocalPosition() - engine::Vec3(0, 0, (top + bottom) / 2));
}

}  // namespace game
