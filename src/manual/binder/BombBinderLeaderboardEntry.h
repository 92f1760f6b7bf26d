#pragma once

#include "engine/text/Text.h"

namespace game {

class Selectable;

class BombBinderLeaderboardEntry : public engine::Component {
public:
    engine::Ptr<engine::Text> Rank;  ///< its term places the parameter `RANK_PERCENT`
    engine::Ptr<engine::Text> Name;
    engine::Ptr<engine::Text> Time;
    engine::Ptr<game::Selectable> Selectable;
    engine::Ptr<engine::GameObject> Highlight;  ///< marks the player's own row

    void SetData(int rankValue, std::string name, std::string time, bool isMe);
    void Hide();

private:
    void ShowTexts(bool shown) const;

    BOOST_DESCRIBE_CLASS(BombBinderLeaderboardEntry, (engine::Component), (Rank, Name, Time, Selectable, Highlight), (),
                         ())
};

}  // namespace game
