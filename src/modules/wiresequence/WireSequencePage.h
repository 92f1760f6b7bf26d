#pragma once

#include <span>

#include "engine/scene/Component.h"
#include "modules/wiresequence/WireConfiguration.h"

namespace engine {
class Text;
}

namespace game {

class ModuleTouchUI;
class SnippableWire;
class WireSequenceComponent;

/// Three plugs of a wire sequence with their wires, whose cuts it judges. Its template has a wire for every way from a
/// number to a letter, and a page keeps those that it needs.
class WireSequencePage : public engine::Component {
public:
    /// The wire from row r to letter t is number 3r + t. Those that the page does not need read empty.
    std::vector<engine::Ptr<WireSequenceWire>> Wires;
    engine::Ptr<engine::Text> OneText, TwoText, ThreeText;

    /// Builds the page with this index of the module's sequence. The overlay, if any, has a button for each row.
    void InitPage(WireSequenceComponent& module, int pageIndex, const ModuleTouchUI* touchUI);
    /// Without `InitPage` before it, this leaves a bare page.
    void DestroyHiddenWires();

    /// The plugs of all pages.
    const std::vector<WireConfiguration>& WireSequence() const;
    /// Whether every wire on it that must be cut is cut.
    bool IsValid() const;

private:
    void OnWireSnipped(SnippableWire& wire);

    engine::Ptr<WireSequenceComponent> parentComponent;
    std::span<WireConfiguration> plugs;  ///< its own part of the module's sequence

    BOOST_DESCRIBE_CLASS(WireSequencePage, (engine::Component), (Wires, OneText, TwoText, ThreeText), (), ())
};

}  // namespace game
