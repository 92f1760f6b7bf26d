#include "devtools/AfterStartUp.h"

#include "engine/Engine.h"
#include "flow/ScreenFaderUtil.h"
#include "flow/loading/LoadingOverlay.h"
#include "input/PlayerController.h"

namespace game {

ENGINE_REGISTER(AfterStartUp);

void AfterStartUp::OnCreated() {
    PlayerController::Current()->CameraRig->PositionUpdated(/*isMenu=*/!IsSeated);
    LoadingOverlay::Instance->Disable();
    ScreenFaderUtil::StateChangeFader().FadeIn(engine::BLACK, 0, /*hold=*/false);
}

}  // namespace game
