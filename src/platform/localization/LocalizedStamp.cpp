#include "platform/localization/LocalizedStamp.h"

#include "engine/data/TypeOf.h"

namespace game {

ENGINE_REGISTER(LocalizedStamp);

void LocalizedStamp::ShowDefused() {
    DefusedStamp->SetActive(true);
    ExplodedStamp->SetActive(false);
    DefusedStampText->FaceTexture = DefusedFontTexture;
}

void LocalizedStamp::ShowExploded() {
    ExplodedStamp->SetActive(true);
    DefusedStamp->SetActive(false);
    ExplodedStampText->FaceTexture = ExplodedFontTexture;
}

}  // namespace game
