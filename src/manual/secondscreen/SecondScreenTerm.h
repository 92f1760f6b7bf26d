#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Gives the text beside it other words where the experts find the manual on a second screen.
class SecondScreenTerm : public engine::Component {
public:
    std::string Term;

private:
    void OnStarted() override;

    BOOST_DESCRIBE_CLASS(SecondScreenTerm, (engine::Component), (Term), (), ())
};

}  // namespace game
