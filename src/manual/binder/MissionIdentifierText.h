#pragma once

#include "engine/text/Text.h"

namespace game {

/// A mission's title at the head of a page: large where it fits one line, and otherwise smaller on two.
class MissionIdentifierText : public engine::Component {
public:
    engine::Ptr<engine::Text> SingleLine;  ///< must wrap, for that is how a long title is known
    engine::Ptr<engine::Text> DoubleLine;

    /// The identifier is for a term that names the parameter `MISSION_ID`.
    void SetTerm(const std::string& term, const std::string& missionID = {});
    /// The one of the two that shows.
    const engine::Text& Shown() const { return SingleLine->Owner().IsActiveSelf() ? *SingleLine : *DoubleLine; }

    BOOST_DESCRIBE_CLASS(MissionIdentifierText, (engine::Component), (SingleLine, DoubleLine), (), ())
};

}  // namespace game
