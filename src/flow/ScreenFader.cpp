#include "flow/ScreenFader.h"

#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/Overlay.h"
#include "flow/ScreenFaderUtil.h"

namespace game {

ENGINE_REGISTER(ScreenFader);

void ScreenFader::OnCreated() {
    NeedComponent<engine::Camera>().OnRendered.Add(this, [](engine::Overlay& overlay) {
        if (const engine::Color colour = ScreenFaderUtil::OverlayColor(); colour.A > 0) overlay.Fill(colour);
    });
}

}  // namespace game
