#pragma once

#include "engine/ui/Label.h"

namespace game {

/// In a right-to-left language, shows what is typed into an input field in place of the field's own label, running
/// from the right. In any other it hides itself for good.
class RTLInputTextFlipper : public engine::Component {
public:
    engine::Ptr<engine::Label> SourceTextField;

private:
    void OnStarted() override;
    void OnLateStep() override;

    BOOST_DESCRIBE_CLASS(RTLInputTextFlipper, (engine::Component), (SourceTextField), (), ())
};

}  // namespace game
