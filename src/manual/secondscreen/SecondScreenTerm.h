#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Gives the text beside it other words where there is a second screen, on which the experts find the manual.
class SecondScreenTerm : public engine::Component {
public:
    std::string Term;

private:
    void OnStarted() override;

    BOOST_DESCRIBE_CLASS(SecondScreenTerm, (engine::Component), (Term), (), ())
};

}  // namespace game
