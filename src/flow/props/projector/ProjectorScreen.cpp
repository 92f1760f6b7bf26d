#include "flow/props/projector/ProjectorScreen.h"

#include "engine/Engine.h"
#include "engine/render/Renderer.h"
#include "engine/render/assets/Material.h"

namespace game {

ENGINE_REGISTER(ProjectorScreen);
ENGINE_REGISTER(ProjectorSlide);

void ProjectorScreen::ShowSlide(engine::GameObject* slide) {
    if (currentSlide) currentSlide->SetActive(false);
    currentSlide = slide;
    if (slide) slide->SetActive(true);
}

void ProjectorSlide::OnCreated() {
    NeedComponent<engine::Renderer>().OwnMaterial().Texture = SlideTexture;
}

}  // namespace game
