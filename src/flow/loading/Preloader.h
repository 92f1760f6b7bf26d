#pragma once

#include "engine/scene/Component.h"

namespace game {

class VRTransformOverride;

/// The first scene. It brings up the log, the platform and the input, and loads the title beside itself. Every return
/// to the title leads through it, and keeps the platform and the input.
class Preloader : public engine::Component {
public:
    static constexpr const char* SCENE_NAME = "preloadingScene";
    static constexpr const char* TITLE_SCENE_NAME = "titleScene";

    static inline engine::Ptr<Preloader> Instance;

    engine::Ptr<engine::GameObject> TitleLogo;
    /// Placed anew once the platform knows whether there is a headset.
    engine::OptionalPtr<VRTransformOverride> ArtOffsetOverride;

    /// Ends the run with the reason: the player would wait for ever.
    static void GiveUp(const std::exception& reason);
    /// Takes a load to its end, or gives up at an exception.
    static engine::Task OrGiveUp(engine::Task load);

private:
    void OnCreated() override;

    engine::Task RenderFirstFrame();

    BOOST_DESCRIBE_CLASS(Preloader, (engine::Component), (TitleLogo, ArtOffsetOverride), (), ())
};

}  // namespace game
