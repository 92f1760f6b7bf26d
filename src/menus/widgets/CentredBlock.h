#pragma once

#include "engine/text/Text.h"

namespace game {

/// Moves texts up or down together until, as one block, they have its own height in their middle.
class CentredBlock : public engine::Component {
public:
    std::vector<engine::Ptr<engine::Text>> Texts;  ///< lying on their backs, their parents all at one height

private:
    void OnStarted() override;

    BOOST_DESCRIBE_CLASS(CentredBlock, (engine::Component), (Texts), (), ())
};

}  // namespace game
