#pragma once

#include "modules/parts/SnippableWire.h"

namespace game {

/// A wire on a page of the wire sequence, from one number to one letter. The pages share the buttons of the touch
/// overlay, so it has its button only while its page is up.
class WireSequenceWire : public SnippableWire {
    void OnEnabled() override { ShowTouchButton(true); }
    void OnDisabled() override { ShowTouchButton(false); }

    BOOST_DESCRIBE_CLASS(WireSequenceWire, (SnippableWire), (), (), ())
};

}  // namespace game
