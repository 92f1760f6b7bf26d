#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Renderer;
}

namespace game {

class Selectable;
class TypewrittenText;

/// The booklet on the table. Picked up, it opens at a page with buttons: to read the manual in the game, and where that
/// is offered, to share its PDF.
class ManualHoldable : public engine::Component {
public:
    engine::Ptr<Selectable> ViewButton, ShareButton;
    engine::Ptr<Selectable> ViewManualButton;  ///< shown instead of those two where nothing can be shared
    engine::Ptr<TypewrittenText> Title;
    engine::Ptr<engine::Renderer> CoverPicture;  ///< gets the printed manual's first page
    float CoverOpenTime = 0.3f;

    Selectable& ShownViewButton() const;
    bool IsHeld() const;
    bool OpenCover();
    void CloseCover();

private:
    void OnCreated() override;

    void PrintCover();

    BOOST_DESCRIBE_CLASS(ManualHoldable, (engine::Component),
                         (ViewButton, ShareButton, ViewManualButton, Title, CoverPicture, CoverOpenTime), (), ())
};

}  // namespace game
