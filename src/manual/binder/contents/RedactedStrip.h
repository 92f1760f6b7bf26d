#pragma once

#include "engine/scene/Component.h"

namespace game {

/// A stroke of black ink over one line of a title.
class RedactedStrip : public engine::Component {
public:
    std::vector<engine::Ptr<engine::GameObject>> Strips;  ///< its variants, each one unit long

    void ShowRedacted(int index) const {
        for (int i = 0; i < std::ssize(Strips); ++i) Strips[i]->SetActive(i == index);
    }

    BOOST_DESCRIBE_CLASS(RedactedStrip, (engine::Component), (Strips), (), ())
};

}  // namespace game
