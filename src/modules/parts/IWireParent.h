#pragma once

namespace game {

/// The owner of wires, which judges their cuts.
class IWireParent {
public:
    virtual ~IWireParent() = default;

    virtual void WireSnipped(int index) = 0;
};

}  // namespace game
