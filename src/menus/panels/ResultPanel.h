#pragma once

#include "engine/ui/Label.h"
#include "flow/rooms/PostGameRoom.h"
#include "menus/panels/ChoicePanel.h"

namespace game {

struct GameRecord;
struct Mission;

/// Tells how a round ended, and asks what comes next.
class ResultPanel : public ChoicePanel {
public:
    engine::Ptr<engine::Label> MissionName;
    engine::Ptr<engine::GameObject> Defused;  ///< one of these two headings shows
    engine::Ptr<engine::GameObject> Exploded;
    // The values. One that does not apply is hidden with its parent, the row.
    engine::Ptr<engine::Label> TimeRemaining;
    engine::Ptr<engine::Label> Modules;
    engine::Ptr<engine::Label> Strikes;
    engine::Ptr<engine::Label> Cause;
    engine::Ptr<engine::Label> BestTime;
    engine::Ptr<engine::Button> Retry;
    engine::Ptr<engine::Button> Continue;
    engine::Ptr<engine::Button> Quit;

    void Show(const GameRecord& record, const Mission& mission, PostGameRoom::OnDismissEvent handler);

private:
    void OnChosen(const engine::Button& button) override;

    PostGameRoom::OnDismissEvent onDismiss;

    BOOST_DESCRIBE_CLASS(ResultPanel, (ChoicePanel),
                         (MissionName, Defused, Exploded, TimeRemaining, Modules, Strikes, Cause, BestTime, Retry,
                          Continue, Quit),
                         (), ())
};

}  // namespace game
