#pragma once

#include "engine/text/TextBlock.h"

namespace engine {

/// Words in the world. They lie on their object like print on a part: read from above (+y), with +z up.
/// `SetEnabled(false)` hides them.
class Text : public TextBlock {
public:
    std::string Material = "chalk";  ///< by name; its colour is multiplied by `Colour`

private:
    BOOST_DESCRIBE_CLASS(Text, (TextBlock), (Material), (), ())
};

}  // namespace engine
