#include "devtools/AfterStartUp.h"

#include "engine/Engine.h"
#include "flow/ScreenFaderUtil.h"
#include "flow/loading/LoadingOverlay.h"

namespace game {

ENGINE_REGISTER(AfterStartUp);

void AfterStartUp::OnCreated() {
    LoadingOverlay::Instance->Disable();
    ScreenFaderUtil::StateChangeFader().FadeIn(engine::BLACK, 0, /*hold=*/false);
}

}  // namespace game
