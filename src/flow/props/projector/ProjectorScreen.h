#pragma once

#include "engine/render/assets/Assets.h"
#include "engine/scene/Component.h"

namespace game {

/// Shows one slide at a time, or none.
class ProjectorScreen : public engine::Component {
public:
    void ShowSlide(engine::GameObject* slide);

private:
    engine::Ptr<engine::GameObject> currentSlide;

    BOOST_DESCRIBE_CLASS(ProjectorScreen, (engine::Component), (), (), ())
};

/// Puts a picture on its object's mesh.
class ProjectorSlide : public engine::Component {
public:
    engine::TexturePtr SlideTexture;

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(ProjectorSlide, (engine::Component), (SlideTexture), (), ())
};

}  // namespace game
