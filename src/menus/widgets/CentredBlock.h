#pragma once

#include "engine/text/Text.h"

namespace game {

/// Moves texts that lie one below another until, as one block, they have its own place in their middle.
class CentredBlock : public engine::Component {
public:
    std::vector<engine::Ptr<engine::Text>> Texts;  ///< from the top down, lying on their backs

private:
    void OnStarted() override;

    BOOST_DESCRIBE_CLASS(CentredBlock, (engine::Component), (Texts), (), ())
};

}  // namespace game
