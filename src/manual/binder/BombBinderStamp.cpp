#include "manual/binder/BombBinderStamp.h"

#include "engine/Engine.h"
#include "platform/localization/LocalizedStamp.h"

namespace game {

ENGINE_REGISTER(BombBinderStamp);

void BombBinderStamp::Show(StampTypeEnum stampType) {
    const bool isDefused = stampType == StampTypeEnum::Defused;
    Defused_EN_Texture->SetActive(isDefused);
    Exploded_EN_Texture->SetActive(!isDefused);
    if (isDefused)
        LocalizedStamp->ShowDefused();
    else
        LocalizedStamp->ShowExploded();
}

}  // namespace game
