#include "input/FourWayDirectionHUD.h"

#include "engine/Engine.h"
#include "engine/render/assets/Material.h"

namespace game {

ENGINE_REGISTER(FourWayDirectionHUD);

void FourWayDirectionHUD::OnStarted() {
    for (const auto& part : {Background, UpIndicator, DownIndicator, LeftIndicator, RightIndicator})
        part->OwnMaterial().Colour.A = 0;
}

void FourWayDirectionHUD::OnStep() {
    Fade(*Background, Visible);
    if (Visible && Direction == game::Direction::None) return;
    Fade(*UpIndicator, Visible && Direction == game::Direction::Up);
    Fade(*DownIndicator, Visible && Direction == game::Direction::Down);
    Fade(*LeftIndicator, Visible && Direction == game::Direction::Left);
    Fade(*RightIndicator, Visible && Direction == game::Direction::Right);
}

void FourWayDirectionHUD::Fade(engine::Renderer& part, bool in) const {
    float& alpha = part.OwnMaterial().Colour.A;
    alpha = engine::MoveTowards(alpha, in ? std::max(alpha, FullAlpha) : 0, FadeSpeed * engine::Time::Delta());
}

}  // namespace game
