#pragma once

#include "modules/parts/SnippableWire.h"

namespace game {

class UIFollowWorldSpace;

/// Makes the screen button beside it stay over a wire, and cut it.
class WireSetButton : public engine::Component {
public:
    void Configure(SnippableWire* newWire);
    /// Hides the button for good unless there is a whole wire to cut.
    void RefreshState();

private:
    void OnCreated() override;

    void OnClick();

    engine::Ptr<SnippableWire> wire;
    engine::Ptr<UIFollowWorldSpace> follow;

    BOOST_DESCRIBE_CLASS(WireSetButton, (engine::Component), (), (), ())
};

}  // namespace game
