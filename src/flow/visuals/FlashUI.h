#pragma once

#include "engine/ui/Image.h"

namespace game {

/// An image over the screen that dies away and takes its object with it.
class FlashUI : public engine::Component {
public:
    static constexpr float SECONDS = 2;

    engine::Ptr<engine::Image> FlashImage;

private:
    void OnStarted() override;
    void ShowHeat(float heat);

    BOOST_DESCRIBE_CLASS(FlashUI, (engine::Component), (FlashImage), (), ())
};

}  // namespace game
